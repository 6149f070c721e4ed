// Opens up the menu to new players step by step, and points out what is new. The lock hides
// everything whose lesson is still to come, and each lesson brings its part back; nothing else
// decides which pages are open.
#pragma once

#include "engine/Event.h"
#include "game/onboarding/MenuInstructions.h"
#include "game/services/MonoAwakeSingleton.h"

class AncorToUIItem;
class ScreenLockTip;

class MenuTutorialManagerFreedom : public MonoAwakeSingleton<MenuTutorialManagerFreedom> {
public:
    Event<> OnCurrentTutorialScreenComplete;  // raised when no lesson is left to show

    void CheckPlaythrouAndStartTutorials();  // unlocks the lessons that are due
    void UnlockAvailable();
    void UnlockScreen(const std::string& ID, bool activateTutorial);
    void EnableTopAndBottomIcons();
    void FinishTutorialAutomatic();  // all lessons at once

    // Completes this step; if its lesson is unlocked, the next step starts.
    void Button_ActivateNextInstruction(const std::string& ID);
    void OnTutorialInstructionClick(const std::string& ID) { Button_ActivateNextInstruction(ID); }
    void Button_FinishTutorial(const std::string& ID);  // a lesson with all its steps
    void SetScreenToFinished(const std::string& ID);
    void UnlockInstruction(const std::string& ID);

    // Called when the player does or receives something.
    void SwipeEvent(int index);  // the player has opened that page
    void DisableArrowOnPlayButtonClick();
    void ItemCheckTut();       // there is something to wear
    void BlueprintCheckTut();  // there is something to upgrade
    void UnlockPlayButton();
    void IfWorldFirstEnable(Ref<SceneObject> prevWorldNavigationButton);
    void IfWorldSecondEnable(Ref<SceneObject> prevWorldNavigationButton);
    void OpenItemInInventory_Button(Ref<SceneObject> child);  // the item's tile, or a part of it
    void DisableButtonTutOnClick(Ref<SceneObject> button);
    void DebugMessage(const std::string& txt);
    void LogStep(int) {}

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override;

private:
    int Order() const override { return -1; }  // before the pages are laid out side by side
    void CheckContent(ContentReport& report) const override;

    MenuUITutorialInstructionData* FindScreen(const std::string& ID);
    MenuUITutorialInstructionData* FindScreenOf(const std::string& step);
    void Open(MenuUITutorialInstructionData& screen, bool activateTutorial);
    void FinishAll();
    void SetUnlockTips();

    bool IsEquipmentDue(int status, int playtrought) const;
    bool IsBlueprintDue(int status, int playtrought) const;
    Routine WaitFrameForEquipmentTut(int status, int playtrought);
    Routine WaitFrameForBlueprintTut(int status, int playtrought);
    void StartEquipLesson();
    void StartUpgradeLesson(size_t screen);
    AncorToUIItem* FindItemPointer(size_t screen) const;
    void FinishEquipLesson(int) { Button_ActivateNextInstruction("EquipItemInstruction"); }
    void FinishUpgradeLesson(int) { Button_ActivateNextInstruction("UpgradeItemInstruction"); }

    MenuUITutorialInstructionData TotalLockInstruction;
    std::vector<MenuUITutorialInstructionData> instructionData;  // the lessons
    // What unlocks the pages: runs played, and the player's level for events.
    int _talentPlaythroughUnlock = 3, _equipmentPlaythroughUnlock = 1,
        _blueprintPlaytroughtUnlock = 2;
    int _eventPlayerLevelToUnlock = 4;
    bool _lockEnabled = true;                                         // false turns the lessons off
    Ref<ScreenLockTip> shopTip, equipmentTip, talentsTip, eventsTip;  // on locked pages
};
