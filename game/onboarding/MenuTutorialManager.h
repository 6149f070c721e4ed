// No scene of the game uses this: the menu's lessons as they were while the chapter map was its
// home, one after another. What the lock has hidden comes back with the last one.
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
    void CheckPlaythrouAndStartTutorials();  // unlocks what the player has come to
    void CompleteTutorialInstruction_Button(const std::string& ID);  // the present step of it
    void UnlockNonBlockingInstruction(const std::string& ID);        // a hint
    void SetScreenToFinished(const std::string& ID);
    void FinishTutorialAutomatic();  // everything at once

    void ActivateFirstChapter();
    void OpenItemInInventory_Button();  // the first one
    bool HasUnspentTalentPoints() const;
    void LogStep(int stepFinished);
    void DebugMessage(const std::string& txt);

protected:
    void OnFirstFrame() override;

private:
    int Order() const override { return 10; }  // the map knows its chapters

    MenuUITutorialInstructionData TotalLockInstruction;
    std::vector<MenuUITutorialInstructionData> instructionData;  // the lessons
    std::vector<MenuUITutorialInstructionData> nonBlockingInstructions;
    int _talentPlaythroughUnlock = 3, _equipmentPlaythroughUnlock = 1;  // runs
    bool _lockEnabled = true;                                           // else there are no lessons
    int _tutorialItem = 110;  // of the catalogue, for whoever owns nothing
    Ref<ManualScroll> _mapScroll;
    Ref<ChapterPoint> _chapterPoint;  // of the first chapter
    size_t _tutorialCount = 0;        // steps done of the present lesson
};
