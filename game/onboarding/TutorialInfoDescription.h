// One short hint over the fight, below the head of the screen.
#pragma once

#include <string>

#include "engine/Component.h"
#include "game/Enumerations.h"

class Animator;
class CanvasGroup;
class Label;
class Rect;

class TutorialInfoDescription : public Component {
public:
    static inline Ref<TutorialInfoDescription> Instance;

    bool HeroTraitSkillUse = false;  // the player has found the special attack

    // `scaleSize` is the height of its ground; 1 is made for one line. The type tells what closes
    // it.
    void ShowTutorialInfo(const std::string& info, float scaleSize, TutorialDescriptionType type);
    void HeroTraitInfoShowText();  // how to use the special attack
    void Disable();                // at once

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    Routine ShowHeroTrait();
    void CheckHeroTrait();
    void Close();

    Ref<Label> _tutorialInfo;
    Ref<Rect> _backgroundRect;
    Ref<Animator> _anim;
    std::string _heroTraitInfoText;  // a key of the texts
    float _heroTraitInfoSize = 1;
    Ref<CanvasGroup> _canvasGroup;
    TutorialDescriptionType _infoType{};
};
