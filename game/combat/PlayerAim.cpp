#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "game/GameSettings.h"
#include "game/combat/Crosshair.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/Sight.h"
#include "game/combat/SpecialAttacks.h"
#include "game/combat/Walls.h"
#include "game/combat/Weapon.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/services/InTutorial.h"
#include "game/stage/GameControl.h"
#include "game/stage/SceneControl.h"
#include "game/stage/TutorialInfoDescription.h"

void Player::ChooseTarget() {
    if (!GameControl::Instance) return;
    if (GameControl::Instance->NumberOfEnemies > 0)
        return GameControl::Instance->PlayerFindClosestTarget();
    if (!_hasCrateModificator || SceneControl::CurrentScene < 1) return;
    if (SceneObject* crate = Scenes::FindByTag("CrateModificator")) ClossestEnemy = crate;
}

void Player::FindClosestEnemy() {
    GameControl& stage = *GameControl::Instance;
    if (!stage.EnemyParametersAssignedFlag) return;
    // While any enemy is hidden, the hero looks for a target every frame.
    if (std::ranges::any_of(stage.EnemyDictionary,
                            [](auto& entry) { return entry.second && entry.second->IsHidden; }))
        _closestEnemyBehavior = nullptr;
    Vector3 position = object->Position();
    SceneObject* nearest = LookForEnemies(position).Nearest(position);
    TakeTarget(nearest, nearest ? nearest->Get<EnemyBehavior>() : nullptr);
}

void Player::TakeTarget(SceneObject* target, EnemyBehavior* enemy) {
    if (ClossestEnemy == target) return;
    ClossestEnemy = target;
    if (enemy) _closestEnemyBehavior = enemy;
    StopRoutine(crosshairChangeCoroutine);
    crosshairChangeCoroutine = StartRoutine(ChangeCrosshair());
}

Routine Player::ChangeCrosshair() {
    co_await Seconds(CrosshairWaitTime);
    if (!ClossestEnemy) co_return;
    if (Crosshair* marker = ClossestEnemy->GetInChildren<Crosshair>())
        marker->Activate();
    else
        Crosshair::Deactivate();
}

void Player::LookAtEnemy() {
    Vector3 direction = (ClossestEnemy->Position() - object->Position()).Normalized().Flat();
    if (direction == Vector3{}) return;
    // Interpolating straight to a target right behind the hero would pass through zero: start
    // sideways.
    bool isBehind = Dot(object->Forward(), direction) < -0.99f;
    object->SetRotation(Quaternion::Look(
        MoveTowards(object->Forward(), isBehind ? object->Right() : direction, FrameTime() * 30)));
    if (AimTarget) AimTarget->SetRotation(Quaternion::Look(direction));
}

// Sends every shot, but "stopped shooting" only once.
void Player::SendShotsToPartner(bool isShooting) {
    if (GameSettings::IsSinglePlayer() || (!isShooting && !_setShootRpcSent)) return;
    _setShootRpcSent = isShooting;
    if (!PhotonNetworkExtension::InRoom()) return;
    Values message{isShooting, PhotonNetworkExtension::ServerTimestamp()};
    if (isShooting) message.push_back(WeaponInHand->BulletSpawnPosition->Rotation().EulerAngles());
    PhotonNetworkExtension::RPC("SetShoot", RpcTarget::Others, message,
                                PlayerObservable->photonView);
}

void Player::Attack() {
    if (PlayerDied || (IsCinematicScene && !GameSettings::IsSinglePlayer())) return;
    Animator->SetBool("Run", false);
    if (!ClossestEnemy) return SendShotsToPartner(false);
    if (BuildingTower) return;
    if (!IsInTutorial() && _unlockedSecondaryAttack && SpecialAttack &&
        SpecialAttack->DoSpecialAttack) {
        int hint = Preferences::GetInt(TutorialInfoDescription::HeroTraitState);
        if (TutorialInfoDescription::Instance && (hint == 1 || hint == 2))
            TutorialInfoDescription::Instance->HeroTraitSkillUse = true;
        SpecialAttack->WaitForMove = true;
    }
    LookAtEnemy();
    _timeBetweenEachBullet -= FrameTime();
    if (_timeBetweenEachBullet > 0) return;
    SendShotsToPartner(true);
    KeepMuzzleOffWalls();
    Animator->Play("ShootState", 1);
    _timeBetweenEachBullet = _timeBetweenEachBulletReset;
    if (SpecialAttack && SpecialAttack->DoSpecialAttack) return;  // it replaces the normal shot
    WeaponInHand->Shoot();
    WeaponInHand->ShowMuzzleFlash();
}

// Keeps the muzzle out of walls, or shots would start behind them.
void Player::KeepMuzzleOffWalls() {
    SceneObject& muzzle = *WeaponInHand->BulletSpawnPosition;
    if (!WallDetector ||
        !Physics::CheckSphere(WallDetector->Position(), 0.05f, LayerMask(Parameters::WallLayer)))
        return muzzle.SetLocalPosition(_startSpawnLocalPosition);
    Vector3 forward = muzzle.Forward();
    auto hit = Physics::Raycast(object->Position() + Vector3{0, 0.3f, 0}, forward);
    if (!hit) return;
    Vector3 inFrontOfWall = hit->point - forward * 0.5f;
    muzzle.SetPosition({inFrontOfWall.x, muzzle.Position().y - 0.5f * forward.y, inFrontOfWall.z});
}
