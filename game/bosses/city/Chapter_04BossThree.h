// Sawtooth: a beaver who throws circular saws. He strolls about and turns to face a player; then he
// throws saws in all directions, one after another straight ahead, or in high arcs to the walls.
// They all come back to him.
#pragma once

#include "game/Enumerations.h"
#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/core/GlidingEnemy.h"

class Spinning;

class Chapter_04BossThree : public GlidingEnemy {
public:
    Ch_04BossThreeAttackTypes AttackType = Ch_04BossThreeAttackTypes::DropedAttack;  // last used

    void StartAttack() override;
    void Attack() override;

    // Animation events
    void SpinAttack_AnimEvent();
    void ForwardAttack_AnimEvent();
    void PowerUpAttack_AnimEvent();

    // Remote calls from the master client
    void SyncSpinAttack();
    void SyncForwardAttack(Vector3 position, Vector3 angles);
    void SyncPowerUpAttack(Vector3 position);

protected:
    void CheckContent(ContentReport& report) const override;

private:
    Template<Projectile> Ch_04BossThreeSawRegularBulletOne, Ch_04BossThreeSawRegularBulletTwo;
    Template<Projectile> Ch_04BossThreeSawDropedBullet;
    Muzzles _circlePositions;
    Ref<SceneObject> SpawnPos;  // for the other two attacks
    int MaxNumOfForwardBullets = 5, MaxNumOfDropedBullets = 6;
    float AngleForForwardAttack = 6;  // degrees to either side
    float TurnForForwardAttack = 25;  // degrees a second; a player who keeps moving gets away
    float DistFromDropedBullets = 2;  // between their landing points

    int _numOfForwardBullets = 0;  // thrown in this attack
};

// Sticks in the ground for a while before it flies back. If its thrower is gone, it flies off in a
// random direction.
class Ch_04BossThreeDropedBullet : public LobbedShot {
public:
    float Speed = 7;                // along the ground
    float DelayToStartMove = 2.6f;  // seconds after the throw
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
