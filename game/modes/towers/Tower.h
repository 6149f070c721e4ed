// Towers that the hero has built. They fire at whoever is near, until their time is up; then their
// place is free again.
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
    float RotateSpeed = 12;                               // the part of the turn made in a second
    float TimeLife = 20;                                  // seconds, without pauses
    int DamagaToDeal = 70;  // by a hero without items; it grows with his own

    void Anim_Shoot();  // the clip's

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

    virtual void FindClosestEnemy() = 0;  // calls Aim
    virtual void Fire(SceneObject& shot) = 0;
    virtual void RotateTowards();

    std::vector<SceneObject*> Enemies() const;
    // At the nearest of these, if it is in reach.
    void Aim(const std::vector<SceneObject*>& enemies, bool isVisible);

    Ref<SceneObject> Target;
    Vector3 lastPlace;  // where it stood last
    std::string sound;

private:
    void SetDamageToDeal();
    void InstantiateTowerSpot();
    void Shoot();

    Ref<Image> _towerFill;  // the bar of its time
    Ref<Animator> Anim;
    bool _targetVisible = false;  // else it only turns there
    float TimeToShoot = 0, _timeLife = 0;
};

// The mortar: over everything, onto where somebody stands.
class TowerWithParabolAttack : public Tower {
public:
    Ref<SceneObject> Barell;

protected:
    void FindClosestEnemy() override;
    void Fire(SceneObject& shot) override;
    void RotateTowards() override;

private:
    float CalculateAngleForBarell() const;

    float _barellRotationSpeed = 8;            // the part of the turn made in a second
    float _minDistance = 2, _maxDistance = 9;  // of the target
    float _minAngle = 22, _maxAngle = 50;      // at these
};

// The gun: straight at whom it sees.
class TowerWithRegularAttack : public Tower {
protected:
    void FindClosestEnemy() override;
    void Fire(SceneObject& shot) override;
};
