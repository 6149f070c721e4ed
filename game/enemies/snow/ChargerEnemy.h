// Charger: an iron ball that rolls after a player until they are right ahead, opens to look at
// them, and charges that way, faster and faster, up to the next wall.
#pragma once

#include "game/enemies/core/PursuingEnemy.h"
#include "game/stage/sound/SoundLoop.h"

class DangerSign;
class ParticleEffect;
class Trail;

class ChargerEnemy : public PursuingEnemy {
public:
    float CheckDistance = 3.5f;          // stops rolling when a player is this close ahead
    Ref<SceneObject> BallTransform;      // spins while it is closed
    float BallRotateSpeedNormal = 480;   // degrees a second, while it rolls
    float BallRotateSpeedAttack = 1200;  // while it charges
    float TimeToSpinUp = 0.35f;          // seconds that it spins on the spot before a charge
    float SpeedUpFactor = 0.2f;          // added to its speed in each frame of a charge
    float DistFromWallHitPoint = 0.6f;   // distance from the wall at which a charge ends
    float SmallerDist = 1.6f;            // the same if there is one tile of water before the wall
    float BiggerDist = 2.6f;             // the same if there is more water
    float DistToStartWaterRay = 4;       // how far from the wall it looks for water
    Ref<DangerSign> Way;                 // marks the path of the charge on the ground
    Ref<ParticleEffect> _Sparks, _SmokePuff;
    Ref<Trail> _Trail;
    bool ActionFinished = false;  // the roll or the charge is over

    void StartAiming();
    void Aim();  // call in each tick until it charges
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
    enum Sparks { Unchanged, Begin, End };
    void CheckRay();
    bool HasReachedPlayer() const;
    void ChooseDestination();
    void EndCharge();

    float timeToGo = 0;      // seconds until it starts to roll or charge
    float chargeSpeed = 0;   // current speed of the charge
    Vector3 DestinationPos;  // of the charge
    bool _rotateBall = false;
    float _ballRotateSpeed = 0;
    std::string spinSound;
    SoundLoop spinLoop;
};
