// Fights beside the player in the tutorial's later rooms. He walks the grid as enemies do, and so
// is one by his making, but nobody counts him among them. He never falls: at 150 health he evades
// every shot. MentorSwicher on the same object dresses him.
#pragma once

#include "engine/Template.h"
#include "game/combat/MatrixMovingEnemies.h"

class MentorBullet;

class FakeCoop : public MatrixMovingEnemies {
public:
    float WaitAtStartTime = 1;              // seconds until he begins
    Vector3 PositionNearGate;               // where he goes when nobody is left
    std::vector<Vector3> ClearShootingPos;  // in turn, when a wall stops his shots
    Template<MentorBullet> Bullet;
    Ref<SceneObject> BulletSpawnerPos;
    // What comes that near to where he looks lets him step aside, each `TimeForDodge` seconds.
    float SphereRadius = 0.6f, TimeForDodge = 3;
    float DodgeChance = 0.2f;  // 0 to 1, to evade a shot that touches him
    Ref<SceneObject> ClossestEnemy;

    void Attack() override;
    void OnTakeDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior> damageDealer,
                      bool ignoreCollisionResistance) override;

    void FindClossestEnemy();
    bool HasTarget() const;                    // who still fights
    void ResetFireSpeed() { _fireSpeed = 0; }  // the next shot waits only until he looks there

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;
    bool OnRootMotion(const Vector3&) override { return true; }  // his agent moves him
    bool IsMoving() const override;

private:
    static constexpr int LeastHealth = 150;
    enum class Doing { Waits, Fights, Dodges, Relocates, Leaves };

    void Begin(Doing next);
    void KeepHealth();
    void Shoot();
    void Relocate();
    bool HasFreeShot() const;
    void DodgeBullet();
    bool CanStepTo(Vector3 place) const;
    Routine Leave(float delay);
    Routine Greet();

    Doing _doing = Doing::Waits;
    float _fireSpeed = 0, _currentDodgeTime = 0;  // seconds left
    int _hitWallCount = -1;                       // the present firing spot
    Vector3 _dodgeMovePos;
};
