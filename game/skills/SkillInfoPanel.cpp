#include "game/skills/SkillInfoPanel.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "game/combat/Player.h"
#include "game/services/InTutorial.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/LevelUp.h"
#include "game/skills/SkillDescriptionScreen.h"

DESCRIBE(SkillInfoPanel, Component, _canvasGroup, _infoText, AnimSpeed, Close)
DESCRIBE(SkillInfoButton, Component, value, OnClick)

void SkillInfoPanel::Show(const std::string& text) {
    _canvasGroup->opacity = 0;
    object->SetActive(true);
    _infoText->SetText(text);
    StopAllRoutines();
    StartRoutine(FadeIn());
}

Routine SkillInfoPanel::FadeIn() {
    for (float shown = 0; shown < 1; shown += FrameTime() * AnimSpeed) {
        _canvasGroup->opacity = shown;
        co_await NextFrame();
    }
    _canvasGroup->opacity = 1;
}

void SkillInfoPanel::Close() {
    object->SetActive(false);
}

void SkillInfoButton::OnFirstFrame() {
    if (IsInTutorial()) object->SetActive(false);
}

void SkillInfoButton::OnClick() {
    auto skill = EnumToSkillConverter::ConvertEnumToSkill(
        Player::Instance, LevelUp::AvailableSkills.at(size_t(value)));
    LevelUp::Instance->SkillInfoPanel->Show(SkillDescriptionScreen::Describe(*skill));
}
