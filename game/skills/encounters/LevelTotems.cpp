#include "game/skills/encounters/LevelTotems.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/services/ScreenControl.h"

DESCRIBE(TutorialPathLevelTotem, Component, _animator, _arrows)
DESCRIBE(WatchAd, Encounter, EffectSpawnPos, EffectGo)

void TutorialPathLevelTotem::Activate() {
    for (auto& arrow : _arrows) arrow->SetActive(true);
    _animator->SetEnabled(true);
}

void WatchAd::OnFirstFrame() {
    if (!Instance) Instance = this;
}

void WatchAd::OnTouched() {
    ScreenControl::Instance->ShowScreen("TotemWatchAdPopup");
}

void WatchAd::PlayDestroyEffect() const {
    Sound::Play("Text_Bubble");
    Create(EffectGo, EffectSpawnPos->Position());
}
