#include "game/enemies/core/RockAttack.h"

#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"

DESCRIBE(RockAttack, Component, Prepare, Attack, DestroyParentCollider, DestroyParent)

void RockAttack::Play(const char* trigger) {
    if (auto* animator = object->Get<Animator>()) animator->SetTrigger(trigger);
}

void RockAttack::Prepare() {
    if (!std::exchange(_doAnimOnce, true)) Play("Prepare");
}

void RockAttack::Attack() {
    Play("Attack");
    Sound::Play("Quake_Wizard_Rocks_Up");
}

void RockAttack::DestroyParentCollider() {
    if (auto* spawner = object->GetInParents<RockSpawner>()) spawner->DestroyCollider();
}

// Rocks without a spawner remove themselves.
void RockAttack::DestroyParent() {
    if (auto* spawner = object->GetInParents<RockSpawner>())
        spawner->DestroyGameObject();
    else
        object->Destroy();
}
