// Tornado Keeper: a dancer who never stops turning. She sends out whirls in all directions or a row
// of tornadoes, or raises tornadoes from the ground, one after the other.
#pragma once

#include "game/Enumerations.h"
#include "game/enemies/core/GlidingEnemy.h"
#include "game/enemies/core/PatientShot.h"

class TornadoBoss : public GlidingEnemy {
public:
    TornadoBossAttackTypes AttackType = TornadoBossAttackTypes::RotatingTornado;  // the latest one

    void StartAttack() override;
    void Attack() override;

    void SyncRotatingTornadoAttack();
    void SyncCircleTornadoAttack();
    void SyncForwardTornadoIndicator(Vector3 spot);
    void SyncForwardTornadoAttack(Vector3 spot);

protected:
    void OnFirstFrame() override;

private:
    void PickTornadoSpots();
    void RaiseTornadoes();

    Template<Projectile> Oscilator, TornadoBullet, CirclingTornado;
    Template<class DangerSign> TornadoSpot;
    Muzzles RotatingTornados, CircleTornados;
    float TimeToStrike = 0.75f;  // seconds into a gesture, as timed in her clips
    float TimeToSpawnNextCirclingTornado = 0.5f, DelayForTornado = 1;  // seconds

    float timeLeft = 0;  // until the next step of the attack
    std::vector<Vector3> _tornadoSpots;
    bool isAnnounced = false;  // the marker of the first spot is showing
};

// Stays where it rose and circles there, wider and slower all the time.
class CirclingTornado : public Oscilator {
public:
    float WidthandDepthSpeedUpFactor = 0.4f;  // units a second, up to 1
    float SpeedUpFactor = 1, MinSpeed = 3;    // speed lost per second, and the slowest it gets
    float DestroyTime = 3;                    // seconds

protected:
    void Fly() override;
    void End() override;
};
