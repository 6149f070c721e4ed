// Charger: a ball of iron that rolls after somebody until he is right ahead, opens to look at him,
// and charges there, faster and faster, on to the next wall.
#pragma once

#include "game/enemies/core/PursuingEnemy.h"
#include "game/stage/sound/SoundLoop.h"

class DangerSign;
class ParticleEffect;
class Trail;

class ChargerEnemy : public PursuingEnemy {
public:
    float CheckDistance = 3.5f;          // ahead of it, where somebody ends its roll
    Ref<SceneObject> BallTransform;      // spins while it is closed
    float BallRotateSpeedNormal = 480;   // degrees a second, while it rolls
    float BallRotateSpeedAttack = 1200;  // while it charges
    float TimeToSpinUp = 0.35f;          // on the spot, before a charge
    float SpeedUpFactor = 0.2f;          // units a second more in each frame of a charge
    float DistFromWallHitPoint = 0.6f;   // where a charge ends: so far from the wall ...
    float SmallerDist = 1.6f;            // ... or so far, with a tile of water there ...
    float BiggerDist = 2.6f;             // ... or with more of it
    float DistToStartWaterRay = 4;       // from the wall, within which it looks for that
    Ref<DangerSign> Way;                 // of the charge, on the ground
    Ref<ParticleEffect> _Sparks, _SmokePuff;
    Ref<Trail> _Trail;
    bool ActionFinished = false;  // the roll or the charge is over

    void StartAiming();
    void Aim();  // in each tick until it goes off
    void StopAiming();
    void AnimationEvent_SmokePuff();

    void StartMove() override;
    void StopMove() override;
    void Move() override;
    void StartAttack() override;
    void Attack() override;

    void SyncChargerJump(std::string sound, bool isOpen);
    void SyncChargerSparkAndSound(std::string sound, int sparks, bool isSpinning, float ballSpeed);

protected:
    void OnFrame() override;
    void TakeOver() override;

private:
    enum Sparks { AsTheyAre, Begin, End };
    void CheckRay();
    bool HasReachedSomebody() const;
    void ChooseDestination();
    void EndCharge();

    float timeToGo = 0;      // until it rolls off or charges
    float chargeSpeed = 0;   // now
    Vector3 DestinationPos;  // of the charge
    bool _rotateBall = false;
    float _ballRotateSpeed = 0;
    std::string spinSound;
    SoundLoop noise;
};
