// One short hint over the fight, below the head of the screen.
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
    // Whether players know the special attack: 1 and 2 in a run's first two fights, in which they
    // are told of it, and from 3 on for good.
    static constexpr const char* HeroTraitState = "HERO_TRAIT_TUT_INFO";
    static void BeginRun();          // tells it anew, as long as they don't
    bool HeroTraitSkillUse = false;  // they have just found it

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
    Routine HideInTime();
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
