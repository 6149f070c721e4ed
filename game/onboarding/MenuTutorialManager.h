// No scene of the game uses this: the menu's lessons from when the chapter map was the home page,
// taught one after another. The last one brings back everything that the lock has hidden.
#pragma once

#include "engine/Event.h"
#include "game/onboarding/MenuInstructions.h"
#include "game/services/MonoAwakeSingleton.h"

class ChapterPoint;
class ManualScroll;

class MenuTutorialManager : public MonoAwakeSingleton<MenuTutorialManager> {
public:
    Event<> OnCurrentTutorialScreenComplete;

    void StartAfterTutorial();
    void CheckPlaythrouAndStartTutorials();  // unlocks the lessons that are due
    void CompleteTutorialInstruction_Button(const std::string& ID);  // finishes the current step
    void UnlockNonBlockingInstruction(const std::string& ID);        // shows a hint
    void SetScreenToFinished(const std::string& ID);
    void FinishTutorialAutomatic();  // all lessons at once

    void ActivateFirstChapter();
    void OpenItemInInventory_Button();  // opens the first item
    bool HasUnspentTalentPoints() const;
    void LogStep(int stepFinished);
    void DebugMessage(const std::string& txt);

protected:
    void OnFirstFrame() override;

private:
    int Order() const override { return 10; }  // after the map has set up its chapters

    MenuUITutorialInstructionData TotalLockInstruction;
    std::vector<MenuUITutorialInstructionData> instructionData;  // the lessons
    std::vector<MenuUITutorialInstructionData> nonBlockingInstructions;
    int _talentPlaythroughUnlock = 3, _equipmentPlaythroughUnlock = 1;  // runs to play first
    bool _lockEnabled = true;  // false turns the lessons off
    int _tutorialItem = 110;   // catalogue ID of an item for players who have none
    Ref<ManualScroll> _mapScroll;
    Ref<ChapterPoint> _chapterPoint;  // of the first chapter
    size_t _tutorialCount = 0;        // steps completed in the current lesson
};
