#include "game/onboarding/Mentor.h"

#include "engine/animation/Animator.h"
#include "game/combat/HealthBarMentor.h"
#include "game/combat/HealthUI.h"

DESCRIBE(Mentor, Component, MaxHP, MoveSpeed, RotateSpeed, Damage, FireRate, BulletSpawnerPos,
         HealthBarPosition, _healthBar)

void Mentor::OnCreate() {
    MonoAwakeSingleton::OnCreate();
    CurrentHP = MaxHP;
    Animator = object->Get<class Animator>();
}

void Mentor::OnEnable() {
    Scenes::loaded.Add(this, &Mentor::OnSceneLoaded);
}
void Mentor::OnDisable() {
    Scenes::loaded.Remove(this, &Mentor::OnSceneLoaded);
}

void Mentor::OnSceneLoaded(const std::string&) {
    _healthBarInstantiated = false;
}

// His bar comes as soon as the canvas has its layer.
void Mentor::OnFrame() {
    if (_healthBarInstantiated || _healthBarUI) return;
    auto* layer = Scenes::FindFirst<HealthUIController>();
    if (!layer) return;
    _healthBarUI = Create(_healthBar, layer->object);
    _healthBarUI->SetTarget(*object);
    _healthBarInstantiated = true;
}
