// Sawtooth: a beaver who throws round saws. He strolls about and turns to somebody; then he throws
// some all round, some ahead, one after the other, or some high up to the walls. All come back to
// him.
#pragma once

#include "game/Enumerations.h"
#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/core/GlidingEnemy.h"

class Spinning;

class Chapter_04BossThree : public GlidingEnemy {
public:
    Ch_04BossThreeAttackTypes AttackType = Ch_04BossThreeAttackTypes::DropedAttack;  // the last one

    void StartAttack() override;
    void Attack() override;

    // The clips'
    void SpinAttack_AnimEvent();
    void ForwardAttack_AnimEvent();
    void PowerUpAttack_AnimEvent();

    // Calls of the room's master.
    void SyncSpinAttack();
    void SyncForwardAttack(Vector3 place, Vector3 angles);
    void SyncPowerUpAttack(Vector3 place);

protected:
    void CheckContent(ContentReport& report) const override;

private:
    Template<Projectile> Ch_04BossThreeSawRegularBulletOne, Ch_04BossThreeSawRegularBulletTwo;
    Template<Projectile> Ch_04BossThreeSawDropedBullet;
    Muzzles _circlePositions;
    Ref<SceneObject> SpawnPos;  // of all others
    int MaxNumOfForwardBullets = 5, MaxNumOfDropedBullets = 6;
    float AngleForForwardAttack = 6;  // degrees to either side
    float TurnForForwardAttack = 25;  // degrees a second: whoever walks on leaves them behind
    float DistFromDropedBullets = 2;  // between the places where they come down

    int _numOfForwardBullets = 0;  // of this attack
};

// Sticks in the ground for a while before it flies back. When its thrower is gone, it flies
// anywhere.
class Ch_04BossThreeDropedBullet : public LobbedShot {
public:
    float Speed = 7;                // along the ground
    float DelayToStartMove = 2.6f;  // seconds from the throw on
    float CatchDistance = 1.5f;     // from the thrower
    Ref<Spinning> RotatingObject;

    bool IsMoving() const;  // along the ground

protected:
    void OnFirstFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void Fly() override;
    void Land() override;

private:
    bool hasLanded = false;
};
