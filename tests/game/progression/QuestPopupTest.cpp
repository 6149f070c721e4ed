// The popup of the day's quests, as players use it.
#include "engine/Input.h"
#include "engine/Screen.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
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
    static void Touch(const SceneObject& button, int times) {  // its place, whatever comes there
        const Rect& rect = *Rect::Of(button);
        Vector2 point = rect.ToScreen(rect.Center()), size = Screen::Size();
        Vector2 place{point.x / size.x, point.y / size.y};
        for (; times > 0; --times) {
            for (bool isDown : {true, false}) {
                Input::PostTouch(0, place, isDown);
                AdvanceFrames(2);
            }
        }
    }
    static std::string Popup() {
        CustomScreen* popup = PopupManager::Instance->CurrentlyActivePopup();
        return popup ? popup->object->name : "";
    }
};
}  // namespace

TEST_CASE(
    "A claimed quest sinks to the bottom, and a hasty tap presses nothing that takes its place") {
    OpenQuests day({{3, 3},
                    {7, 7, 1},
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

TEST_CASE("Whoever leaves the menu open over midnight finds new quests") {
    OpenQuests day({{3, 3, 1, DailyQuestStatus::RewardCollected}});
    day.Open();
    day.now += 12 * TestSession::Hour;
    GamesparksData::ServerTime = day.now - 1000;
    AdvanceFrames(60 * 4);
    CHECK(day.Rows().size() == 6);
    CHECK(day.Sent("RESET_DAILY_QUESTS") == 1);
}

// Where nobody has built the place yet, the player stays.
TEST_CASE("Each quest leads to where it is done, as far as the player has come") {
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
