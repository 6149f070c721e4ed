// The screen on which the player chooses a skill for a level-up. With a partner both choose at the
// same time, and whoever is second has some seconds left.
#pragma once

#include "game/skills/NewLevelUpScreen.h"

class Image;
class Label;

// Points to the card that the tutorial recommends.
class TutorialRecomendedSkill : public Component {
public:
    void Activate();
    void Disable();

private:
    Ref<SceneObject> _ObjectToActivate;
    int SkillIndex = 0;  // of the card that it stands on
};

class NewLevelUpScreenRegular : public NewLevelUpScreen {
public:
    static inline Ref<NewLevelUpScreenRegular> Instance;

    void InitializeScreen() override;
    void SetCanClick() override;
    void Select(Skills skill);  // the player has tapped it
    void PartnerHasSelected();  // the other player, or the bot that stands in
    void OnRerolSkillButtonClick();
    void WatchAdButtonOFF();  // other skills have been drawn for a video

protected:
    void OnCreate() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void CloseLvlUpAndGetSkill(Skills skill);
    void Take(Skills skill);
    void TellPartner() const;
    void CloseWhenAllHaveSelected();
    void StartSelectSkillTimer();
    void StopSelectSkillTimer();
    void RunTimer();

    Ref<Label> _levelText, ChooseTimerText;
    Ref<SceneObject> _chooseTimer, _rerolSkillButton;
    Ref<Image> _chooseTimerFill;
    std::vector<Ref<TutorialRecomendedSkill>> TutorialRecomendedSkills;
    float _timerForSelectingSkill = 8;  // seconds

    Skills _skillToGet = Skills::Shield;  // waits for the partner
    float _currentSelectSkillTimer = 0;
    bool _startSelectSkillTimer = false;
    bool _partnerHasSelected = false;
    bool _hasAnswered = false;  // a partner who chose while nothing was open here
};
