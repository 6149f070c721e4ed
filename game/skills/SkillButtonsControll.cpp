#include "game/skills/SkillButtonsControll.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Sound.h"
#include "game/multiplayer/BotPartner.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/LevelUp.h"
#include "game/skills/NewLevelUpScreenRegular.h"

DESCRIBE(FontAutoSizeControl, Component, _texts, Initialize)
DESCRIBE(SkillIconData, void, SkillIcon, SkillType)
DESCRIBE(SkillButtonsControll, Component, LevelUpScript, skillButtons, fillerSkillButtons,
         trueSkillButtons, anim, startPoint, endPoint, centerSkill, centerPoint, speed, minSpeed,
         revolutions, _TutorialRecomendedSkills, AnimationEvent_RecomendedSkillShow,
         DisableAnimator, PlaySound, SetCanTap)

void FontAutoSizeControl::Initialize() {
    float smallest = std::numeric_limits<float>::max();
    for (auto& text : _texts) smallest = std::min(smallest, text->FontSize());
    for (auto& text : _texts) text->SetFontSize(smallest);
}

void SkillButtonsControll::CheckContent(ContentReport& report) const {
    report.Check(minSpeed > 0 && speed >= minSpeed,
                 "minSpeed must be above 0, speed at least minSpeed");
}

void SkillButtonsControll::OnFirstFrame() {
    for (auto& button : skillButtons) trueSkillPositions.push_back(button->LocalPosition());
}

void SkillButtonsControll::InitAnimation() {
    for (auto& marker : _TutorialRecomendedSkills) marker->Disable();
    ShowFillers();
    anim->SetEnabled(true);
    anim->SetBool("Open", false);
    StopAllRoutines();
    StartRoutine(Spin());
    if (auto* texts = object->Get<FontAutoSizeControl>()) texts->Initialize();
}

// Shows random skills from the pool on the filler buttons, each at most once.
void SkillButtonsControll::ShowFillers() {
    const EnumToSkillConverter& catalogue = *EnumToSkillConverter::Instance;
    std::vector<SkillToIcon> remaining = catalogue.LevelUpSkills;
    for (SkillIconData& filler : fillerSkillButtons) {
        if (remaining.empty()) return;
        size_t drawn = size_t(Chance().Range(0, int(remaining.size())));
        filler.SkillIcon->sprite = remaining[drawn].Icon;
        filler.SkillType->sprite = catalogue.IndicatorOf(remaining[drawn].SkillType);
        remaining.erase(remaining.begin() + ptrdiff_t(drawn));
    }
}

void SkillButtonsControll::PutBack(const std::vector<Ref<SceneObject>>& buttons) {
    for (size_t i = 0; i < skillButtons.size(); ++i)
        if (std::ranges::find(buttons, skillButtons[i]) != buttons.end())
            skillButtons[i]->SetLocalPosition(trueSkillPositions[i]);
}

Routine SkillButtonsControll::Spin() {
    co_await NextFrame();
    PutBack(skillButtons);
    float center = centerPoint->LocalPosition().x;
    float currentSpeed = speed, brakingDistance = 1;
    for (int remaining = revolutions; remaining > 0 || centerSkill->LocalPosition().x > center;) {
        bool hasWrapped = false;
        for (auto& button : skillButtons) {
            Vector3 position = button->LocalPosition();
            float beyond = endPoint->LocalPosition().x - position.x;
            if (beyond >= 0) {
                position.x = startPoint->LocalPosition().x - beyond;
                hasWrapped = true;
                if (button == centerSkill) {
                    --remaining;
                    brakingDistance = std::abs(center - position.x);
                }
            }
            position.x -= currentSpeed * FrameTime();
            button->SetLocalPosition(position);
        }
        if (hasWrapped) Sound::Play("Skill_Shuffle");
        float distance = std::abs(center - centerSkill->LocalPosition().x);
        if (remaining <= 0)
            currentSpeed = Lerp(minSpeed, speed, Clamp01(distance / brakingDistance));
        co_await NextFrame();
    }
    PutBack(trueSkillButtons);
    anim->SetEnabled(true);
    anim->SetBool("Open", true);
}

void SkillButtonsControll::AnimationEvent_RecomendedSkillShow() {
    for (auto& marker : _TutorialRecomendedSkills) marker->Activate();
}
void SkillButtonsControll::DisableAnimator() {
    anim->SetEnabled(false);
}
void SkillButtonsControll::PlaySound() {
    Sound::Play("Skill_Big_Icon");
}

void SkillButtonsControll::SetCanTap() {
    LevelUpScript->SetCanTapToTrue();
    if (BotPartner::Instance) BotPartner::Instance->CanTapLevelUp();
}
