#include "game/enemies/snow/DrillEnemy.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/combat/Arena.h"
#include "game/combat/EnemyHealthUI.h"
#include "game/combat/SpawnedEnemies.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/Shooting.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/multiplayer/PoseMirror.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/services/ParticleManager.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/Roster.h"
#include "game/stage/sound/OneTimeSound.h"

DESCRIBE(DrillEnemy, MatrixMovingEnemies, SpawnPos, SpawnPosTransform, DrillTransform,
         DrillRotatespeed, RotationSpeed, DelayForAtPos, DrillEnemyBullet, Marker, AttackAnimation,
         AnimationEvent_StartSmoke, TurnOffCollider, StopDrilling)
MASTER_CALLS(DrillEnemy, SyncDrillEnemyAttack, SyncDrillEnemySpawn, SyncDrillSound,
             SyncHpBarShowHide)
DESCRIBE(DrillEnemyBulet, StraightShot)

void DrillEnemy::OnFirstFrame() {
    MatrixMovingEnemies::OnFirstFrame();
    Col = object->Get<class Collider>();
    Claim(*object, object->Position());
    whirringSound = OneTimeSound::PlaySingleSound_Looped("Drill_Rotating_Top");
    if (IsSpawned) animator->SetTrigger("Scale");
}

void DrillEnemy::OnFrame() {
    MatrixMovingEnemies::OnFrame();
    if (!IsAlive() || IsHeld()) return;
    DrillTransform->SetLocalRotation(DrillTransform->LocalRotation() *
                                     Quaternion::Euler(0, 0, DrillRotatespeed * FrameTime()));
    if (_target)
        TurnTowards(*object, FlatDirection(object->Position(), _target->Position()),
                    RotationSpeed * FrameTime());
    SpawnPosTransform->SetRotation(Quaternion::Look(-Vector3::Forward()));
}

// ---- Ring of shots ----

void DrillEnemy::Attack() {
    if (std::exchange(FirstTimeAttackIfSpawned, false)) Fire();
}

void DrillEnemy::AttackAnimation() {
    if (IsOwner()) Fire();
}

void DrillEnemy::Fire() {
    StopAttack();
    Share("SyncDrillEnemyAttack");
}

void DrillEnemy::SyncDrillEnemyAttack() {
    Shoot(*this, DrillEnemyBullet, SpawnPos, {.sound = "Drill_Shoot", .threat = "Drill"});
}

// ---- Digging in and surfacing ----

void DrillEnemy::StartDrilling() {
    DrillFinished = IsHidden;  // may already be underground when its tree restarts
    if (IsHidden) return;
    animator->SetBool("Drill", true);
    animator->Play("Down");
    Share("SyncDrillSound", {"Drill_Down", Vector3{}});
}

bool DrillEnemy::IsDigging() const {
    return animator->GetBool("Drill");
}

void DrillEnemy::AnimationEvent_StartSmoke() {
    ParticleManager::ShowAt("DrillDigIn", object->Position());
}

void DrillEnemy::TurnOffCollider() {
    if (IsOwner()) Share("SyncHpBarShowHide", {false});
}

// Stays underground until a tile is free. If the target is out of range, the drill prefers a tile
// closer to the target.
void DrillEnemy::Move() {
    constexpr float maxDistance = 3, shotRange = 4, minFromPlayers = 1;
    Vector3 here = object->Position(), offset{maxDistance, 0, maxDistance};
    Area inner = Arena(1);
    Spot spot = Spot({inner.Clamp(here - offset), inner.Clamp(here + offset)}).OnFreeTile();
    for (const auto& player : ResourcesManager::Instance->AllPlayers)
        if (player) spot.AtLeast(player->object->Position(), minFromPlayers);
    std::optional<Vector3> tile;
    if (_target) {
        Vector3 goal = _target->Position();
        tile = Spot(spot).Within(goal, std::max(shotRange, Distance(here, goal) - 1)).Find();
    }
    if (!tile) tile = spot.Find();
    if (!tile) return;
    StopMove();
    Claim(*object, *tile);
    Share("SyncDrillSound", {"Drill_Up", *tile});
    StartRoutine(DelayAtPos());
}

Routine DrillEnemy::DelayAtPos() {
    co_await ActiveSeconds(DelayForAtPos);
    AtPosition = true;
    animator->SetBool("Drill", false);
    Share("SyncHpBarShowHide", {true});
}

void DrillEnemy::SyncHpBarShowHide(bool isShown) {
    IsHidden = !isShown;
    Col->SetEnabled(isShown);
    if (EnemyHealthUI* bar = HealthBar()) isShown ? bar->Show() : bar->Hide();
}

void DrillEnemy::SyncDrillSound(std::string sound, Vector3 position) {
    bool isUp = sound == "Drill_Up";
    if (!isUp && sound != "Drill_Down") return;  // the name comes from another client
    if (isUp) {
        object->Get<PoseMirror>()->JumpTo(position);
        AnimationEvent_StartSmoke();
        DangerSign::Lay(Marker, position, DelayForAtPos, *object);
    }
    Sound::PlayOn(sound, object);
    StartRoutine(SetWhirring(isUp, isUp ? 0.5f : 1));
}

Routine DrillEnemy::SetWhirring(bool isOn, float delay) {
    co_await ActiveSeconds(delay);
    whirringSound = isOn ? OneTimeSound::PlaySingleSound_Looped("Drill_Rotating_Top") : SoundLoop();
}

// ---- Parent ----

void DrillEnemy::SetDrillBoss(Ref<DrillParent> parent) {
    _drillBossSC = parent;
    ++parent->SpawnObjects;
}

void DrillEnemy::SyncDrillEnemySpawn(int parentView) {
    if (Roster::Present->EnemyDictionary.Has(object)) return;
    NetworkView* view = NetworkView::Find(parentView);
    if (auto* parent = view ? view->object->Get<DrillParent>() : nullptr) SetDrillBoss(parent);
    SetIsSpawned();
    JoinFight(*this);
}

void DrillEnemy::DoOnDeath() {
    if (_drillBossSC) --_drillBossSC->SpawnObjects;
    MatrixMovingEnemies::DoOnDeath();
}
