// Guides the player through the first rooms of the tutorial. The tutorial's steps make him walk,
// turn and shoot; on his own he just stands there. MentorSwicher on the same object sets his looks.
#pragma once

#include "game/services/MonoAwakeSingleton.h"

class Mentor : public MonoAwakeSingleton<Mentor> {
public:
    int MaxHP = 600, CurrentHP = 0;
    float MoveSpeed = 5;     // units per second
    float RotateSpeed = 10;  // times the remaining turn, per second
    int Damage = 70;         // per bullet
    float FireRate = 0.7f;   // seconds between bullets
    // A MentorBullet created with this position and rotation flies in the direction he faces.
    Ref<SceneObject> BulletSpawnerPos;
    Ref<class Animator> Animator;  // has "Run", and "ShootState" on layer 1
    Ref<SceneObject> HealthBarPosition;

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    bool OnRootMotion(const Vector3&) override { return true; }  // the steps move him
};
