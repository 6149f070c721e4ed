#include "game/enemies/jungle/Grasshopper.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Body.h"
#include "engine/sound/Sound.h"
#include "game/combat/Arena.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/WarnBot.h"
#include "game/multiplayer/PoseMirror.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/services/ParticleManager.h"

DESCRIBE(Grasshopper, MatrixMovingEnemies, Gravity, Height, PuffSize, SpawnPoints,
         GrasshopperBullet, Marker, JumpSound, LandingSound, ShotSound, ShotKey,
         FinishedJumpAnimation)
MASTER_CALLS(Grasshopper, SuncStartJump, SyncGrasshopperMove)
DESCRIBE(GrasshopperBullet, StraightShot)

void Grasshopper::CheckContent(ContentReport& report) const {
    report.Check(Gravity < 0 && Height > 0, "Gravity must be below 0, Height above 0");
}

void Grasshopper::SetGrasshopperBossSC(Ref<HopperParent> parent) {
    _grasshopperBossSC = parent;
    ++parent->CountOfLittleGrasshoppers;
}

void Grasshopper::DoOnDeath() {
    if (_grasshopperBossSC) --_grasshopperBossSC->CountOfLittleGrasshoppers;
    MatrixMovingEnemies::DoOnDeath();
}

void Grasshopper::OnFirstFrame() {
    MatrixMovingEnemies::OnFirstFrame();
    Claim(*object, object->Position());
}

void Grasshopper::OnFrame() {
    MatrixMovingEnemies::OnFrame();
    Leap::Moment moment = leap.Advance();
    if (moment == Leap::TakesOff) Sound::Play(JumpSound);
    if (moment == Leap::Lands) Land();
}

void Grasshopper::SetTiles(int min, int max) {
    _tilesToJumpMin = min;
    _tilesToJumpMax = max;
}

void Grasshopper::StartJumpAnim() {
    FinishedAnimation = false;
    Share("SuncStartJump");
}

void Grasshopper::SuncStartJump() {
    animator->Play("Crouch");  // starts over if its tree was restarted in mid-crouch
    Sound::Play("Hopper_Jump");
}

void Grasshopper::Move() {
    if (InAir()) return;
    Vector3 position = ChooseDestination();
    Claim(*object, position);
    Share("SyncGrasshopperMove", {position, position - object->Position()});
}

Vector3 Grasshopper::ChooseDestination() {
    constexpr int maxAttempts = 200;
    for (int i = 0; i < maxAttempts; ++i) {
        Vector3 position =
            CalculateJumpDestination(_tilesToJumpMin, _tilesToJumpMax, OverObstacleMove::No);
        if (!IsClaimed(position)) return position;
    }
    return object->Position();
}

void Grasshopper::SyncGrasshopperMove(Vector3 destination, Vector3 facing) {
    leap.Start(*this, {destination, Height, std::min(Gravity, -1.0f), Marker, 0, facing});
}

void Grasshopper::Land() {
    StopMove();
    animator->SetTrigger("JumpDown");
    SceneObject* puff =
        ParticleManager::ShowAt("JumpLandPuff", object->Position() + Vector3{0, 0.1f, 0});
    if (puff) puff->SetLocalScale(Vector3::One() * PuffSize);
    if (!IsOwner()) AttackMultiplayer({}, 0, false);
}

void Grasshopper::Attack() {
    StopAttack();
    AttackMultiplayer({}, 0, false);
}

void Grasshopper::AttackMultiplayer(Vector3, float, bool) {
    Sound::Play(LandingSound);
    for (Projectile* bullet : ShootFrom(SpawnPoints, GrasshopperBullet, this, 0.5f))
        WarnBot(*bullet->object, ShotKey);
    Sound::Play(ShotSound);
}
