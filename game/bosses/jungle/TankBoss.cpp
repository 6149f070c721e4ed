#include "game/bosses/jungle/TankBoss.h"

#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/Agent.h"
#include "engine/rendering/ParticleEffect.h"
#include "engine/sound/Sound.h"
#include "game/bosses/core/DestroyedBosses.h"
#include "game/bosses/core/HomingRocket.h"
#include "game/combat/EnemyParameters.h"
#include "game/enemies/core/Remains.h"
#include "game/enemies/core/WarnBot.h"
#include "game/multiplayer/PlayerViews.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(TankBoss, Tank, DestroyedVersion, Rocket, RocketSpawnPos, ShownWay, smokeThrust,
         smokeThrust2, FireRocket)
MASTER_CALLS(TankBoss, ActivateThrusterEffect, SyncOpenCloseDoor, SyncRocket)

// He will ram the place where the closest player stands now.
void TankBoss::ActivateThrusterEffect() {
    if (SceneObject* closest = FindClosestPlayer())
        ShownWay->SetLocalScale({1, 1, Distance(object->Position(), closest->Position())});
    animator->SetTrigger("Thrust");
    smokeThrust->Play();
    smokeThrust2->Play();
    Sound::Play("Captain_Rocky_MoveAttack");
}

void TankBoss::MoveDoor(bool isOpening) {
    CanFireRocket = false;
    Share("SyncOpenCloseDoor", {isOpening});
}

void TankBoss::SyncOpenCloseDoor(bool isOpening) {
    animator->SetTrigger(isOpening ? "Open" : "Closed");
}

void TankBoss::LaunchRocket() {
    SendToOthers("SyncRocket", {GetViewId(Target.Get())});
    Launch();
}

void TankBoss::SyncRocket(int targetsView) {
    if (SceneObject* player = FindPlayerByViewId(targetsView)) Target = player;
    Launch();
}

void TankBoss::Launch() {
    animator->SetTrigger("Rocket");
    Sound::Play("Captain_Rocky_Rockets");
    HomingRocket* rocket =
        Create(Rocket, RocketSpawnPos->Position(), Quaternion::Look(Vector3::Up()));
    if (!rocket) return;
    rocket->SetOwner(this);
    rocket->SetTarget(Target);
    WarnBot(*rocket->object, "CaptainRocky_Rocket", Target.Get());
}

void TankBoss::DoOnDeath() {
    if (SceneObject* wreck = LeaveWreck(*this, DestroyedVersion))
        wreck->Get<DestroyedBosses>()->SetTurretRotation(TopPart->LocalRotation());
    Tank::DoOnDeath();
}
