#include "engine/Content.h"
#include "engine/Input.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "game/economy/rewards/ChestControllerAlternate.h"
#include "game/economy/shop/ShopScreenController.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/items/ItemManager.h"
#include "game/menu/ScreenScroll.h"
#include "game/menu/TopBarUiNew.h"
#include "game/onboarding/MenuTutorialManagerFreedom.h"
#include "game/services/InGameEvents.h"
#include "game/services/LocalizationController.h"
#include "game/services/MenuCover.h"
#include "game/services/MenuFade.h"
#include "game/services/MenuTutorialEventController.h"
#include "game/services/PopupManager.h"
#include "game/stage/SavedRun.h"
#include "tests/ParallelRunner.h"
#include "tests/game/backend/TestSession.h"
#include "tests/game/onboarding/FollowHand.h"

using Lessons = MenuTutorialEventController;

namespace {
struct Progress {
    int runs = 0, level = 1;
    std::vector<int> items = {};  // their IDs
    int armorBlueprints = 0;
    bool wearsAll = false;
};

// A player who is taken through the menu's lessons.
class Learner : public TestSession {
public:
    explicit Learner(
        const Progress& progress = {}, const std::function<void()>& before = [] {}) {
        RestartWith(progress, before);
    }

    // Restarts the game with the given progress. Finished lessons stay finished.
    void RestartWith(
        const Progress& progress, const std::function<void()>& before = [] {}) {
        Json items = Json::NewList(), blueprints = Json::NewList();
        for (int id : progress.items)
            items.Add(
                {{"ID", id}, {"LocalID", Text(id)}, {"Level", 1}, {"ItemType", id / 100 - 1}});
        if (progress.armorBlueprints > 0)
            blueprints.Add({{"ID", 904}, {"Count", progress.armorBlueprints}, {"ItemType", 3}});
        Json worn = Json::NewList(), runs = Json::NewList();
        if (progress.wearsAll)
            for (int id : progress.items) worn.Add(Text(id));
        runs.Add({{"ChapterIndex", 2}, {"PlayCount", progress.runs}});
        SavedRun::Forget();
        Restart();
        Json player = Json::Parse(*ReadFile(Content::Folder() + "/players/rich.json"));
        Json& profile = player["Profile"];
        for (const char* list : {"LevelProgress", "TakenMapRewards", "AcquiredTalents"})
            profile[list] = Json::NewList();
        profile["Loadout"] = worn;
        profile["MapProgress"] = {{"Chapter", 2}, {"Stage", 0}};
        profile["Session"] = 0;
        profile["Level"] = progress.level;
        profile["PlaythroughData"] = runs;
        profile["Inventory"] = items;
        profile["Scrolls"] = blueprints;
        REQUIRE(WriteFile(folder + "/backend/player.json", player.Write()));
        StartBackend();
        ReopenMenuLessons();
        before();
        REQUIRE(ReachMenu());
        AdvanceFrames(150);
    }
    static void Tap(const std::string& path, int frames = 60) {
        Input::PostTap(path);
        AdvanceFrames(frames);
    }
};

const char* const Tabs[] = {"Shop", "Equipment", "World", "Talents", "Events"};

// Tries to reach every open page within two taps, and to start a run. Returns what went wrong.
std::string TryEverything() {
    std::string faults;
    auto& pages = *ScreenScroll::Instance;
    for (int page : {0, 1, 3, 4, 2}) {
        if (!pages.IsOpen(page)) continue;
        int taps = 0;
        while (pages.GetCurrentlyActiveScreen() != pages.Screen(page) && taps++ < 2)
            Learner::Tap(Text("Navigation/Row/", Tabs[page]), 10);
        if (pages.GetCurrentlyActiveScreen() != pages.Screen(page))
            faults += Text(Tabs[page], " can't be reached; ");
    }
    AdvanceFrames(60);
    if (!Scenes::Find("TopBar")->FindChild("Row/Energy")->IsActive())
        faults += "nobody sees what Play costs him; ";
    bool hasPowerUps = Scenes::Find("WorldScreen")->FindChild("PlayButton")->IsActive();
    Learner::Tap(hasPowerUps ? "WorldScreen/PlayButton" : "WorldScreen/PlayAtOnce", 20);
    bool isStarting = PopupManager::Instance->PopupEnabled || MenuFade::Instance->IsDark();
    return isStarting ? faults : faults + "Play does nothing; ";
}

std::string TipOf(const char* closedPage) {
    Learner::Tap(Text("Navigation/Row/", closedPage));
    return Scenes::Find("LockBubble")->GetInChildren<Label>()->GetText();
}

std::string OpenPages() {
    std::string open;
    for (int page = 0; page < 5; ++page)
        if (ScreenScroll::Instance->IsOpen(page)) open += Text(Tabs[page], " ");
    return open;
}
}  // namespace

TEST_CASE("Every player can reach all open pages of the menu, whatever their history") {
    const Progress stages[] = {
        {},
        {.runs = 1, .items = {610}},
        {.runs = 2, .items = {610, 410}, .armorBlueprints = 5},
        {.runs = 3, .level = 3, .items = {610, 410, 110}, .armorBlueprints = 2},
        {.runs = 9, .level = 5, .items = {610, 410, 110}, .armorBlueprints = 9}};
    const char* const all = "Shop Equipment World Talents Events ";
    const char* const atLeast[] = {"World ", "Equipment World ", "Shop Equipment World ",
                                   "Shop Equipment World Talents ", all};
    const char* const withoutItems[] = {"World ", "World ", "Shop World ", "Shop World Talents ",
                                        "Shop World Talents Events "};
    ParallelRunner players;
    for (size_t stage = 0; stage < 5; ++stage) {
        auto add = [&](const char* kind, const char* open, Progress progress,
                       std::function<void()> history) {
            players.Add([=] {
                Learner learner(progress, history);
                std::string faults;
                if (OpenPages() != open) faults = Text("open is only ", OpenPages(), "; ");
                faults += TryEverything();
                return faults.empty() ? ""
                                      : Text(kind, " after ", progress.runs, " runs: ", faults);
            });
        };
        Progress progress = stages[stage], robbed = progress;
        robbed.items = {};
        auto finish = [] {
            for (const char* lesson : {"PlayButton", "TopSpinnerChalengeButtons", "Equipment",
                                       "Talents", "BlueprintTutorial", "Events"})
                Lessons::Finish(lesson);
        };
        auto leaveHalfWay = [] {
            for (const char* entry : {"PlayButton", "OpenEquipmentInstruction",
                                      "WaitforAnimOfButtons", "OpenEquipmentAgainInstruction"})
                Lessons::UnlockInstruction(entry);
            Preferences::SetInt("AnimPlayed", 1);
        };
        add("somebody new", atLeast[stage], progress, [] {});
        auto wasHere = [](const char* setting) {
            return [setting] {
                Preferences::Remove("Tutorial_Finish_Check");
                if (*setting) Preferences::SetInt(setting, 1);
            };
        };
        add("somebody from before the lessons", all, progress, wasHere("PreviousCurrentXp"));
        add("somebody from just before them", all, robbed, wasHere("AnimPlayed"));
        add("somebody on a new device", stage > 0 ? all : "World ", progress, wasHere(""));
        add("somebody half-way", atLeast[stage], progress, leaveHalfWay);
        add("somebody without his gifts", withoutItems[stage], robbed, [] {});
        add("somebody who has learned it all", all, progress, finish);
    }
    CHECK(players.Run() == "");
}

TEST_CASE("Each visit teaches one new thing, and its lesson ends once the player has done it") {
    Learner learner;
    CHECK(OpenPages() == "World ");
    CHECK(HandTarget() == "PlayAtOnce");
    learner.Tap("WorldScreen/PlayAtOnce");

    learner.RestartWith({.runs = 1, .items = {610}});
    CHECK(HandTarget() == "Equipment");
    learner.Tap("Navigation/Row/Equipment");
    std::string item = EquipmentScreen::Instance->FirstTile()->object->name;
    CHECK(HandTarget() == item);
    for (float height : {0.3f, 0.5f, 0.7f}) {  // scrolls the item out of view
        Input::PostTouch(0, {0.5f, height}, true);
        AdvanceFrames(20);
    }
    CHECK(HandTarget() == "");
    Input::PostTouch(0, {0.5f, 0.7f}, false);
    AdvanceFrames(60);
    CHECK(HandTarget() == item);
    const SceneObject& hand = *Scenes::FindFirst<PointingHand>()->object;
    CHECK(hand.FindChild("Dim")->Get<CanvasGroup>()->opacity == 0);  // faded at the first touch
    TapHand();
    learner.Tap("ItemPanel/Buttons/Equip");
    InGameEvents::EquipmentUpgraded(2);  // too early to count
    AdvanceFrames(60);
    CHECK(HandTarget() == "");
    CHECK(Lessons::GetTutorialStatus("UpgradeItemInstruction") == Lessons::Locked);

    learner.RestartWith({.runs = 2, .items = {610, 410}, .armorBlueprints = 5});
    CHECK(OpenPages() == "Shop Equipment World ");
    CHECK(Lessons::GetTutorialStatus("EnableAllTopAndBottomIcons") == Lessons::Finished);
    CHECK(HandTarget() == "Equipment");
    learner.Tap("Navigation/Row/Equipment");
    TapHand();
    learner.Tap("ItemPanel/Buttons/UpgradeFree", 120);
    CHECK(ItemManager::Instance->itemsInInventory.at(1)->itemLevel == 2);
    CHECK(Lessons::GetTutorialStatus("BlueprintTutorial") == Lessons::Finished);

    learner.RestartWith({.runs = 3, .level = 2, .items = {610, 410, 110}, .armorBlueprints = 2});
    CHECK(HandTarget() == "Talents");
    learner.Tap("Navigation/Row/Talents");
    CHECK(HandTarget() == "Upgrade");
    int coins = std::exchange(GamesparksData::PlayerData.Coins, 0);
    AdvanceFrames(30);
    CHECK(HandTarget() == "");  // without coins, it would lead to the shop
    GamesparksData::PlayerData.Coins = coins;
    AdvanceFrames(30);
    TapHand();
    AdvanceFrames(400);
    CHECK(Lessons::GetTutorialStatus("Talents") == Lessons::Finished);

    learner.RestartWith({.runs = 5, .level = 4, .items = {610, 410, 110}});
    CHECK(HandTarget() == "Events");
    learner.Tap("Navigation/Row/Events");
    CHECK(HandTarget() == "");
}

TEST_CASE(
    "If the game was killed right after the first item was equipped, that lesson isn't repeated") {
    Learner learner;
    learner.Tap("WorldScreen/PlayAtOnce");
    learner.RestartWith({.runs = 1, .items = {610}, .wearsAll = true});
    CHECK(OpenPages() == "Equipment World ");
    CHECK(HandTarget() == "");
}

TEST_CASE("Leaving while the home page's buttons are still appearing doesn't cost the daily gift") {
    Learner learner({.runs = 2, .items = {610}}, [] {
        for (const char* lesson : {"PlayButton", "TopSpinnerChalengeButtons"})
            Lessons::UnlockInstruction(lesson);
        Preferences::SetInt("AnimPlayed", 1);
    });
    CHECK(Lessons::GetTutorialStatus("EnableAllTopAndBottomIcons") == Lessons::Locked);
    learner.Tap("WorldScreen/PlayAtOnce");
    CHECK(Lessons::GetTutorialStatus("EnableAllTopAndBottomIcons") == Lessons::Finished);
}

TEST_CASE(
    "After a run, coins are counted, gifts and offers open in turn, and the hand points last") {
    Learner learner({.runs = 3, .items = {610, 410}, .armorBlueprints = 2});
    auto& player = GamesparksData::PlayerData;
    player.Session = 2;
    player.Energy = 1;
    player.HasCollectedFreeEnergy = false;
    player.DailyGiftData.RewardUnlockStatus[0] = DailyGiftRewardStatus::Unlocked;
    Preferences::Remove("SHOW_STARTER_PACK");
    GameSettings::HasPlayedGame = true;
    Scenes::Load("Arena_Start");
    AdvanceFrames(3);
    player.Coins += 300;
    Scenes::Load("MenuScene");
    AdvanceFrames(3);
    std::string seen;
    for (int frame = 0; frame < 1500; ++frame) {
        AdvanceFrame();
        CustomScreen* popup = PopupManager::Instance->CurrentlyActivePopup();
        std::string now = popup ? popup->object->name : HandTarget();
        if (TopBarUiNew::Instance->IsCounting()) now += "+";
        if (!now.empty() && !seen.ends_with(now + " ")) seen += now + " ";
        if (popup || MenuCover::IsMenuCovered) Input::PostTouch(0, {0.5f, 0.02f}, frame % 60 == 0);
    }
    CHECK(seen == "+ FreeEnergyPopup + DailyGiftScreen StarterPackPopup Talents ");
}

TEST_CASE(
    "The first item opens the equipment page at once; until then its tab says where to find one") {
    auto& items = ItemManager::Instance;
    const std::function<void()> gifts[] = {
        [&] {
            items->AddItemNoGamesparks(ItemManager::CreateItem(610), true);
            ChestControllerAlternate::OnClose();
        },
        [&] { items->AddItem(*ItemManager::CreateItem(610)); },
        [&] {  // the item is known only a frame after the menu has loaded
            MenuTutorialManagerFreedom::Instance->CheckPlaythrouAndStartTutorials();
            items->itemsInInventory.push_back(ItemManager::CreateItem(610));
        }};
    for (auto& give : gifts) {
        Learner learner({.runs = 2});
        REQUIRE(OpenPages() == "Shop World ");
        CHECK(TipOf("Equipment") == LocalizationController::GetSingleText("Equipment_Nothing"));
        CHECK(TipOf("Talents") == "Runs to play before this opens: 1");
        give();
        AdvanceFrames(30);
        CHECK(OpenPages() == "Shop Equipment World ");
        CHECK(HandTarget() == "Equipment");
    }
}

TEST_CASE("Blueprints that arrive a frame late still start their lesson") {
    Learner learner({.runs = 2, .items = {610, 410}}, [] {
        for (const char* known : {"Equipment", "OpenEquipmentInstruction", "EquipItemInstruction"})
            Lessons::Finish(known);
    });
    MenuTutorialManagerFreedom::Instance->CheckPlaythrouAndStartTutorials();
    ItemManager::Instance->AddItemNoGamesparks(ItemManager::CreateItem(904), false);
    AdvanceFrames(60);
    CHECK(HandTarget() == "Equipment");
    learner.Tap("Navigation/Row/Equipment");
    const Item& armour = *ItemManager::Instance->itemsInInventory.at(1);
    REQUIRE(HandTarget() != "");
    CHECK(Scenes::FindFirst<PointingHand>()->target ==
          EquipmentScreen::Instance->TileOf(armour)->object);
}

TEST_CASE("Running out of gems before the shop is unlocked doesn't block the menu") {
    Learner learner({.runs = 1});
    ShopScreenController::OpenDiamondOffers();
    AdvanceFrames(30);
    CHECK_FALSE(learner.log.Has("cannot start a routine"));
    CHECK(TryEverything() == "");
}
