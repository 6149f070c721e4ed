#include "game/menu/map/CharacterOnMap.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "game/CharacterInfoData.h"
#include "game/GameSettings.h"
#include "game/services/InGameEvents.h"

DESCRIBE(CharacterOnMap, Component, defaultHero)

void CharacterOnMap::OnEnable() {
    InGameEvents::OnCurrentlyActiveScreenChanged.Add(this, &CharacterOnMap::ScreenChanged);
}
void CharacterOnMap::OnDisable() {
    InGameEvents::OnCurrentlyActiveScreenChanged.Remove(this, &CharacterOnMap::ScreenChanged);
}

// The hero may have changed his weapon on another page, so his figure is created again.
void CharacterOnMap::ScreenChanged(SceneObject* newScreen) {
    if (newScreen->name == "WorldScreen") shown = {};
}

Template<> CharacterOnMap::Hero() const {
    const auto& chosen = GameSettings::SelectedCharacterInfo;
    return chosen && chosen->MapCharacterSprite ? chosen->MapCharacterSprite : defaultHero;
}

void CharacterOnMap::ShowHero() {
    if (_characterSprite) _characterSprite->Destroy();
    shown = Hero();
    _characterSprite = Create(shown, object);
}

void CharacterOnMap::OnFrame() {
    if (shown != Hero()) ShowHero();
    Vector3 target = GameSettings::SelectedStagePos + Vector3{0, 0.1528496f, 0.22f};
    if (object->Position() == target) return;
    object->SetPosition(target);
    StopRoutine(landing);
    landing = StartRoutine(Land());
}

// Drops from a little above, and is squashed briefly as he lands.
Routine CharacterOnMap::Land() {
    constexpr float Duration = 0.4f, Height = 1.4f;
    for (float elapsed = 0; elapsed < Duration; elapsed += FrameTime()) {
        float progress = elapsed / Duration, fall = std::min(progress / 0.6f, 1.0f);
        float squash = progress > 0.6f ? 0.18f * std::sin(Pi * (progress - 0.6f) / 0.4f) : 0;
        _characterSprite->SetLocalPosition({0, Height * (1 - fall * fall), 0});
        object->SetLocalScale({1 + squash, 1 - squash, 1 + squash});
        co_await NextFrame();
    }
    _characterSprite->SetLocalPosition({});
    object->SetLocalScale(Vector3::One());
}
