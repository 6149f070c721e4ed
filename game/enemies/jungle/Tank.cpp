#include "game/enemies/jungle/Tank.h"

#include "engine/Clock.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/Agent.h"
#include "engine/sound/Sound.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/Shooting.h"
#include "game/multiplayer/PlayerViews.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(Tank, MatrixMovingEnemies, TopPart, LeftSpawnPosition, RightSpawnPosition,
         BulletSpawnPosition, RotationSpeed, VolleyAngles, TankBullet, BulletThreat, ShotSound,
         AttackTankAnimation)
MASTER_CALLS(Tank, DisableBoolVariabvle, SyncTopPartMovement)

void Tank::OnFirstFrame() {
    MatrixMovingEnemies::OnFirstFrame();
    UseGun(Chance().Range(0, 2) == 1);
}

void Tank::OnFrame() {
    MatrixMovingEnemies::OnFrame();
    if (!IsAlive() || IsHeld()) return;
    agent->turningSpeed = RotationSpeed;
    if (Target) TurnTopPart();
}

void Tank::TurnTopPart() {
    if (IsOwner() && std::exchange(_tagOfTargetToShoot, Target->tag) != Target->tag)
        SendToOthers("SyncTopPartMovement", {Target->tag});
    TurnTowards(*TopPart, FlatDirection(TopPart->Position(), Target->Position()),
                RotationSpeed * FrameTime());
}

void Tank::SyncTopPartMovement(const std::string& tag) {
    if (SceneObject* player = FindPlayerByRemoteTag(tag)) Target = player;
}

void Tank::UseGun(bool isRight) {
    Spawnleft = isRight;
    BulletSpawnPosition->SetPosition(
        (isRight ? RightSpawnPosition : LeftSpawnPosition)->Position());
}

void Tank::PrepareVolley() {
    AttackFinished = false;
    Share("DisableBoolVariabvle");
}

void Tank::Attack() {
    StopAttack();
    if (!OnceCanonAnim) Share("SyncEnemyBullet", {BulletSpawnPosition->Forward(), 0.0f, Spawnleft});
}

void Tank::AttackMultiplayer(Vector3, float, bool fireSide) {
    if (std::exchange(OnceCanonAnim, true)) return;
    UseGun(fireSide);
    animator->SetTrigger(fireSide ? "Right" : "Left");
    Sound::PlayOn("Rocky_Load", object);
}

void Tank::AttackTankAnimation() {
    SceneObject& muzzle = *BulletSpawnPosition;
    if (Target) TurnTowards(muzzle, FlatDirection(muzzle.Position(), Target->Position()), 360);
    Shoot(
        *this, TankBullet, {BulletSpawnPosition},
        {.flash = "TankShoot", .sound = ShotSound, .threat = BulletThreat, .angles = VolleyAngles});
    UseGun(!Spawnleft);
    AttackFinished = true;
}
