#include "game/bosses/desert/TornadoBoss.h"

#include "engine/Clock.h"
#include "engine/animation/Animator.h"
#include "game/combat/Arena.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/Shooting.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/services/ParticleManager.h"
#include "game/stage/Roster.h"

DESCRIBE(TornadoBoss, GlidingEnemy, Oscilator, TornadoBullet, CirclingTornado, TornadoSpot,
         RotatingTornados, CircleTornados, TimeToStrike, TimeToSpawnNextCirclingTornado,
         DelayForTornado)
MASTER_CALLS(TornadoBoss, SyncCircleTornadoAttack, SyncForwardTornadoAttack,
             SyncForwardTornadoIndicator, SyncRotatingTornadoAttack)
DESCRIBE(CirclingTornado, Oscilator, WidthandDepthSpeedUpFactor, SpeedUpFactor, MinSpeed,
         DestroyTime)

void TornadoBoss::OnFirstFrame() {
    GlidingEnemy::OnFirstFrame();
    if (Roster::Present) Roster::Present->BossAlive = false;  // an empty roster ends the stage
}

void TornadoBoss::StartAttack() {
    GlidingEnemy::StartAttack();
    timeLeft = TimeToStrike;
    isAnnounced = false;
    animator->SetInteger("Kind", int(AttackType));
    if (AttackType == TornadoBossAttackTypes::ForwardTornado) PickTornadoSpots();
}

void TornadoBoss::Attack() {
    if ((timeLeft -= FrameTime()) > 0) return;
    switch (AttackType) {
        case TornadoBossAttackTypes::RotatingTornado:
            Share("SyncRotatingTornadoAttack");
            return StopAttack();
        case TornadoBossAttackTypes::CircleTornado:
            Share("SyncCircleTornadoAttack");
            return StopAttack();
        case TornadoBossAttackTypes::ForwardTornado:
            return RaiseTornadoes();
    }
}

void TornadoBoss::SyncRotatingTornadoAttack() {
    Shoot(*this, Oscilator, RotatingTornados, {.sound = "Vivivu_Boss_Tornado_Attack"});
}

void TornadoBoss::SyncCircleTornadoAttack() {
    Shoot(*this, TornadoBullet, CircleTornados, {.sound = "Tornado_Creation_Tornado"});
}

// ---- Tornadoes from the ground ----

// Picks a spot at each end of the arena and two anywhere, none of them hidden under her skirt.
void TornadoBoss::PickTornadoSpots() {
    constexpr float apart = 5, fromHer = 2;
    Area all = Arena(1.5f, 1.5f, 2, 2), far = all, near = all;
    far.from.z = far.to.z;
    near.to.z = near.from.z;
    _tornadoSpots = {Spot(far).Choose()};
    for (const Area& area : {near, all, all}) {
        Spot spot = Spot(area).AwayFrom(object->Position(), fromHer);
        for (Vector3 taken : _tornadoSpots) spot.AtLeast(taken, apart);
        _tornadoSpots.push_back(spot.Choose());
    }
}

void TornadoBoss::RaiseTornadoes() {
    Vector3 spot = _tornadoSpots.front();
    isAnnounced = !isAnnounced;
    if (isAnnounced) {
        Share("SyncForwardTornadoIndicator", {spot});
        timeLeft = DelayForTornado;
        return;
    }
    Share("SyncForwardTornadoAttack", {spot});
    timeLeft = TimeToSpawnNextCirclingTornado;
    _tornadoSpots.erase(_tornadoSpots.begin());
    if (_tornadoSpots.empty()) StopAttack();
}

void TornadoBoss::SyncForwardTornadoIndicator(Vector3 spot) {
    DangerSign::Lay(TornadoSpot, spot, DelayForTornado, *object);
}

void TornadoBoss::SyncForwardTornadoAttack(Vector3 spot) {
    Shoot(*this, CirclingTornado, spot, {}, {.sound = "Tornado_Creation_Tornado"});
}

void CirclingTornado::Fly() {
    float growth = WidthandDepthSpeedUpFactor * FrameTime();
    Width = std::min(Width + growth, 1.0f);
    Depth = std::min(Depth + growth, 1.0f);
    Speed = std::max(Speed - SpeedUpFactor * FrameTime(), MinSpeed);
    Oscilator::Fly();
    if ((DestroyTime -= FrameTime()) <= 0) End();
}

void CirclingTornado::End() {
    ParticleManager::ShowAt("PuffTornado", RotatingObject->Position() + Vector3{0, 0.8f, 0});
    Oscilator::End();
}
