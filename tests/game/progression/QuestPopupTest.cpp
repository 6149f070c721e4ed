// The popup of the daily quests, as players use it.
#include "engine/Input.h"
#include "engine/Screen.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "game/economy/rewards/CoinAndDiamondScreen.h"
#include "game/menu/ScreenScroll.h"
#include "game/progression/quests/DailyQuestPopupControl.h"
#include "game/progression/quests/DailyQuestUI.h"
#include "game/progression/quests/QuestCatalogue.h"
#include "game/services/PopupManager.h"
#include "tests/game/progression/QuestDay.h"

namespace {
class OpenQuests : public QuestDay {
public:
    using QuestDay::QuestDay;

    static void Open() {
        PopupManager::Instance->ShowPopup("DailyQuestsPopup");
        AdvanceFrames(40);
    }
    static std::vector<DailyQuestUI*> Rows() {
        return DailyQuestPopupControl::Instance->object->GetAllInChildren<DailyQuestUI>();
    }
    static std::string Shown() {  // "10 Claim, 3 Go, 1 Done"
        std::string shown;
        for (DailyQuestUI* row : Rows())
            for (const char* part : {"Go", "Claim", "Done"})
                if (row->object->FindChild(part)->IsActive())
                    shown += Text(shown.empty() ? "" : ", ", row->Quest->ID, " ", part);
        return shown;
    }
    static void Touch(const SceneObject& button, int times) {  // doesn't follow a moving button
        const Rect& rect = *Rect::Of(button);
        Vector2 point = rect.ToScreen(rect.Center()), size = Screen::Size();
        Vector2 position{point.x / size.x, point.y / size.y};
        for (; times > 0; --times) {
            for (bool isDown : {true, false}) {
                Input::PostTouch(0, position, isDown);
                AdvanceFrames(2);
            }
        }
    }
    static std::vector<int> Owned() {
        int blueprints = 0;
        for (auto& stack : PlayerData.Scrolls) blueprints += stack.Count;
        return {PlayerData.Coins,     PlayerData.Diamonds, PlayerData.Energy,
                PlayerData.CurrentXP, blueprints,          PlayerData.CrateKeys[0].Amount};
    }
    static std::vector<int> GainSince(std::vector<int> before) {
        std::ranges::transform(Owned(), before, before.begin(), std::minus());
        return before;
    }
    static std::string Popup() {
        CustomScreen* popup = PopupManager::Instance->CurrentlyActivePopup();
        return popup ? popup->object->name : "";
    }
};
}  // namespace

TEST_CASE("A claimed quest moves to the bottom, and a hasty tap doesn't press what replaces it") {
    OpenQuests day({{3, 3},
                    {7, 7, QuestDay::StepsNeeded(7) - 1},
                    {10, 10, 10, DailyQuestStatus::QuestDone},
                    {11, 11, 10, DailyQuestStatus::RewardCollected}});
    day.Open();
    CHECK(day.Shown() == "10 Claim, 3 Go, 7 Go, 11 Done");
    day.Touch(*day.Rows()[0]->object->FindChild("Claim"), 3);
    AdvanceFrames(30);
    CHECK(day.Popup() == "DailyQuestsPopup");
    CHECK(day.Shown() == "3 Go, 7 Go, 11 Done, 10 Done");
    CHECK(day.Sent("DAILY_QUEST_REWARD_COLLECTED") == 1);
    InGameEvents::RegularModeStarted(2);
    AdvanceFrames(5);
    CHECK(day.Shown() == "7 Claim, 3 Go, 11 Done, 10 Done");
}

TEST_CASE("The popup shows how long the quests really last, in every time zone") {
    OpenQuests day({{3, 3}});
    for (int offset : {-8, 0, 8}) {  // at noon in UTC
        GamesparksData::PlayerData.UtcOffset = offset;
        day.Open();
        AdvanceFrames(70);
        const Label& timer =
            *DailyQuestPopupControl::Instance->object->FindChild("Timer/Text")->Get<Label>();
        CHECK(timer.GetText() == "Time left: 11H 59M");
    }
}

TEST_CASE("A menu left open past midnight shows new quests") {
    OpenQuests day({{3, 3, 1, DailyQuestStatus::RewardCollected}});
    day.Open();
    day.now += 12 * TestSession::Hour;
    GamesparksData::ServerTime = day.now - 1000;
    AdvanceFrames(60 * 4);
    CHECK(day.Rows().size() == 6);
    CHECK(day.Sent("RESET_DAILY_QUESTS") == 1);
}

static void TapChest(const char* chest) {
    Input::PostTap(Text("DailyQuestsPopup/XP/Bar/", chest));
}
static const std::vector<QuestDay::Start> nearSecondChest{
    {3, 3, 1, DailyQuestStatus::RewardCollected},
    {4, 4, 1, DailyQuestStatus::RewardCollected},
    {5, 5, 1, DailyQuestStatus::QuestDone}};

TEST_CASE(
    "A chest opens once enough quests are claimed, and pays once however often it is tapped") {
    OpenQuests day(nearSecondChest);
    day.Open();
    int gems = PlayerData.Diamonds;
    TapChest("Second");
    AdvanceFrames(5);
    CHECK(day.Sent("COLLECT_QUEST_PROGRESS_BAR_CHEST") == 0);
    day.Touch(*day.Rows()[0]->object->FindChild("Claim"), 1);
    AdvanceFrames(30);
    CHECK(day.Sent("DAILY_PROGRESS_BAR_CHEST_READY_TO_COLLECT") == 2);
    for (const char* chest : {"Second", "Second", "Third"}) TapChest(chest);
    AdvanceFrames(10);
    for (bool isRestarted : {false, true}) {
        if (isRestarted) day.RestartAndReachMenu();
        CHECK(PlayerData.Diamonds == gems + 5);
        CHECK(PlayerData.DailyQuestProgress.ProgressBarStatus[1].Status == RewardStatus::Collected);
        CHECK(PlayerData.DailyQuestProgress.ProgressBarStatus[2].Status == RewardStatus::Inactive);
    }
}

static std::vector<QuestDay::Start> AllClaimed() {
    std::vector<QuestDay::Start> quests;
    for (int quest : {1, 2, 3, 4, 5, 7})
        quests.push_back({quest, quest, 1, DailyQuestStatus::RewardCollected});
    return quests;
}

TEST_CASE("A chest still pays if the player left the menu before the answer") {
    OpenQuests day(AllClaimed());
    day.Open();
    std::vector<int> before = day.Owned();
    day.backend->isSlow = true;
    TapChest("First");
    AdvanceFrames(3);
    Scenes::Load("MenuScene");
    AdvanceFrames(40);
    day.backend->isSlow = false;
    day.backend->ReleaseReplies();
    AdvanceFrames(10);
    CHECK(day.GainSince(before)[0] == 200);
}

TEST_CASE("A chest pays in full and only once, wherever the game is killed on the way") {
    struct Case {
        const char* chest;
        std::vector<int> gain;
    };
    for (auto& [chest, gain] :
         {Case{"First", {200, 0, 0, 0, 0, 0}}, Case{"Third", {0, 0, 0, 40, 5, 0}}})
        for (int frames = 0; frames < 8; ++frames) {
            CAPTURE(gain[0]);
            CAPTURE(frames);
            OpenQuests day(AllClaimed());
            day.Open();
            std::vector<int> before = day.Owned();
            TapChest(chest);
            AdvanceFrames(frames);
            day.RestartAndReachMenu();
            day.Open();
            TapChest(chest);
            AdvanceFrames(20);
            CHECK(day.GainSince(before) == gain);
        }
}

TEST_CASE("Each reward arrives complete") {
    OpenQuests day(std::vector<QuestDay::Start>{});
    struct Case {
        int reward;
        std::vector<int> gain;
        const char* firstCard;
    };
    for (auto& [reward, gain, firstCard] :
         {Case{1, {200, 0, 0, 0, 0, 0}, "X200"}, Case{2, {0, 5, 0, 0, 0, 1}, "x1"},
          Case{3, {0, 0, 0, 40, 5, 0}, "x40"}, Case{12, {0, 5, 0, 0, 0, 0}, "X5"},
          Case{13, {0, 0, 5, 0, 0, 0}, "X5"}}) {
        CAPTURE(reward);
        std::vector<int> before = day.Owned();
        CopyOf(GamesparksData::DailyQuestRewardsGS, reward)->GiveReward();
        AdvanceFrames(10);
        CHECK(day.GainSince(before) == gain);
        SceneObject* screen = CoinAndDiamondScreen::Instance->object->FindChild("Screen");
        CHECK(screen->IsActive());
        CHECK(screen->FindChild("Reward/Amount")->Get<Label>()->GetText() == firstCard);
        Scenes::Load("MenuScene");
        AdvanceFrames(5);
    }
}

// If the place for a quest doesn't exist yet, the player stays where they are.
TEST_CASE("Each quest leads to the place where it is done, if that is unlocked") {
    enum { Shop, Equipment, Home, Talents, Events };
    struct Case {
        int quest, plays, page;
        const char* popup;
    };
    OpenQuests day(std::vector<QuestDay::Start>{});
    for (auto [quest, plays, page, popup] : {Case{10, 0, Home, ""},
                                             {7, 0, Home, ""},
                                             {2, 0, Equipment, ""},
                                             {5, 0, Shop, ""},
                                             {4, 0, Talents, ""},
                                             {24, 0, Equipment, ""},
                                             {1, 6, Equipment, ""},
                                             {1, 7, Equipment, "DailyGiftScreen"},
                                             {9, 14, Equipment, ""},
                                             {9, 15, Equipment, "ChallengesPopup"},
                                             {26, 0, Equipment, "DailyShopPopup"},
                                             {27, 11, Equipment, "DailyQuestsPopup"},
                                             {27, 12, Equipment, "MenuSpinningWheel"},
                                             {8, 20, Equipment, ""},
                                             {8, 21, Events, ""}}) {
        CAPTURE(quest);
        CAPTURE(plays);
        ScreenScroll& pages = *ScreenScroll::Instance;
        pages.SwipeOnButtonClickInstant(Equipment);
        day.Open();
        PlayerData.PlaythroughData = {{.ChapterIndex = 2, .PlayCount = plays}};
        CopyOf(GamesparksData::DailyQuestsGS, quest)->GoToButtonClick();
        AdvanceFrames(60);
        CHECK(day.Popup() == (PopupManager::Instance->Has(popup) ? popup : ""));
        CHECK(pages.GetCurrentlyActiveScreen() ==
              pages.Screen(pages.IsOpen(page) ? page : Equipment));
    }
}
