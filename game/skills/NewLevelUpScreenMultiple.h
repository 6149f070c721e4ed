// The screen on which the player takes several skills at once. It replaces all pending level-ups.
#pragma once

#include "game/skills/NewLevelUpScreen.h"

class MultipleLevelUpSkillArea;

class NewLevelUpScreenMultiple : public NewLevelUpScreen {
public:
    static inline Ref<NewLevelUpScreenMultiple> Instance;

    static void Open();
    void InitializeScreen() override;
    void SelectSkill(MultipleLevelUpSkillArea& area);  // called when the player taps a card
    bool IsSelected(const SkillArea& area) const;

protected:
    void OnCreate() override;
    void CheckContent(ContentReport& report) const override;

private:
    void Close() override;
    void OnTimeUp() override;
    void NotifyPartner() override;
    bool HasPartner() const override;
    bool IsFull() const { return _selectedAreas.size() == _selectedSkillsPositions.size(); }
    void FillRemainingChoices();
    void AddSkills() const;
    Routine SwitchScreens();

    std::vector<Ref<SceneObject>> _selectedSkillsPositions;  // one per skill to take

    std::vector<Ref<SkillArea>> _selectedAreas;  // in the order in which they were taken
};
