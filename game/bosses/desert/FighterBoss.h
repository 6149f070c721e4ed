// Deriziz, a three-headed totem that never moves. The lowest head spins and spits in all
// directions, the middle one makes rocks burst out of the ground, and the top one drops a rock that
// splits at the wall.
#pragma once

#include "game/Enumerations.h"
#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/core/StrikingEnemy.h"
#include "game/multiplayer/Observed.h"

class FighterBoss : public StrikingEnemy, public Observed {
public:
    FighterBossAttackTypes AttackType = FighterBossAttackTypes::RotatingAttack;  // last used
    bool AttackFinished = false;
    int RegularAttackCounter = 0;  // spins since the last strikes
    int BombingAttackCounter = 0;  // series of strikes since the last spin

    void SetRotationSpeed(float degreesPerSecond) { _rotationSpeed = degreesPerSecond; }
    bool FacesTarget() const;
    void StartRotate() { _isRotating = true; }  // back to its original orientation
    void StopRotate() { _isRotating = false; }

    void StartAttack() override;
    void StopAttack() override;
    void Attack() override;

    // Animation events; each client plays the clips on its own.
    void RotateAtackAnim();
    void StopRotateAttackAnim() { AttackFinished = true; }
    void StartWallAttackAnim();

    void SyncRotatingAttack(Vector3 position, Vector3 angles);
    void SyncBombingAttack(Vector3 position) { PlaceStrike(position); }
    void SyncSound(std::string name);

    void WriteState(Values& state) const override;  // which way its heads face
    void ReadState(const Values& state) override;

protected:
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void Strike(Vector3 position) override;
    void TurnBack();
    void FollowOwner();
    void Spin();

    Template<Projectile> FighterBossRegularBullet, FighterBossWallSpayedBullet;
    Ref<SceneObject> RotateBulletSpawnPos;      // the lowest head ...
    Ref<SceneObject> BulletSpawnPosition;       // ... and its mouth
    float ResetTimerForRegularBullets = 0.15f;  // seconds between shots

    float _timerForRegularBullets = 0;
    bool _startRotateAttack = false;  // it has wound up and is spinning
    bool _isRotating = false;
    Quaternion bodyGoal, headGoal;  // their rotations on the owner's client
};

// Its rock. It splits only at walls, not when it hits a player.
class FighterBossWallSprayedBullet : public StraightShot {
public:
    Muzzles SprayedBullets;
    Ref<SceneObject> SpawnPositionsParent;  // aligned with the wall it hits
    float Offset = 0.3f;                    // distance from the wall
    Template<Projectile> FighterBossWallSprayingBullets;

protected:
    void OnTriggerEnter(Collider* other) override;

private:
    void Split();
};
