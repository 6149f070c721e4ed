#include "game/combat/Footprints.h"

#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/services/GameObjectPoolManager.h"
#include "game/stage/StagePause.h"

DESCRIBE(Footprints, Component, footStepsRepeatRate, EnableFootsteps, DisableFootsteps,
         PlayFootstepSound)
DESCRIBE(FootstepEffect, Footprints, _animator)
DESCRIBE(FootstopEffectV2, Footprints, _transform, _FootstepOffset, _FootstepPrefab)

Footprints::Footprints() = default;
Footprints::~Footprints() = default;

void Footprints::OnEnable() {
    if (!Print()) return;
    if (!_footstepPool) MakePool(20);
    StopAllRoutines();
    EnableFootsteps();
}

void Footprints::OnDestroy() {
    if (_footstepPool) _footstepPool->DesposePool();
}

void Footprints::MakePool(int capacity) {
    _footstepPool = std::make_unique<GameObjectPoolManager>("Footsteps", capacity, Print());
}

bool Footprints::EnsurePool() {
    if (_footstepPool && _footstepPool->IsValid()) return true;
    MakePool(10);
    return false;
}

SceneObject* Footprints::PlacePrint(float offset) {
    SceneObject* print = _footstepPool->GetObject();
    float side = isRight ? 1.0f : -1.0f;
    print->SetPosition(object->Position() + object->Right() * (side * offset));
    print->SetRotation(object->Rotation());
    if (!print->Children().empty()) {  // the effect shows a left foot
        SceneObject* effect = print->Children().front();
        Vector3 scale = effect->LocalScale();
        effect->SetLocalScale({-side * std::fabs(scale.x), scale.y, scale.z});
    }
    print->SetActive(false);  // restarts its effect
    print->SetActive(true);
    isRight = !isRight;
    return print;
}

void Footprints::PlayFootstepSound() {
    if (!IsStagePaused()) Sound::Play("Footsteps");
}

void FootstepEffect::OnCreate() {
    if (!_animator) _animator = object->GetInChildren<Animator>();
}

Template<> FootstepEffect::Print() const {
    return TemplateNamed("Footprint");
}

static bool IsHeroGiant() {
    const PlayerParameters* stats = Player::Instance ? Player::Instance->Stats() : nullptr;
    return stats && stats->HasPowerup(InGamePowerup::Giant);
}

void FootstepEffect::PlayFootstepSound() {
    if (!IsStagePaused()) Sound::Play(IsHeroGiant() ? "Giant_Footsteps" : "Footsteps");
}

Routine FootstepEffect::LeavePrints() {
    isRight = false;
    while (true) {
        if (EnsurePool() && _animator && _animator->GetBool("Run")) {
            PlacePrint(0.1f);
            co_await Seconds(footStepsRepeatRate);
        }
        co_await NextFrame();
    }
}

Routine FootstopEffectV2::LeavePrints() {
    isRight = false;
    while (true) {
        if (!EnsurePool()) {
            co_await NextFrame();
            continue;
        }
        Vector3 before = _transform->Position();
        co_await NextFrame();
        if (Distance(before, _transform->Position()) >= 0.00001f) {
            SceneObject* print = PlacePrint(_FootstepOffset);
            Vector3 place = print->Position();
            place.y = 0.1f;
            print->SetPosition(place);
            co_await Seconds(footStepsRepeatRate);
        }
        co_await NextFrame();
    }
}
