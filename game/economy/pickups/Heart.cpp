#include "game/economy/pickups/Heart.h"

#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerFlash.h"
#include "game/combat/PlayerParameters.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/services/InTutorial.h"
#include "game/services/ParticleManager.h"
#include "game/stage/GameControl.h"
#include "game/stage/PrefabManager.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/TutorialRun.h"
#include "game/stage/UITextControl.h"

DESCRIBE(Heart, Component, Gravity, Height, Rb, RandomRadiusToFall)

void Heart::CheckContent(ContentReport& report) const {
    report.Check(Gravity > 0, "Gravity must be above 0");
    report.Check(Height > 0 && Height < 90, "Height must be an angle between 0 and 90");
}

void Heart::OnFirstFrame() {
    _startYPos = object->Position().y;
    _destPos = object->Position() + (Chance().OnUnitSphere() * RandomRadiusToFall).Flat();
    StartRoutine(SimulateProjectile());
    if (IsFake) return;
    if (!GameSettings::IsSinglePlayer()) CopyForOtherPlayers();
    if (!target && Player::Instance) target = Player::Instance->object;
}

void Heart::CopyForOtherPlayers() {
    for (auto& player : ResourcesManager::Instance->FakePlayers) {
        if (!player) continue;
        Heart* copy =
            PrefabManager::Instance->InstantiateHeartPrefab(object->Position())->Get<Heart>();
        copy->IsFake = true;
        copy->target = player->object;
    }
}

Routine Heart::SimulateProjectile() {
    float distance = Distance(object->Position(), _destPos);
    float angle = Height * DegreesToRadians;
    float speed = std::sqrt(distance * Gravity / std::sin(2 * angle));
    float forward = speed * std::cos(angle), upward = speed * std::sin(angle);
    float duration = forward > 0 ? distance / forward : 0;
    Quaternion heading = Quaternion::Look(_destPos - object->Position());
    for (float elapsed = 0; elapsed < duration; elapsed += FrameTime()) {
        Rb->velocity = heading * Vector3{0, upward - Gravity * elapsed, forward};
        co_await NextFrame();
    }
    Vector3 position = object->Position();
    object->SetPosition({position.x, _startYPos, position.z});
    Rb->velocity = {};
    Rb->isKinematic = true;
}

void Heart::OnFrame() {
    GameControl* stage = GameControl::Instance.Get();
    if (stage && stage->IsPaused() && !stage->BonusLevel) return;
    _timer -= FrameTime();
    if (_timer > 0) return;
    if (!target) return object->Destroy();
    if (Player::IsDown()) return;
    constexpr float speed = 30;
    object->SetPosition(MoveTowards(object->Position(), target->Position(), speed * FrameTime()));
}

void Heart::OnTriggerStay(Collider* other) {
    if (!IsAlive() || other->object != target || Player::IsDown()) return;
    CharacterBehavior* character = other->object->Get<CharacterBehavior>();
    if (IsFake) {
        ParticleManager::ShowOn("Heal", *other->object, 3, 0);
    } else if (character) {
        Heal(*character);
        if (_heal > 0)
            UITextControl::ShowText(*character, Vector3::One(), UITextControl::Gain,
                                    "+" + std::to_string(RoundToInt(_heal)));
        Sound::Play("Heal");
    }
    object->Destroy();
}

void Heart::HealPlayer(PlayerParameters& stats) {
    float fraction = IsInTutorial() ? 0.05f : 0.015f;
    _heal = stats.HeartHealing(fraction);
    stats.CurrentHP =
        TruncateToInt(std::clamp(float(stats.CurrentHP) + _heal, 0.0f, float(stats.MaxHealth)));
}

void Heart::Heal(CharacterBehavior& character) {
    if (IsFake) return;
    CharacterParameters& stats = *character.CharacterParameters;
    if (auto* player = dynamic_cast<PlayerParameters*>(&stats)) {
        HealPlayer(*player);
    } else {  // the tutorial partner
        _heal = 150;
        stats.CurrentHP = std::min(stats.CurrentHP + TruncateToInt(_heal), stats.MaxHealth);
    }
    if (PlayerFlash::Instance) PlayerFlash::Instance->Flash(false);
    ParticleManager::ShowOn("Heal", *character.object, 3, 0);
}
