// A short hint shown during the fight, below the top of the HUD.
#pragma once

#include <string>

#include "game/Enumerations.h"
#include "game/services/MonoAwakeSingleton.h"

class Animator;
class CanvasGroup;
class Label;
class Rect;

class TutorialInfoDescription : public MonoAwakeSingleton<TutorialInfoDescription> {
public:
    // Whether the player knows the special attack: 1 and 2 during a run's first two fights, which
    // show the hint; 3 once it is learnt for good.
    static constexpr const char* HeroTraitState = "HERO_TRAIT_TUT_INFO";
    static void BeginRun();          // shows the hint again, unless it is learnt
    bool HeroTraitSkillUse = false;  // the player has just used the special attack

    // `scaleSize` is the height of the background; 1 fits a single line. The type determines what
    // closes the hint.
    void ShowTutorialInfo(const std::string& info, float scaleSize, TutorialDescriptionType type);
    void HeroTraitInfoShowText();  // how to use the special attack
    void Disable();                // hides it at once

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    Routine ShowHeroTrait();
    Routine HideAfterDelay();
    void CheckHeroTrait();
    void Close();

    Ref<Label> _tutorialInfo;
    Ref<Rect> _backgroundRect;
    Ref<Animator> _anim;
    std::string _heroTraitInfoText;  // localisation key
    float _heroTraitInfoSize = 1;
    Ref<CanvasGroup> _canvasGroup;
    TutorialDescriptionType _infoType{};
};
