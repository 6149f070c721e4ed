#include "engine/Input.h"
#include "game/items/ItemManager.h"
#include "game/onboarding/MenuTutorialManager.h"
#include "game/services/MenuTutorialEventController.h"
#include "game/services/PageTrial.h"
#include "tests/game/backend/TestSession.h"

using GamesparksData::PlayerData;

namespace {
struct OlderMenu {
    TestSession session;

    OlderMenu() {
        ReopenMenuLessons();
        PageTrial::Start("OlderMenu");
        for (int i = 0; i < 300 && Scenes::ActiveName() != "OlderMenu"; ++i) AdvanceFrame();
        AdvanceFrames(3);
    }
    static MenuTutorialManager& Lessons() { return *MenuTutorialManager::Instance; }
    static int Status(const char* lesson) {
        return MenuTutorialEventController::GetTutorialStatus(lesson);
    }
    static bool IsOpen(const char* button) {
        return Scenes::Find("Page")->FindChild(button)->IsActive();
    }
    static void Tap(const char* part) {
        Input::PostTap(part);
        AdvanceFrames(3);
    }
};
}  // namespace

TEST_CASE_FIXTURE(OlderMenu,
                  "The older lessons lead from the map to the equipment, then open everything") {
    CHECK(Status("AfterTutorial") == 1);
    CHECK(Status("PlayButton") == 1);
    CHECK_FALSE(IsOpen("Equipment"));
    Tap("Page/Map/Body/List/Content/Jungle/Hand");
    CHECK(IsOpen("Play/Hand"));
    CHECK(Status("PlayButton") == 1);
    Tap("Page/Play");
    CHECK(Status("PlayButton") == 2);
    CHECK(IsOpen("Equipment"));
    CHECK_FALSE(IsOpen("Talents"));
    Tap("Page/Equipment");
    CHECK(IsOpen("Talents"));
    CHECK(IsOpen("Events"));
    CHECK(Status("Equipment") == 2);
}

TEST_CASE_FIXTURE(
    OlderMenu,
    "The older lessons unlock by runs and chapters, and a player without items is given one") {
    auto& owned = ItemManager::Instance->itemsInInventory;
    owned.clear();
    PlayerData.PlaythroughData = {{.ChapterIndex = 2, .PlayCount = 3}};
    PlayerData.MapProgress.Chapter = 5;
    for (int time : {1, 2}) {
        Lessons().CheckPlaythrouAndStartTutorials();
        CHECK(owned.size() == 1);
        CHECK(Status("Equipment") == 1);
        CHECK(Status("Events") == 1);
        CHECK(Status("Talents") == time - 1);  // locked until the lesson on how to play is done
        Lessons().SetScreenToFinished("PlayButton");
    }
    auto isReported = [&](int step) {
        size_t before = session.backend->exchanges.size();
        Lessons().LogStep(step);
        AdvanceFrames(2);
        return session.backend->exchanges.size() > before;
    };
    CHECK_FALSE(isReported(3));
    CHECK(isReported(4));
}
