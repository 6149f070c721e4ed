// Deriziz, a totem of three heads that never leaves its place. The lowest one spins and spits all
// round, the middle one lets rocks break out of the ground, and the top one drops a rock that
// splits at the wall.
#pragma once

#include "game/Enumerations.h"
#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/core/StrikingEnemy.h"
#include "game/multiplayer/Observed.h"

class FighterBoss : public StrikingEnemy, public Observed {
public:
    FighterBossAttackTypes AttackType = FighterBossAttackTypes::RotatingAttack;  // the last one
    bool AttackFinished = false;
    int RegularAttackCounter = 0;  // spins since the last strikes
    int BombingAttackCounter = 0;  // rows of strikes since the last spin

    void SetRotationSpeed(float degreesASecond) { _rotationSpeed = degreesASecond; }
    bool FacesTarget() const;
    void StartRotate() { _isRotating = true; }  // back to how it was put there
    void StopRotate() { _isRotating = false; }

    void StartAttack() override;
    void StopAttack() override;
    void Attack() override;

    // Moments of its clips, which each client plays by itself.
    void RotateAtackAnim();
    void StopRotateAttackAnim() { AttackFinished = true; }
    void StartWallAttackAnim();

    void SyncRotatingAttack(Vector3 place, Vector3 angles);
    void SyncBombingAttack(Vector3 place) { PlaceStrike(place); }
    void SyncSound(std::string name);

    void WriteState(Values& state) const override;  // where its heads look
    void ReadState(const Values& state) override;

protected:
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void Strike(Vector3 place) override;
    void TurnBack();
    void FollowOwner();
    void Spin();

    Template<Projectile> FighterBossRegularBullet, FighterBossWallSpayedBullet;
    Ref<SceneObject> RotateBulletSpawnPos;      // the lowest head ...
    Ref<SceneObject> BulletSpawnPosition;       // ... and its mouth
    float ResetTimerForRegularBullets = 0.15f;  // seconds between two

    float _timerForRegularBullets = 0;
    bool _startRotateAttack = false;  // has wound up, and spins
    bool _isRotating = false;
    Quaternion bodyGoal, headGoal;  // how they are on the owner's client
};

// Its rock. Whoever it hits is spared the pieces.
class FighterBossWallSprayedBullet : public StraightShot {
public:
    Muzzles SprayedBullets;
    Ref<SceneObject> SpawnPositionsParent;  // turns away from the wall
    float Offset = 0.3f;                    // from there
    Template<Projectile> FighterBossWallSprayingBullets;

protected:
    void OnTriggerEnter(Collider* other) override;

private:
    void Split();
};
