// Opens the menu to new players step by step, and points at what is new. The lock hides whatever
// waits for its lesson, and each lesson gives its part back: nothing else decides which pages are
// open.
#pragma once

#include "engine/Event.h"
#include "game/onboarding/MenuInstructions.h"
#include "game/services/MonoAwakeSingleton.h"

class AncorToUIItem;
class ScreenLockTip;

class MenuTutorialManagerFreedom : public MonoAwakeSingleton<MenuTutorialManagerFreedom> {
public:
    Event<> OnCurrentTutorialScreenComplete;  // nothing is left to be shown

    void CheckPlaythrouAndStartTutorials();  // unlocks what the player has come to
    void UnlockAvailable();
    void UnlockScreen(const std::string& ID, bool activateTutorial);
    void EnableTopAndBottomIcons();
    void FinishTutorialAutomatic();  // everything at once

    // An unlocked lesson goes on behind this step of it.
    void Button_ActivateNextInstruction(const std::string& ID);
    void OnTutorialInstructionClick(const std::string& ID) { Button_ActivateNextInstruction(ID); }
    void Button_FinishTutorial(const std::string& ID);  // a lesson with all its steps
    void SetScreenToFinished(const std::string& ID);
    void UnlockInstruction(const std::string& ID);

    // What the player does, or comes across.
    void SwipeEvent(int index);  // opens that page
    void DisableArrowOnPlayButtonClick();
    void ItemCheckTut();       // has got something to wear
    void BlueprintCheckTut();  // and to improve
    void UnlockPlayButton();
    void IfWorldFirstEnable(Ref<SceneObject> prevWorldNavigationButton);
    void IfWorldSecondEnable(Ref<SceneObject> prevWorldNavigationButton);
    void OpenItemInInventory_Button(Ref<SceneObject> child);  // whose tile that is, or is around it
    void DisableButtonTutOnClick(Ref<SceneObject> button);
    void DebugMessage(const std::string& txt);
    void LogStep(int) {}

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override;

private:
    int Order() const override { return -1; }  // before the pages are laid side by side
    void CheckContent(ContentReport& report) const override;

    MenuUITutorialInstructionData* FindScreen(const std::string& ID);
    MenuUITutorialInstructionData* FindScreenOf(const std::string& step);
    void Open(MenuUITutorialInstructionData& screen, bool activateTutorial);
    void FinishAll();
    void TellWhatOpensPages();

    bool IsEquipmentDue(int status, int playtrought) const;
    bool IsBlueprintDue(int status, int playtrought) const;
    Routine WaitFrameForEquipmentTut(int status, int playtrought);
    Routine WaitFrameForBlueprintTut(int status, int playtrought);
    void TeachWearing();
    void TeachImproving(size_t screen);
    AncorToUIItem* ItemPointerOf(size_t screen) const;
    void EndWearing(int) { Button_ActivateNextInstruction("EquipItemInstruction"); }
    void EndImproving(int) { Button_ActivateNextInstruction("UpgradeItemInstruction"); }

    MenuUITutorialInstructionData TotalLockInstruction;
    std::vector<MenuUITutorialInstructionData> instructionData;  // the lessons
    // How many runs open them, and which level.
    int _talentPlaythroughUnlock = 3, _equipmentPlaythroughUnlock = 1,
        _blueprintPlaytroughtUnlock = 2;
    int _eventPlayerLevelToUnlock = 4;
    bool _lockEnabled = true;                                         // else there are no lessons
    Ref<ScreenLockTip> shopTip, equipmentTip, talentsTip, eventsTip;  // of closed pages
};
