#include "game/onboarding/Mentor.h"

#include "engine/animation/Animator.h"
#include "game/onboarding/HealthBarMentor.h"

DESCRIBE(Mentor, Component, MaxHP, MoveSpeed, RotateSpeed, Damage, FireRate, BulletSpawnerPos,
         HealthBarPosition)

void Mentor::OnCreate() {
    MonoAwakeSingleton::OnCreate();
    CurrentHP = MaxHP;
    Animator = object->Get<class Animator>();
}

void Mentor::OnFirstFrame() {
    HealthBarMentor::ShowOver(*object);
}
