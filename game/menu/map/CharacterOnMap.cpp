#include "game/menu/map/CharacterOnMap.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "game/CharacterInfoData.h"
#include "game/GameSettings.h"
#include "game/services/InGameEvents.h"

DESCRIBE(CharacterOnMap, Component, firstHero)

void CharacterOnMap::OnEnable() {
    InGameEvents::OnCurrentlyActiveScreenChanged.Add(this, &CharacterOnMap::ScreenChanged);
}
void CharacterOnMap::OnDisable() {
    InGameEvents::OnCurrentlyActiveScreenChanged.Remove(this, &CharacterOnMap::ScreenChanged);
}

// He may have changed his weapon on another page.
void CharacterOnMap::ScreenChanged(SceneObject* newScreen) {
    if (newScreen->name == "WorldScreen") shown = {};
}

Template<> CharacterOnMap::Hero() const {
    const auto& chosen = GameSettings::SelectedCharacterInfo;
    return chosen && chosen->MapCharacterSprite ? chosen->MapCharacterSprite : firstHero;
}

void CharacterOnMap::ShowHero() {
    if (_characterSprite) _characterSprite->Destroy();
    shown = Hero();
    _characterSprite = Create(shown, object);
}

void CharacterOnMap::OnFrame() {
    if (shown != Hero()) ShowHero();
    Vector3 place = GameSettings::SelectedStagePos + Vector3{0, 0.1528496f, 0.22f};
    if (object->Position() == place) return;
    object->SetPosition(place);
    StopRoutine(landing);
    landing = StartRoutine(Land());
}

// Drops from a little above, and is squashed briefly as he lands.
Routine CharacterOnMap::Land() {
    constexpr float Seconds = 0.4f, Height = 1.4f;
    for (float gone = 0; gone < Seconds; gone += FrameTime()) {
        float part = gone / Seconds, fall = std::min(part / 0.6f, 1.0f);
        float press = part > 0.6f ? 0.18f * std::sin(Pi * (part - 0.6f) / 0.4f) : 0;
        _characterSprite->SetLocalPosition({0, Height * (1 - fall * fall), 0});
        object->SetLocalScale({1 + press, 1 - press, 1 + press});
        co_await NextFrame();
    }
    _characterSprite->SetLocalPosition({});
    object->SetLocalScale(Vector3::One());
}
