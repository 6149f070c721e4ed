// No scene of the game uses this: the older skill-choice screen, with a button for each of three
// skills drawn from the catalogue. ./play --room Arena_OlderLevelUp shows it.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Template.h"
#include "engine/canvas/Sprites.h"
#include "engine/canvas/Touches.h"
#include "game/Enumerations.h"
#include "game/skills/SkillButtonsControll.h"

class Button;
class CanvasGroup;
class CustomScreen;
class DescriptionController;
class Label;
class Skill;
class SkillInfoPanel;

class LevelUp : public Component {
public:
    static inline Ref<LevelUp> Instance;
    // The skills on offer, in the order of the buttons. Kept for the next opening if none is
    // chosen.
    static inline std::vector<Skills> AvailableSkills;

    bool CanTap = false;             // the buttons have stopped moving
    bool SkillSelectedFlag = false;  // this player has chosen
    bool PlayerClicked = false, OtherPlayerClicked = false;
    int NumberOfClicks = 0, NumberOfMineClicks = 0;
    std::vector<int> playerClicks;  // the partners who have chosen, by actor number
    Ref<class SkillInfoPanel> SkillInfoPanel;

    void OnScreenOpen();
    void SelectSkillButton(int value);
    void SelectSkill(int value);
    void SelectSkillTimer(int value);
    void StartTimerCoroutine(bool realPlayer);  // called on both clients after the first choice
    void SetCanTapToTrue() { CanTap = true; }
    void SetSkill(int index, const Skill& skill, Skills value);
    void CloseScreenMultiplayer();
    bool IsOpen() const;

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnEnable() override;
    void OnDisable() override;
    void CheckContent(ContentReport& report) const override;

private:
    void OnSceneLoaded(const std::string& scene);
    void SetLevelText();
    void UpdateButtonText();
    void SetButtonsInteractable(bool isInteractable);
    void NotifyPartner();
    void MoveToExit();
    void HealHero();
    bool HaveAllPartnersChosen() const;
    void Close();
    void ShowSkillsAfterClose();
    Routine CountDown();

    std::vector<Ref<Button>> PlayerButtons;
    std::vector<SkillIconData> SkillButtons;
    std::vector<Ref<Label>> SkillButtonNames;
    Ref<Label> _levelUpText, ChoseTimerText;
    Ref<class SkillButtonsControll> SkillButtonsControll;
    Ref<DescriptionController> descriptions;
    bool timerStarted = false;
    int defaultTimerSkill = 1;  // chosen when the time is up
    std::vector<std::shared_ptr<Skill>> _skillsToShowAfterClose;
};

// Replaces a stage's usual level-up screen with the older one.
class OlderLevelUp : public Component {
    void OnFirstFrame() override;
    Template<CustomScreen> screen;
};

// Shows a countdown of its own, then presses the second button.
class ChoseTimerTick : public Component {
public:
    float TimeToWait = 10.5f;  // seconds

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    void ShowTime();

    float _choseTimer = 0;
    Ref<Label> _choseTimerText;  // by default, the label of its own object
};

// In a shared run, highlights the button pressed last.
class ChangeOutlineLevelUpSkillButton : public Component, public PointerDownReceiver {
public:
    void OnPointerDown(const PointerEvent&) override { Activate(); }
    void Activate();
    void Deactivate();

protected:
    void OnFirstFrame() override;

private:
    Routine WaitForButtons();

    static inline Ref<ChangeOutlineLevelUpSkillButton> _active;

    bool _isActiveOnStart = false;
    Ref<Image> _image;
    SpriteName activeSprite, disabledSprite;
    int skillIndex = 0;  // below 0: never highlighted
};
