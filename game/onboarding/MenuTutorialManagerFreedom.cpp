#include "game/onboarding/MenuTutorialManagerFreedom.h"

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/canvas/Button.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/equipment/ItemTiles.h"
#include "game/items/ItemManager.h"
#include "game/menu/ScreenLockTip.h"
#include "game/menu/ScreenScroll.h"
#include "game/menu/WorldScreenController.h"
#include "game/onboarding/MenuPointer.h"
#include "game/services/InGameEvents.h"
#include "game/services/MenuTutorialEventController.h"

DESCRIBE(MenuTutorialManagerFreedom, Component, TotalLockInstruction, instructionData,
         _talentPlaythroughUnlock, _equipmentPlaythroughUnlock, _blueprintPlaytroughtUnlock,
         _eventPlayerLevelToUnlock, _lockEnabled, shopTip, equipmentTip, talentsTip, eventsTip)
DESCRIBE_MORE(MenuTutorialManagerFreedom, CheckPlaythrouAndStartTutorials, UnlockAvailable,
              UnlockScreen, EnableTopAndBottomIcons, FinishTutorialAutomatic,
              Button_ActivateNextInstruction, OnTutorialInstructionClick, Button_FinishTutorial,
              SetScreenToFinished, UnlockInstruction, SwipeEvent)
DESCRIBE_MORE(MenuTutorialManagerFreedom, DisableArrowOnPlayButtonClick, ItemCheckTut,
              BlueprintCheckTut, UnlockPlayButton, IfWorldFirstEnable, IfWorldSecondEnable,
              OpenItemInInventory_Button, DisableButtonTutOnClick, DebugMessage, LogStep)

using Progress = MenuTutorialEventController;
using Instruction = MenuUITutorialInstructionData;
using GamesparksData::UserData;

// Indices of the lessons whose second step points at an item.
static constexpr size_t EquipmentScreenIndex = 2, BlueprintScreenIndex = 4, LaterBlueprintIndex = 5;
static constexpr size_t IconCount = 5;  // icons at the end of the lock's list

static int StatusOf(const std::string& id) {
    return Progress::GetTutorialStatus(id);
}
static bool IsLocked(const Instruction& entry) {
    return StatusOf(entry.ID) == Progress::Locked;
}

static void UpdatePageLayout() {
    if (ScreenScroll::Instance) ScreenScroll::Instance->SetupScreens();
}

void MenuTutorialManagerFreedom::CheckContent(ContentReport& report) const {
    auto reactivates = [](const Ref<SceneObject>& hidden) {
        return [&hidden](const Instruction& screen) {
            return std::ranges::find(screen.objectsToActivate, hidden) !=
                   screen.objectsToActivate.end();
        };
    };
    for (auto& hidden : TotalLockInstruction.objectsToDeactivate)
        report.Check(std::ranges::any_of(instructionData, reactivates(hidden)),
                     Text("no lesson reactivates \"", hidden->name, '"'));
    for (size_t screen : {EquipmentScreenIndex, BlueprintScreenIndex, LaterBlueprintIndex})
        report.Check(FindItemPointer(screen),
                     Text("lesson ", screen, " has no AncorToUIItem in its second step"));
}

void MenuTutorialManagerFreedom::OnEnable() {
    InGameEvents::OnItemEquipped.Add(this, &MenuTutorialManagerFreedom::FinishEquipLesson);
    InGameEvents::OnEquipmentUpgraded.Add(this, &MenuTutorialManagerFreedom::FinishUpgradeLesson);
}
void MenuTutorialManagerFreedom::OnDisable() {
    InGameEvents::OnItemEquipped.Remove(this, &MenuTutorialManagerFreedom::FinishEquipLesson);
    InGameEvents::OnEquipmentUpgraded.Remove(this,
                                             &MenuTutorialManagerFreedom::FinishUpgradeLesson);
}

// Before there were any lessons, each visit to the menu left one of these settings.
static bool HasUsedMenuBefore() {
    bool hasBeenHere = Preferences::Has("AnimPlayed") || Preferences::Has("PreviousCurrentXp");
    return hasBeenHere && StatusOf("PlayButton") == Progress::Locked;
}

void MenuTutorialManagerFreedom::OnFirstFrame() {
    if (!_lockEnabled) return OnCurrentTutorialScreenComplete.Raise();
    if (HasUsedMenuBefore()) FinishAll();
    TotalLockInstruction.RecordImages();
    for (Instruction& screen : instructionData) screen.RecordImages();
    TotalLockInstruction.Activate(*object);
    SetUnlockTips();
    CheckPlaythrouAndStartTutorials();
    UnlockAvailable();
}

void MenuTutorialManagerFreedom::SetUnlockTips() {
    int plays = IsSignedIn() ? UserData::GetTotalPlaycount() : 0;
    for (auto& [tip, runs] : {std::pair(shopTip, _blueprintPlaytroughtUnlock),
                              std::pair(equipmentTip, _equipmentPlaythroughUnlock),
                              std::pair(talentsTip, _talentPlaythroughUnlock)})
        tip->SetRuns(std::max(runs - plays, 1));
    if (plays >= _equipmentPlaythroughUnlock) equipmentTip->SetTip("Equipment_Nothing");
    eventsTip->SetLevel(_eventPlayerLevelToUnlock);
}

// ---- Unlocking ----

void MenuTutorialManagerFreedom::CheckPlaythrouAndStartTutorials() {
    if (!IsSignedIn()) return;
    int plays = UserData::GetTotalPlaycount();
    UnlockInstruction("PlayButton");
    if (GameSettings::ActivateTopBarSpinnerChalengeButton || plays >= _blueprintPlaytroughtUnlock)
        EnableTopAndBottomIcons();
    if (plays >= 2 && StatusOf("OpenEquipmentInstruction") > Progress::Locked)
        UnlockInstruction("TopSpinnerChalengeButtons");
    int equipment = StatusOf("Equipment"), blueprints = StatusOf("BlueprintTutorial");
    IsEquipmentDue(equipment, plays)
        ? StartEquipLesson()
        : void(StartRoutine(WaitFrameForEquipmentTut(equipment, plays)));
    IsBlueprintDue(blueprints, plays)
        ? StartUpgradeLesson(BlueprintScreenIndex)
        : void(StartRoutine(WaitFrameForBlueprintTut(blueprints, plays)));
    if (plays >= _talentPlaythroughUnlock) UnlockInstruction("Talents");
    if (GamesparksData::PlayerData.Level >= _eventPlayerLevelToUnlock) UnlockInstruction("Events");
    if (StatusOf("ClickLevelUpInstruction") > Progress::Locked)
        UnlockInstruction("WorldChangeNavigation");
    if (StatusOf("EquipItemInstruction") > Progress::Locked) UnlockInstruction("GoToWorldAgain");
}

bool MenuTutorialManagerFreedom::IsEquipmentDue(int status, int playtrought) const {
    return status <= Progress::Unlocked && playtrought >= _equipmentPlaythroughUnlock &&
           !ItemManager::Instance->itemsInInventory.empty();
}
bool MenuTutorialManagerFreedom::IsBlueprintDue(int status, int playtrought) const {
    const ItemManager& items = *ItemManager::Instance;
    return status <= Progress::Unlocked && playtrought >= _blueprintPlaytroughtUnlock &&
           !items.scrollItems.empty() && items.itemsInInventory.size() >= 2;
}

// The player's items may not be known until the next frame.
Routine MenuTutorialManagerFreedom::WaitFrameForEquipmentTut(int status, int playtrought) {
    co_await NextFrame();
    if (!IsEquipmentDue(status, playtrought)) co_return;
    StartEquipLesson();
    UnlockAvailable();
}
Routine MenuTutorialManagerFreedom::WaitFrameForBlueprintTut(int status, int playtrought) {
    co_await NextFrame();
    if (IsBlueprintDue(status, playtrought)) StartUpgradeLesson(LaterBlueprintIndex);
}

AncorToUIItem* MenuTutorialManagerFreedom::FindItemPointer(size_t screen) const {
    if (screen >= instructionData.size()) return nullptr;
    const auto& steps = instructionData[screen].tutorialInstructions;
    if (steps.size() < 2 || steps[1].objectsToActivate.empty()) return nullptr;
    const Ref<SceneObject>& pointer = steps[1].objectsToActivate[0];
    return pointer ? pointer->Get<AncorToUIItem>() : nullptr;
}

// Players who already wear something need no lesson, even if the game ended before that was saved.
void MenuTutorialManagerFreedom::StartEquipLesson() {
    const ItemManager& items = *ItemManager::Instance;
    if (!items.equippedItems.empty()) return Button_FinishTutorial("Equipment");
    if (AncorToUIItem* pointer = FindItemPointer(EquipmentScreenIndex))
        pointer->item = items.itemsInInventory.front();
    UnlockInstruction("Equipment");
}

// Points at the first item that has blueprints. By now, the player knows the way to the page.
void MenuTutorialManagerFreedom::StartUpgradeLesson(size_t screen) {
    const ItemManager& items = *ItemManager::Instance;
    auto improvable = std::ranges::find_if(items.itemsInInventory, [&](auto& item) {
        return items.ScrollCount(item->itemEquipmentType) > 0;
    });
    AncorToUIItem* pointer = FindItemPointer(screen);
    if (pointer && improvable != items.itemsInInventory.end()) pointer->item = *improvable;
    UnlockInstruction("OpenEquipmentInstruction");
    UnlockInstruction("BlueprintTutorial");
    UnlockAvailable();
    Button_ActivateNextInstruction("OpenEquipmentInstruction");
}

// The icons are the last entries in the lock's list.
void MenuTutorialManagerFreedom::EnableTopAndBottomIcons() {
    bool isDue = StatusOf("TopSpinnerChalengeButtons") == Progress::Locked && IsSignedIn() &&
                 UserData::GetTotalPlaycount() >= _equipmentPlaythroughUnlock;
    if (!isDue) return;
    auto& locked = TotalLockInstruction.objectsToDeactivate;
    for (size_t i = 0; i < std::min(IconCount, locked.size()); ++i)
        if (auto& icon = locked[locked.size() - 1 - i]) icon->SetActive(true);
    UnlockInstruction("TopSpinnerChalengeButtons");
    UnlockAvailable();
}

// ---- Lessons and their steps ----

Instruction* MenuTutorialManagerFreedom::FindScreen(const std::string& ID) {
    auto found = std::ranges::find(instructionData, ID, &Instruction::ID);
    return found == instructionData.end() ? nullptr : &*found;
}

Instruction* MenuTutorialManagerFreedom::FindScreenOf(const std::string& step) {
    auto found = std::ranges::find_if(instructionData, [&step](const Instruction& screen) {
        return std::ranges::count(screen.tutorialInstructions, step, &Instruction::ID) > 0;
    });
    return found == instructionData.end() ? nullptr : &*found;
}

void MenuTutorialManagerFreedom::UnlockInstruction(const std::string& ID) {
    Progress::UnlockInstruction(ID);
}

void MenuTutorialManagerFreedom::UnlockAvailable() {
    for (int status : {Progress::Finished, Progress::Unlocked})
        for (Instruction& screen : instructionData)
            if (_lockEnabled && StatusOf(screen.ID) == status)
                Open(screen, status == Progress::Unlocked);
    UpdatePageLayout();
    auto isOpen = [](const Instruction& screen) {
        return StatusOf(screen.ID) == Progress::Unlocked;
    };
    if (std::ranges::none_of(instructionData, isOpen)) OnCurrentTutorialScreenComplete.Raise();
}

void MenuTutorialManagerFreedom::UnlockScreen(const std::string& ID, bool activateTutorial) {
    Instruction* screen = _lockEnabled ? FindScreen(ID) : nullptr;
    if (!screen) return;
    Open(*screen, activateTutorial);
    UpdatePageLayout();
}

void MenuTutorialManagerFreedom::Open(Instruction& screen, bool activateTutorial) {
    screen.Activate(*object);
    auto& steps = screen.tutorialInstructions;
    auto next = std::ranges::find_if(steps, IsLocked);
    if (activateTutorial && next != steps.end()) next->Activate(*object);
}

// Steps done before their lesson is unlocked don't count.
void MenuTutorialManagerFreedom::Button_ActivateNextInstruction(const std::string& ID) {
    Instruction* screen = FindScreenOf(ID);
    if (!screen || IsLocked(*screen) || StatusOf(ID) == Progress::Finished) return;
    SetScreenToFinished(ID);
    for (Instruction& step : screen->tutorialInstructions) {
        if (IsLocked(step)) return step.Activate(*object);
        step.Deactivate(*object);
    }
    SetScreenToFinished(screen->ID);
}

void MenuTutorialManagerFreedom::SetScreenToFinished(const std::string& ID) {
    Progress::Finish(ID);
    if (const Instruction* screen = FindScreen(ID)) screen->RaiseOnDeactivate(*object);
}

void MenuTutorialManagerFreedom::Button_FinishTutorial(const std::string& ID) {
    SetScreenToFinished(ID);
    Instruction* screen = FindScreen(ID);
    if (!screen) return;
    for (Instruction& step : screen->tutorialInstructions) {
        step.Deactivate(*object);
        SetScreenToFinished(step.ID);
    }
}

void MenuTutorialManagerFreedom::FinishTutorialAutomatic() {
    auto isFinished = [](const Instruction& screen) {
        return StatusOf(screen.ID) == Progress::Finished;
    };
    if (!std::ranges::all_of(instructionData, isFinished)) {
        TotalLockInstruction.Deactivate(*object);
        FinishAll();
        UpdatePageLayout();
    }
    Preferences::SetInt("FINISH_TUTORIAL_ALL", 1);
    if (auto& home = WorldScreenController::Instance) home->UnlockAll();
}

void MenuTutorialManagerFreedom::FinishAll() {
    for (const Instruction& screen : instructionData) Button_FinishTutorial(screen.ID);
}

// ---- Player actions ----

void MenuTutorialManagerFreedom::SwipeEvent(int index) {
    constexpr int equipmentPage = 1, talentsPage = 3, eventsPage = 4;
    if (index == equipmentPage) {
        Button_ActivateNextInstruction("OpenEquipmentInstruction");
        if (StatusOf("OpenEquipmentAgainInstruction") == Progress::Unlocked)  // it is showing
            Button_ActivateNextInstruction("OpenEquipmentAgainInstruction");
    }
    if (index == talentsPage) Button_ActivateNextInstruction("SwichToTalentScreenInstruction");
    if (index == eventsPage) Button_ActivateNextInstruction("OpenEventScreenInstruction");
}

// Pressing Play also completes the step that waits for the home page's buttons to animate in.
void MenuTutorialManagerFreedom::DisableArrowOnPlayButtonClick() {
    Button_ActivateNextInstruction("TapPlay");
    Button_ActivateNextInstruction("WaitforAnimOfButtons");
    if (IsSignedIn() && UserData::GetTotalPlaycount() > 0) UnlockInstruction("PlayButtonAgain");
}

void MenuTutorialManagerFreedom::ItemCheckTut() {
    if (ItemManager::Instance->itemsInInventory.empty()) return;
    StartEquipLesson();
    UnlockAvailable();
}

void MenuTutorialManagerFreedom::BlueprintCheckTut() {
    StartUpgradeLesson(LaterBlueprintIndex);
}

void MenuTutorialManagerFreedom::UnlockPlayButton() {
    UnlockInstruction("PlayButton");
    UnlockAvailable();
}

static void UnlockInPlaceOf(SceneObject* button, const std::string& ID) {
    if (!button || !button->IsActive()) return;
    Progress::UnlockInstruction(ID);
    button->SetActive(false);
}
void MenuTutorialManagerFreedom::IfWorldFirstEnable(Ref<SceneObject> prevWorldNavigationButton) {
    UnlockInPlaceOf(prevWorldNavigationButton.Get(), "WorldChangeNavigation");
}
void MenuTutorialManagerFreedom::IfWorldSecondEnable(Ref<SceneObject> prevWorldNavigationButton) {
    UnlockInPlaceOf(prevWorldNavigationButton.Get(), "GoToWorldAgain");
}

void MenuTutorialManagerFreedom::OpenItemInInventory_Button(Ref<SceneObject> child) {
    UI_Item* tile = child ? child->GetInParents<UI_Item>() : nullptr;
    if (tile) tile->object->Get<Button>()->Click();
}

void MenuTutorialManagerFreedom::DisableButtonTutOnClick(Ref<SceneObject> button) {
    if (button) button->SetActive(false);
}

void MenuTutorialManagerFreedom::DebugMessage(const std::string& txt) {
    LogInfo(txt);
}
