// Who guides the player through the first rooms of the tutorial. The steps walk and turn him and
// let him shoot; by himself he only stands there. MentorSwicher on the same object dresses him.
#pragma once

#include "game/services/MonoAwakeSingleton.h"

class Mentor : public MonoAwakeSingleton<Mentor> {
public:
    int MaxHP = 600, CurrentHP = 0;
    float MoveSpeed = 5;     // units a second
    float RotateSpeed = 10;  // each second, times what is left of his turn
    int Damage = 70;         // of each bullet
    float FireRate = 0.7f;   // seconds between two of them
    // A MentorBullet that is created with this place and rotation flies where he looks.
    Ref<SceneObject> BulletSpawnerPos;
    Ref<class Animator> Animator;  // "Run", and "ShootState" on layer 1
    Ref<SceneObject> HealthBarPosition;

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    bool OnRootMotion(const Vector3&) override { return true; }  // the steps move him
};
