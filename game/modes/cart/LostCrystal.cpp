#include "game/modes/cart/LostCrystal.h"

#include <algorithm>

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/combat/PlayerParameters.h"
#include "game/modes/cart/Cart.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/services/ParticleManager.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/StagePause.h"

DESCRIBE(LostCrystal, Component, seconds, healing, ring)

static Vector3 OnArc(Vector3 from, Vector3 to, float progress) {
    constexpr float height = 1.8f;
    return Lerp(from, to, progress) + Vector3{0, 4 * height * progress * (1 - progress), 0};
}

void LostCrystal::Fall(Vector3 target, int healthOfCart) {
    health = healthOfCart;
    StartRoutine(Live(target));
}

void LostCrystal::OnFrame() {
    object->SetRotation(Quaternion::Euler(0, 140 * FrameTime(), 0) * object->Rotation());
}

Routine LostCrystal::Live(Vector3 target) {
    ring->SetActive(false);
    co_await FlyTo(target);
    ring->SetActive(true);
    PlayerParameters* finder = nullptr;
    for (float left = seconds; !(finder = FindCollector());) {
        co_await NextFrame();
        if (IsStagePaused()) continue;
        left -= FrameTime();
        // It blinks before it disappears.
        bool isSeen = left > 2 || std::fmod(left, 0.3f) < 0.2f;
        object->SetLocalScale(Vector3::One() * (isSeen ? 1.0f : 0.01f));
        if (left > 0) continue;
        object->Destroy();
        co_return;
    }
    object->SetLocalScale(Vector3::One());
    ring->SetActive(false);
    Sound::Play("Crystal_Fetched");
    int healed = finder->CurrentHP + RoundToInt(healing * float(finder->MaxHealth));
    finder->CurrentHP = std::min(healed, finder->MaxHealth);
    ParticleManager::ShowOn("Heal", *finder->object, 3, 0);
    co_await FlyToCart();
    object->Destroy();
}

Routine LostCrystal::FlyTo(Vector3 target) {
    Vector3 from = object->Position();
    for (float progress = 0; progress < 1;) {
        co_await NextFrame();
        progress += FrameTime() / 0.45f;
        object->SetPosition(OnArc(from, target, std::min(progress, 1.0f)));
    }
}

Routine LostCrystal::FlyToCart() {
    Vector3 from = object->Position();
    for (float progress = 0; progress < 1 && Cart::Instance;) {
        progress += FrameTime() / 0.35f;
        Vector3 load = Cart::Instance->object->Position() + Vector3{0, 1, 0};
        object->SetPosition(OnArc(from, load, std::min(progress, 1.0f)));
        co_await NextFrame();
    }
    if (Cart::Instance) Cart::Instance->TakeBack(health);
}

PlayerParameters* LostCrystal::FindCollector() const {
    constexpr float reach = 0.9f;
    for (const Ref<PlayerObservable>& player : ResourcesManager::Instance->AllPlayers) {
        if (!player || player->object->Get<Cart>()) continue;
        auto* stats = player->object->Get<PlayerParameters>();
        Vector3 offset = (player->object->Position() - object->Position()).Flat();
        if (offset.Length() < reach && stats->CurrentHP > 0) return stats;
    }
    return nullptr;
}
