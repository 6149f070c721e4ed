// Towers built by the hero. They fire at nearby enemies until their time is up; then the spot is
// free to build on again.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Template.h"

class Animator;
class Image;

class Tower : public Component {
public:
    Template<> Bullet, TowerSpotPrefab;
    Ref<SceneObject> SpawnPos;      // the muzzle
    Ref<SceneObject> BodyToRotate;  // faces the target
    float RangeForEnemy = 7;
    float RateOfFire = 0.5f, SearchRateForEnemy = 0.25f;  // seconds between shots, and searches
    float RotateSpeed = 12;                               // slerp rate per second
    float TimeLife = 20;                                  // seconds, not counting pauses
    int DamagaToDeal = 70;  // with an unequipped hero; scales with his damage

    void Anim_Shoot();  // called by an animation event

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

    virtual void FindClosestEnemy() = 0;  // must call Aim
    virtual void Fire(SceneObject& shot) = 0;
    virtual void RotateTowards();

    std::vector<SceneObject*> Enemies() const;
    // Targets the nearest of these enemies, if it is in range.
    void Aim(const std::vector<SceneObject*>& enemies, bool isVisible);

    Ref<SceneObject> Target;
    Vector3 lastTargetPosition;
    std::string sound;

private:
    void SetDamageToDeal();
    void InstantiateTowerSpot();
    void Shoot();

    Ref<Image> _towerFill;  // shows the time left
    Ref<Animator> Anim;
    bool _targetVisible = false;  // otherwise the tower only turns towards it
    float TimeToShoot = 0, _timeLife = 0;
};

// The mortar: lobs shells over everything, onto the target's position.
class TowerWithParabolAttack : public Tower {
public:
    Ref<SceneObject> Barell;

protected:
    void FindClosestEnemy() override;
    void Fire(SceneObject& shot) override;
    void RotateTowards() override;

private:
    float CalculateAngleForBarell() const;

    float _barellRotationSpeed = 8;            // slerp rate per second
    float _minDistance = 2, _maxDistance = 9;  // to the target
    float _minAngle = 22, _maxAngle = 50;      // the barrel's, at these distances
};

// The gun: fires straight at enemies in sight.
class TowerWithRegularAttack : public Tower {
protected:
    void FindClosestEnemy() override;
    void Fire(SceneObject& shot) override;
};
