#include "game/bosses/desert/VivivuBoss.h"

#include <algorithm>
#include <array>

#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/bosses/core/DeathPortal.h"
#include "game/combat/Arena.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/PlayerBehavior.h"
#include "game/combat/Steering.h"
#include "game/combat/Walls.h"
#include "game/enemies/core/Breath.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/Shooting.h"
#include "game/enemies/core/WarnBot.h"
#include "game/enemies/desert/GroundCracks.h"
#include "game/multiplayer/PoseMirror.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/services/ParticleManager.h"
#include "game/stage/sound/OneTimeSound.h"

DESCRIBE(VivivuBoss, GlidingEnemy, VivivuRegularBullet, VivivuSprayedBullet, VivivuMountainBullet,
         _crackPrefab, _CrackPrefab, Marker, StoneWay, VizuPortal, VivivuBody, BulletSpawnPos,
         _SprayingBulletSpawnPos, SpawnPos, Lines, FireGameObject, NumOfSprayedBullets,
         TimeToBurnUp, TimeToBreakOut, TimeToNextStone)
DESCRIBE_MORE(VivivuBoss, TurnOffBodyAndColliderAnimation, InstantiateBulletAnimation,
              SprayingBombAttackAnimation, FireAttackAnim, FireStopAnim, StartLineAttack,
              DroperAttackAnimation, AttackStopAnim)
MASTER_CALLS(VivivuBoss, SyncVivivuBombAttack, SyncVivivuRockAttack, SyncVivivuSounds,
             SyncVivivuTurnOn)
DESCRIBE(VivivuRegularBullet, StraightShot, MaxWallHit, RayDistance, _ScaleSpeed)
DESCRIBE(SprayingBombBullet, LobbedShot, VivivuSprayingBullets, BombPositions)

void VivivuBoss::StartAttack() {
    GlidingEnemy::StartAttack();
    Share("SyncVivivuSounds", {int(AttackType)});
}

// Her clip may be cut off before it ends her breath: she dies, or the host leaves.
void VivivuBoss::StopAttack() {
    GlidingEnemy::StopAttack();
    FireGameObject->End();
}

void VivivuBoss::SyncVivivuSounds(int attack) {
    struct Gesture {
        const char *state, *sound;
    };
    // In the order of VivivuBossAttackTypes.
    static constexpr Gesture gestures[]{{"Hide", "Vivivu_Boss_Disappearing"},
                                        {"Lines", "Jumper_Boss_Indicator_Attack"},
                                        {"Spray", "Vivivu_Boss_Boulder"},
                                        {"Fire", "Vivivu_Boss_Conjuring_Fire"},
                                        {"Drop", "Priest_Boss_Ground_Indicator"}};
    if (attack < 0 || size_t(attack) >= std::size(gestures))
        return LogError("Vivivu has no attack ", attack);
    if (IsDead) return;
    AttackFinished = false;
    animator->Play(gestures[attack].state);
    Sound::Play(gestures[attack].sound);
}

// Waits until the marker has filled, or removes it if she dies first.
Routine VivivuBoss::WaitUntilFilled(Ref<DangerSign> sign) {
    while (sign && !IsDead) co_await NextFrame();
    if (sign) sign->End();
}

// ---- Through the floor ----

bool VivivuBoss::IsMelting() const {
    return animator->State() == "Hide";
}

void VivivuBoss::SetHidden(bool isHidden) {
    IsHidden = isHidden;
    VivivuBody->SetActive(!isHidden);
    object->Get<Collider>()->SetEnabled(!isHidden);
}

void VivivuBoss::TurnOffBodyAndColliderAnimation() {
    ParticleManager::ShowAt("VivivuSmokePuff", object->Position() + Vector3{0, 0.4f, 0});
    SetHidden(true);
    AttackFinished = true;
}

void VivivuBoss::Reappear() {
    constexpr float away = 3;
    Spot spot = Spot(Arena(1, 1, 2, 3)).OnFreeGround().AwayFrom(object->Position(), away);
    Vector3 position = spot.Choose().Flat();
    Share("SyncVivivuTurnOn", {position});
    if (SceneObject* target = FindClosestPlayer())
        object->SetRotation(Quaternion::Look(FlatDirection(position, target->Position())));
}

void VivivuBoss::SyncVivivuTurnOn(Vector3 position) {
    object->Get<PoseMirror>()->JumpTo(position);
    Sound::Play("Vivivu_Boss_Appearing");
    StopRoutine(appearing);
    appearing = StartRoutine(Appear(DangerSign::Lay(Marker, position, TimeToBurnUp, *object)));
}

Routine VivivuBoss::Appear(Ref<DangerSign> sign) {
    co_await WaitUntilFilled(sign);
    if (IsDead) co_return;
    SetHidden(false);
    AttackFinished = false;
    animator->Play("Punch");
    ParticleManager::ShowAt("FireShockwave", object->Position() + Vector3{0, 0.01f, 0});
    Sound::Play("Vivivu_Boss_Tornado_Attack");
}

void VivivuBoss::InstantiateBulletAnimation(int muzzle) {
    Shoot(*this, VivivuRegularBullet, {BulletSpawnPos.at(size_t(muzzle))},
          {.threat = "VivivuTorndao"});
}

// ---- Wax ----

void VivivuBoss::SprayingBombAttackAnimation() {
    if (!IsOwner()) return;
    constexpr float apart = 2;
    Spot spot = Spot(Arena(1, 1, 2, 2.5f)).OnFreeGround().AwayFrom(object->Position(), apart);
    for (Vector3 position : spot.ChooseBarrage(FindClosestPlayer(), NumOfSprayedBullets, apart))
        Share("SyncVivivuRockAttack", {position});
}

void VivivuBoss::SyncVivivuRockAttack(Vector3 position) {
    constexpr float angle = 72;
    Lob(*this, VivivuSprayedBullet, _SprayingBulletSpawnPos->Position(), position, angle,
        {.threat = "VivivuRock", .impact = position});
}

void SprayingBombBullet::Land() {
    constexpr float height = 0.2f;
    for (Projectile* piece : BurstInto(VivivuSprayingBullets, BombPositions, height))
        WarnBot(*piece->object, "VivivuBurstRocks");
    LobbedShot::Land();
}

// ---- Fire ----

void VivivuBoss::FireAttackAnim() {
    Sound::Play("Vivivu_Boss_Fire_Attack");
    FireGameObject->Begin();
}

void VivivuBoss::FireStopAnim() {
    FireGameObject->End();
}

// ---- Cracks in the ground ----

void VivivuBoss::StartLineAttack() {
    Sound::Play("Quake_Wizard_GroundCracking");
    for (const Ref<SceneObject>& line : Lines) {
        Vector3 position = line->Position(), heading = line->Forward();
        CrackControl::Open(_crackPrefab, position, heading,
                           Arena().DistanceToBorder(position, heading));
    }
    Shoot(*this, VivivuMountainBullet, Lines, {.threat = "VivivuThreeLine"});
}

// The stones come from three sides.
void VivivuBoss::DroperAttackAnimation() {
    Sound::Play("Quake_Wizard_GroundCracking");
    SceneObject* target = IsOwner() ? FindClosestPlayer() : nullptr;
    if (!target) return;
    Vector3 aim = target->Position();
    constexpr float apart = 4, fromTarget = 2;
    Spot spot = Spot(Arena(1, 1, 2, 4))
                    .OnFreeGround()
                    .AwayFrom(object->Position(), apart)
                    .AwayFrom(aim, fromTarget);
    std::array<Vector3, 3> positions;
    for (Vector3& position : positions) {
        position = spot.Choose();
        spot.AwayFrom(position, apart);
    }
    // Nearest first, or two might hit at once and the second would do no damage.
    std::ranges::sort(positions, {}, [&](Vector3 position) { return Distance(position, aim); });
    for (size_t i = 0; i < positions.size(); ++i) {
        float wait = TimeToBreakOut + float(i) * TimeToNextStone;
        Share("SyncVivivuBombAttack", {positions[i], aim, wait});
    }
}

void VivivuBoss::SyncVivivuBombAttack(Vector3 position, Vector3 target, float wait) {
    StartRoutine(BreakOut(position.Flat(), target.Flat(), wait));
}

Routine VivivuBoss::BreakOut(Vector3 position, Vector3 target, float wait) {
    Vector3 from = SpawnPos->Position().Flat();
    CrackControl* crack =
        CrackControl::Open(_CrackPrefab, from, position - from, Distance(from, position));
    if (crack) crack->WaitToDestroyTime = wait - crack->length / crack->speed;
    Quaternion heading = Quaternion::Look(target - position);
    DangerSign* sign = DangerSign::Lay(StoneWay, position, wait, *object);
    if (sign) sign->object->SetRotation(heading);
    co_await WaitUntilFilled(sign);
    constexpr Vector3 height{0, 0.5f, 0};
    if (!IsDead)
        Shoot(*this, VivivuMountainBullet, position + height, heading,
              {.threat = "VivivuThreeLine"});
}

// ---- Death ----

// Shows her body first, since she may burn to death below the floor.
void VivivuBoss::PlayDeathAnimation() {
    SetHidden(false);
    GlidingEnemy::PlayDeathAnimation();
}

void VivivuBoss::DieAnimation() {
    OpenDeathPortal(VizuPortal, *object, object->Position());
}

// ---- Tornadoes ----

void VivivuRegularBullet::OnFrame() {
    size = std::min(size + _ScaleSpeed * FrameTime(), 1.0f);
    object->SetLocalScale(Vector3::One() * size);
    StraightShot::OnFrame();
}

void VivivuRegularBullet::Fly() {
    StraightShot::Fly();
    if (BounceOff(*object, RayDistance, AllWalls) && ++_wallHitCount >= MaxWallHit) End();
}

void VivivuRegularBullet::OnTriggerEnter(Collider* other) {
    PlayerBehavior* player = OwningPlayer(*other);
    if (player) player->OnTakeDamage(std::make_shared<RangedDamage>(Damage, Owner), Owner, true);
    if (player || other->object->tag == "Door") End();
}

void VivivuRegularBullet::End() {
    if (OneTimeSound::Instance) OneTimeSound::Instance->DisappearanceOfTornadoes();
    ParticleManager::ShowAt("PuffTornado", object->Position() + Vector3{0, 0.8f, 0});
    object->Destroy();
}
