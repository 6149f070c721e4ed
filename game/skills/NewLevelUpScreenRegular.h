// The screen on which the player chooses a skill for a level-up.
#pragma once

#include "game/skills/NewLevelUpScreen.h"

// Marks the card that the tutorial recommends.
class TutorialRecomendedSkill : public Component {
public:
    void Activate();
    void Disable();

private:
    Ref<SceneObject> _ObjectToActivate;
    int SkillIndex = 0;  // of the card it marks
};

class NewLevelUpScreenRegular : public NewLevelUpScreen {
public:
    static inline Ref<NewLevelUpScreenRegular> Instance;

    static void Open();
    void InitializeScreen() override;
    void SetCanClick() override;
    void Select(Skills skill);  // called when the player taps the skill's card
    void OnRerolSkillButtonClick();
    void WatchAdButtonOFF();  // removes the reroll button for the rest of the run

protected:
    void OnCreate() override;
    void CheckContent(ContentReport& report) const override;

private:
    void Close() override;
    void OnTimeUp() override;
    void NotifyPartner() override;
    bool IsChoiceDue() const override;
    void Take(Skills skill);
    void CloseLvlUpAndGetSkill(Skills skill);

    Ref<Label> _levelText;
    Ref<class LocalizationText> title, words;
    Ref<SceneObject> _rerolSkillButton;
    std::vector<Ref<TutorialRecomendedSkill>> TutorialRecomendedSkills;

    Skills _skillToGet = Skills::Shield;  // added when the screen closes
};
