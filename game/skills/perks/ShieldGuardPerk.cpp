#include "game/skills/perks/ShieldGuardPerk.h"

#include "engine/Describe.h"
#include "engine/Layers.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/combat/PlayerBehavior.h"
#include "game/services/ParticleManager.h"
#include "game/stage/StagePause.h"

DESCRIBE(ShieldGuardPerk, AlwaysActivePerk, Shields, shieldAnimators)

void ShieldGuardPerk::OnFirstFrame() {
    if (!Target) return;
    _shieldParent = Scenes::NewObject("ShieldParent");
    _shieldParent->SetParent(Target->object, false);
    object->SetParent(_shieldParent.Get());
}

void ShieldGuardPerk::OnFrame() {
    if (!UpdateVisibility(Shields) || IsStagePaused()) return;
    _shieldParent->SetRotation({});
    Circle(RotationSpeed);
}

void ShieldGuardPerk::OnTriggerEnter(Collider* other) {
    SceneObject& shot = *other->object;
    static const int ownLayer = LayerNamed("Player");
    if (shot.tag != "Bullet" || shot.layer == ownLayer) return;
    ShowHit(shot);
    Sound::Play("ShieldGuard_OnHit");
    Block(shot);
}

void ShieldGuardPerk::ShowHit(const SceneObject& shot) {
    Animator* nearest = nullptr;
    auto distance = [&](const Animator& piece) {
        return Distance(piece.object->Position(), shot.Position());
    };
    for (const Ref<Animator>& piece : shieldAnimators)
        if (!nearest || distance(*piece) < distance(*nearest)) nearest = piece.Get();
    if (!nearest) return;
    nearest->ResetTrigger("ShieldHit");
    nearest->SetTrigger("ShieldHit");
    SceneObject* effect = ParticleManager::GetParticle("ShieldGuardHit").gameObj.Get();
    if (!effect) return;
    effect->SetRotation(Quaternion::Look(nearest->object->Forward()));
    effect->SetParent(nearest->object);
    effect->SetLocalPosition({0, 1.4f, 0});
    effect->DestroyAfter(1);
}
