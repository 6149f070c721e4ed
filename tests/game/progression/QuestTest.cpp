// What advances the daily quests, and what must not stop them.
#include "engine/canvas/Button.h"
#include "game/economy/gifts/NewDailyGiftScreenControl.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/equipment/FuseScreen.h"
#include "game/menu/ButtonControl.h"
#include "game/menu/ScreenScroll.h"
#include "game/platform/RewardedAds.h"
#include "game/services/PopupManager.h"
#include "tests/game/SignedInRoom.h"
#include "tests/game/progression/QuestDay.h"

static int steps = 0;
static void CountStep(QuestGoal*) {
    ++steps;
}

TEST_CASE("Each goal counts what it asks for, from account level 6 on") {
    auto chests = [] {
        for (CrateType type : {CrateType::Common, CrateType::Epic}) InGameEvents::ChestOpened(type);
    };
    auto videos = [] {
        for (const char* placement : {"coins", "wheel"}) InGameEvents::AdWatched(placement);
    };
    auto numbers = [](void (*event)(int)) {
        return [event] {
            for (int id : {3, 4, 5}) event(id);
        };
    };
    using Events = InGameEvents;
    struct Case {
        const char* kind;
        const char* filter;
        Json value;
        std::function<void()> happen;
        int steps;
    };
    const std::vector<Case> cases{
        {"OpenChestGoal", "ChestType", 1, chests, 1},
        {"OpenChestGoal", "ChestType", -1, chests, 2},
        {"WatchAdGoal", "PlacementID", "", videos, 2},
        {"WatchAdGoal", "PlacementID", "MENU_SPINNING_WHEEL", videos, 1},
        {"WatchAdGoal", "PlacementID", "energy", videos, 0},
        {"FuseEquipmentGoal", "EquipmentID", 4, numbers(Events::EquipmentFused), 1},
        {"EquipmentUpgradeGoal", "EquipmentID", 4, numbers(Events::EquipmentUpgraded), 1},
        {"TalentUpgradeGoal", "TalentID", -1, numbers(Events::TalentUpgraded), 3},
        {"PlayNormalStageGoal", "WheelID", 5, numbers(Events::RegularModeStarted), 1},
        {"PlayEventGoal", "EventID", 9, numbers(Events::EventStarted), 0},
        {"PlayChallengeGoal", "ChallengeID", 3, numbers(Events::ChallengeStarted), 1},
        {"DailyGiftGoal", "ID", 1, Events::DailyGiftCollected, 1},
        {"ShopPurchaseGoal", "ID", 1, Events::ShopPurchaseMade, 1},
        {"DailyShopGoal", "ID", 1, Events::DailyShopPurchaseMade, 1}};

    StartOver();
    GamesparksAuthenticationManager::GamesparksInitialized = true;
    AdPlacementIds::MENU_SPINNING_WHEEL = "wheel";
    InGameEvents::OnQuestGoalProgress.Add(CountStep);
    for (const Case& test : cases) {
        CAPTURE(test.kind);
        std::shared_ptr<QuestGoal> goal;
        ContentReader reader;
        ReadField(goal, Json{{"$type", test.kind}, {test.filter, test.value}}, reader);
        REQUIRE(goal);
        goal->InitializeGoal();
        for (int level : {5, 6}) {
            steps = 0;
            PlayerData.Level = level;
            test.happen();
            CHECK(steps == (level == 5 ? 0 : test.steps));
        }
    }
    InGameEvents::OnQuestGoalProgress.Remove(CountStep);
    StartOver();
}

TEST_CASE("Kill goals count enemies of their kind, and boss goals count only bosses") {
    SignedInRoom room({"Arena_Base"});
    PlayerData.Level = 6;
    KillGoal rush, any;
    BossKillGoal boss, twins;
    rush.EnemyID = 1;
    InGameEvents::OnQuestGoalProgress.Add(CountStep);
    auto count = [&](QuestGoal& goal, const char* enemy) {
        goal.InitializeGoal();
        steps = 0;
        room.Kill(room.Put(enemy));
        goal.RequiredAmount = 1;
        goal.SetAmount(1);  // stops listening
        return steps;
    };
    KillGoal other;
    other.EnemyID = 1;
    CHECK(count(rush, "Rush") == 1);
    CHECK(count(other, "Beety") == 0);
    CHECK(count(any, "Beety") == 1);
    CHECK(count(boss, "Beety") == 0);
    CHECK(count(twins, "TwoPlanes") == 1);  // one boss with two bodies
    InGameEvents::OnQuestGoalProgress.Remove(CountStep);
}

TEST_CASE("A quest is counted, completed and claimed once, and a restart keeps its state") {
    QuestDay day({{3, 3},
                  {10, 10, QuestDay::StepsNeeded(10) - 2},
                  {5, 5},
                  {4, 4, 1, DailyQuestStatus::RewardCollected}});
    auto rush = [] {
        InGameEvents::QuestGoalProgressMade(QuestDay::Find(10)->QuestGoals[0].get());
    };
    rush();
    AdvanceFrames(5);
    CHECK(day.Find(10)->QuestGoals[0]->CurrentAmount == day.StepsNeeded(10) - 1);
    CHECK(day.Sent("COMPLETE_DAILY_QUEST") == 0);
    for (int more = 0; more < 3; ++more) rush();  // in the same frame
    AdvanceFrames(6);
    CHECK(day.Order() == "10 3 5 4");
    CHECK(day.Sent("COMPLETE_DAILY_QUEST") == 1);
    CHECK(day.Find(10)->Claim());
    CHECK_FALSE(day.Find(10)->Claim());
    AdvanceFrames(3);
    for (bool isRestarted : {false, true}) {
        if (isRestarted) day.RestartAndReachMenu();
        CHECK(day.Find(10)->QuestStatus == DailyQuestStatus::RewardCollected);
        CHECK(day.Find(3)->QuestStatus == DailyQuestStatus::InProgress);
        CHECK(day.Find(3)->QuestGoals[0]->CurrentAmount == 0);
    }
}

TEST_CASE("What the player does in the menu counts for the day's quests") {
    enum { Gift = 1, Fusion = 2, CommonChest = 5, Run = 7, Deal = 26 };
    QuestDay day(
        {{Gift, Gift}, {Fusion, Fusion}, {CommonChest, CommonChest}, {Run, Run}, {Deal, Deal}});
    auto click = [](SceneObject* button) {
        button->Get<Button>()->Click();
        AdvanceFrames(30);
    };
    PlayerData.DailyGiftData.RewardCollectTime = -1;  // so that the next gift is due
    PopupManager::Instance->ShowPopup("DailyGiftScreen");
    AdvanceFrames(90);
    Scenes::FindFirst<NewDailyGiftScreenControl>()->OnDailyGiftClickAutomatically();
    AdvanceFrames(60);
    PopupManager::Instance->ShowPopup("DailyShopPopup");
    AdvanceFrames(40);
    // One of this day's deals is a common chest.
    for (const char* deal : {"Deals/0/Buy", "Deals/1/Buy", "Deals/2/Buy", "Deals/3/Buy"})
        click(Scenes::Find("DailyShopPopup")->FindChild(deal));
    PopupManager::Instance->HideAllPopups();
    ScreenScroll::Instance->SwipeOnButtonClickInstant(1);
    EquipmentScreen::Instance->ShowFuseScreen(true);
    constexpr int cap = 110;
    for (int chosen = 0; chosen < 3; ++chosen) {
        auto tiles =
            FuseScreen::Instance->object->FindChild("Bag")->GetAllInChildren<FuseItemSlot>();
        click((*std::ranges::find(tiles, cap, [](FuseItemSlot* tile) {
                  return tile->item->ID;
              }))->object);
    }
    click(FuseScreen::Instance->object->FindChild("Machine/Fuse"));
    Scenes::FindFirst<ButtonControl>()->OnPlayButtonClick();
    AdvanceFrames(60);
    for (int quest : {Gift, Fusion, CommonChest, Run, Deal}) {
        CAPTURE(quest);
        CHECK(day.Find(quest)->QuestGoals[0]->CurrentAmount >= 1);
    }
}

TEST_CASE("Progress made without a connection is counted once it is back") {
    int last = QuestDay::StepsNeeded(7);
    QuestDay day({{7, 7, last - 2}});
    for (int run = 0; run < 2; ++run) {
        InternetConnectionCheck::HasInternet = false;
        InGameEvents::RegularModeStarted(2);
        AdvanceFrames(3);
        CHECK(day.Find(7)->QuestGoals[0]->CurrentAmount == last - 2);
    }
    InternetConnectionCheck::HasInternet = true;
    AdvanceFrames(6);
    CHECK(day.Find(7)->QuestStatus == DailyQuestStatus::QuestDone);
}

TEST_CASE("Quest progress is sent only once the fight is over or paused") {
    SignedInRoom room({"Arena_Base"});
    EnemyBehavior* last = room.Put("Beety");
    room.Stage().EnemyDictionary[last->object] = last;
    auto sent = [&] {
        std::vector<Json> steps;
        for (auto& exchange : room.backend->exchanges)
            if (exchange.event == "UPDATE_DAILY_QUEST_PROGRESS")
                steps.push_back(exchange.attribute["DATA"]);
        return steps;
    };
    for (int kill = 0; kill < 3; ++kill) DailyQuestManager::Instance().CountStep(10, 11);
    AdvanceFrames(10);
    CHECK(sent().empty());
    room.Stage().GamePause = GamePause::YES;  // many players quit from here
    AdvanceFrames(3);
    REQUIRE(sent().size() == 1);
    CHECK(sent()[0] == Json{{"QUEST_ID", 10}, {"GOAL_ID", 11}, {"AMOUNT", 3}});
    room.Stage().GamePause = GamePause::NO;
    DailyQuestManager::Instance().CountStep(10, 11);
    AdvanceFrames(10);
    CHECK(sent().size() == 1);
    room.Kill(last);
    AdvanceFrames(3);
    CHECK(sent().size() == 2);
}

// Some steps can't be repeated the same day, such as collecting the daily gift.
TEST_CASE(
    "A quest whose last step was counted before the game ended is completed at the next start") {
    QuestDay day({{1, 1, 1}, {3, 3}});
    CHECK(day.Order() == "1 3");
    CHECK(day.Find(1)->QuestStatus == DailyQuestStatus::QuestDone);
}

TEST_CASE("A refused claim can be made again") {
    QuestDay day({{3, 3, 1, DailyQuestStatus::QuestDone}});
    day.backend->answers["DAILY_QUEST_REWARD_COLLECTED"] = {
        .HasErrors = true, .Errors = {{"ERROR", "NO"}}, .ScriptData = {}};
    day.Find(3)->Claim();
    CHECK(day.Find(3)->QuestStatus == DailyQuestStatus::RewardCollected);
    AdvanceFrames(3);
    CHECK(day.Find(3)->QuestStatus == DailyQuestStatus::QuestDone);
    day.backend->answers.clear();
    day.Find(3)->Claim();
    AdvanceFrames(3);
    CHECK(day.Find(3)->QuestStatus == DailyQuestStatus::RewardCollected);
}

TEST_CASE("The next day brings new quests, and yesterday's stop counting") {
    QuestDay day({{7, 7}});
    day.now += TestSession::Day;
    GamesparksData::ServerTime = day.now;
    DailyQuestManager::Instance().Initialize();
    DailyQuestManager::Instance().Initialize();  // requested twice, rolled once
    AdvanceFrames(3);
    CHECK(day.Sent("RESET_DAILY_QUESTS") == 1);
    CHECK(DailyQuestManager::Instance().GetSortedQuests().size() == 6);
    int expectedUpdates = day.Find(7) ? 1 : 0;
    InGameEvents::RegularModeStarted(2);
    AdvanceFrames(3);
    CHECK(day.Sent("UPDATE_DAILY_QUEST_PROGRESS") == expectedUpdates);
}

TEST_CASE("Quests start at account level 6") {
    for (int level : {5, 6}) {
        QuestDay day({}, level);
        PlayerData.DailyQuestProgress.DailyQuestsStartedTime = -1;
        DailyQuestManager::Instance().Initialize();
        CHECK(day.Sent("GENERATE_DAILY_QUESTS") == (level == 6));
    }
}

TEST_CASE("A quest missing from the catalogue is left out") {
    QuestDay day({{3, 3}, {99, 99}, {5, 5}});
    CHECK(day.Order() == "3 5");
    CHECK(day.log.Has("has no Quest 99"));
    GamesparksData::DailyQuestGoalsGS.erase(5);
    DailyQuestManager::Instance().Initialize();
    CHECK(day.Order() == "3");
}
