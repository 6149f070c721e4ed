// Fights beside the player in the tutorial's later rooms. He derives from an enemy class because he
// walks the grid as enemies do, but isn't counted among them. He never goes down: at 150 health he
// dodges every shot. MentorSwicher on the same object sets his looks.
#pragma once

#include "engine/Template.h"
#include "game/combat/MatrixMovingEnemies.h"

class MentorBullet;

class FakeCoop : public MatrixMovingEnemies {
public:
    float WaitAtStartTime = 1;              // seconds until he starts fighting
    Vector3 PositionNearGate;               // where he goes when no enemies are left
    std::vector<Vector3> ClearShootingPos;  // tried in turn when a wall blocks his shots
    Template<MentorBullet> Bullet;
    Ref<SceneObject> BulletSpawnerPos;
    // He steps aside from anything that comes this close in front of him, at most once every
    // `TimeForDodge` seconds.
    float SphereRadius = 0.6f, TimeForDodge = 3;
    float DodgeChance = 0.2f;  // 0 to 1: to dodge a shot that hits him
    Ref<SceneObject> ClossestEnemy;

    void Attack() override;
    void OnTakeDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior> damageDealer,
                      bool ignoreCollisionResistance) override;

    void FindClossestEnemy();
    bool HasTarget() const;                    // an enemy that is still in the fight
    void ResetFireSpeed() { _fireSpeed = 0; }  // the next shot waits only until he faces the enemy

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;
    bool OnRootMotion(const Vector3&) override { return true; }  // his agent moves him
    bool IsMoving() const override;

private:
    static constexpr int MinHealth = 150;
    enum class Activity { Waits, Fights, Dodges, Relocates, Leaves };

    void Begin(Activity next);
    void KeepHealth();
    void Shoot();
    void Relocate();
    bool HasClearShot() const;
    void DodgeBullet();
    bool CanStepTo(Vector3 position) const;
    Routine Leave(float delay);
    Routine Greet();

    Activity _activity = Activity::Waits;
    float _fireSpeed = 0, _currentDodgeTime = 0;  // seconds left
    int _hitWallCount = -1;                       // index of the current firing spot
    Vector3 _dodgeMovePos;
};
