#include "game/onboarding/MenuTutorialManager.h"

#include <numeric>

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/canvas/Button.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/items/ItemManager.h"
#include "game/menu/ManualScroll.h"
#include "game/menu/ScreenScroll.h"
#include "game/menu/map/ChapterPoint.h"
#include "game/services/FinishedTutorial.h"
#include "game/services/MenuTutorialEventController.h"

DESCRIBE(MenuTutorialManager, Component, TotalLockInstruction, instructionData,
         nonBlockingInstructions, _talentPlaythroughUnlock, _equipmentPlaythroughUnlock,
         _lockEnabled, _tutorialItem, _mapScroll, _chapterPoint)
DESCRIBE_MORE(MenuTutorialManager, StartAfterTutorial, CheckPlaythrouAndStartTutorials,
              CompleteTutorialInstruction_Button, UnlockNonBlockingInstruction, SetScreenToFinished,
              FinishTutorialAutomatic, ActivateFirstChapter, OpenItemInInventory_Button, LogStep,
              DebugMessage)

using Progress = MenuTutorialEventController;
using Instruction = MenuUITutorialInstructionData;
using GamesparksData::PlayerData;

static Instruction* Find(std::vector<Instruction>& instructions, const std::string& ID) {
    auto found = std::ranges::find(instructions, ID, &Instruction::ID);
    if (found != instructions.end()) return &*found;
    LogWarning("There is no lesson ", ID);
    return nullptr;
}

static bool IsFinished(const std::string& ID) {
    return Progress::GetTutorialStatus(ID) == Progress::Finished;
}

void MenuTutorialManager::OnFirstFrame() {
    if (!_lockEnabled) return OnCurrentTutorialScreenComplete.Raise();
    TotalLockInstruction.RecordImages();
    for (Instruction& screen : instructionData) screen.RecordImages();
    TotalLockInstruction.Activate(*object);
    StartAfterTutorial();
    CheckPlaythrouAndStartTutorials();
}

void MenuTutorialManager::StartAfterTutorial() {
    if (!HasFinishedTutorial() || IsFinished("AfterTutorial")) return;
    Progress::UnlockInstruction("AfterTutorial");
    _mapScroll->ScrollToInstant(*_chapterPoint->object);
}

void MenuTutorialManager::CheckPlaythrouAndStartTutorials() {
    if (!IsSignedIn()) return;
    int plays = GamesparksData::UserData::GetTotalPlaycount();
    bool canPlay = IsFinished("PlayButton");
    if (!canPlay) {
        ActivateFirstChapter();
        Progress::UnlockInstruction("PlayButton");
    }
    constexpr int thirdChapter = 4;  // number in the backend, where the first chapter is 2
    if (PlayerData.MapProgress.Chapter > thirdChapter) Progress::UnlockInstruction("Events");
    if (canPlay && plays >= _talentPlaythroughUnlock) Progress::UnlockInstruction("Talents");
    if (IsFinished("Equipment") || plays < _equipmentPlaythroughUnlock) return;
    ItemManager& items = *ItemManager::Instance;
    std::shared_ptr<Item> gift =
        items.itemsInInventory.empty() ? ItemManager::CreateItem(_tutorialItem) : nullptr;
    if (gift) items.AddItem(*gift);
    Progress::UnlockInstruction("Equipment");
}

void MenuTutorialManager::CompleteTutorialInstruction_Button(const std::string& ID) {
    Instruction* screen = Find(instructionData, ID);
    if (!screen) return;
    std::vector<Instruction>& steps = screen->tutorialInstructions;
    if (_tutorialCount < steps.size()) steps[_tutorialCount].Deactivate(*object);
    if (_tutorialCount + 1 < steps.size()) return steps[++_tutorialCount].Activate(*object);
    _tutorialCount = 0;
    SetScreenToFinished(ID);
    Preferences::Save();
    screen->RaiseOnDeactivate(*object);
    OnCurrentTutorialScreenComplete.Raise();
}

void MenuTutorialManager::UnlockNonBlockingInstruction(const std::string& ID) {
    Instruction* hint = _lockEnabled ? Find(nonBlockingInstructions, ID) : nullptr;
    if (hint) hint->Activate(*object);
}

void MenuTutorialManager::SetScreenToFinished(const std::string& ID) {
    Progress::Finish(ID);
}

void MenuTutorialManager::FinishTutorialAutomatic() {
    auto isDone = [](const Instruction& screen) { return IsFinished(screen.ID); };
    if (std::ranges::all_of(instructionData, isDone)) return;
    TotalLockInstruction.Deactivate(*object);
    for (auto* list : {&instructionData, &nonBlockingInstructions})
        for (const Instruction& each : *list) SetScreenToFinished(each.ID);
    if (ScreenScroll::Instance) ScreenScroll::Instance->SetupScreens();
}

void MenuTutorialManager::ActivateFirstChapter() {
    _chapterPoint->ActivatePoint();
}

void MenuTutorialManager::OpenItemInInventory_Button() {
    const EquipmentScreen* page = EquipmentScreen::Instance.Get();
    const UI_Item* first = page ? page->FirstTile() : nullptr;
    if (first) first->object->Get<Button>()->Click();
}

bool MenuTutorialManager::HasUnspentTalentPoints() const {
    auto& talents = PlayerData.AcquiredTalents;
    int spent = std::accumulate(talents.begin(), talents.end(), 0,
                                [](int sum, auto& talent) { return sum + talent.Level; });
    return IsSignedIn() && spent < PlayerData.Level;
}

void MenuTutorialManager::LogStep(int stepFinished) {
    constexpr int last = 4;
    if (stepFinished == last && IsSignedIn())
        GamesparksManager::Instance.LogEventRequest("DT_FINISH_TUTORIAL");
}

void MenuTutorialManager::DebugMessage(const std::string& txt) {
    LogInfo(txt);
}
