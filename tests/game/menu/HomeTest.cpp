#include "engine/sound/SoundLog.h"
#include "game/menu/ScreenScroll.h"
#include "game/menu/WorldScreenController.h"
#include "game/platform/AdLimits.h"
#include "game/stage/SceneControl.h"
#include "tests/game/backend/TestSession.h"

using GamesparksData::PlayerData;

namespace {
// The home page with a button for every feature, also for those that are still to come.
class Home : public TestSession {
public:
    explicit Home(int level, int page = 2) : level(level), page(page) {
        Scenes::loaded.Add(this, &Home::AddButtons);
        REQUIRE(ReachMenu());
    }
    ~Home() { Scenes::loaded.Remove(this, &Home::AddButtons); }

    static std::string Open() {
        std::string open;
        WorldScreenController& home = *WorldScreenController::Instance;
        auto add = [&](auto& button, auto& placeholder, const char* name) {
            CHECK(button->IsActive() != placeholder->IsActive());
            if (button->IsActive()) open += name;
        };
        add(home.PlayButton, home.PlayButtonWithoutPrepareForBattle, "power-ups ");
        add(home.ChallengeButton, home.ChallengeDesableButton, "challenges ");
        add(home.DailyQuestButton, home.DailyQuestDesableButton, "quests ");
        add(home.AdSpinnerWheelButton, home.AdSpinnerWheelDesableButton, "wheel ");
        return open;
    }
    static bool IsRevealing() {
        return WorldScreenController::Instance->EffectGoForDailyQuest->IsActive();
    }

private:
    void AddButtons(const std::string& scene) {
        if (scene != "MenuScene") return;
        PlayerData.Level = level;
        ScreenScroll::Instance->SwipeOnButtonClickInstant(page);
        WorldScreenController& home = *WorldScreenController::Instance;
        for (auto* part : {&home.ChallengeButton, &home.DailyQuestButton,
                           &home.AdSpinnerWheelButton, &home.EffectGoForDailyQuest})
            *part = Scenes::NewObject("Part", home.object);
        home.EffectGoForDailyQuest->SetActive(false);
    }
    int level, page;
};
}  // namespace

TEST_CASE("The home page's features open with the player's level, and are revealed once") {
    struct {
        int level;
        const char *atOnce, *revealed;
    } const cases[] = {{2, "", ""},
                       {3, "power-ups ", "power-ups "},
                       {5, "power-ups ", "power-ups challenges "},
                       {7, "power-ups ", "power-ups challenges quests wheel "}};
    for (auto [level, atOnce, revealed] : cases) {
        CAPTURE(level);
        Home home(level);
        AdvanceFrames(20);
        CHECK(home.Open() == atOnce);
        AdvanceFrames(20);
        CHECK(home.Open() == revealed);
        CHECK(home.IsRevealing() == (level == 7));
        CHECK(SoundLog::Count("EquipItem") == 1);

        SceneControl::Instance->LoadMenuScene();
        AdvanceFrames(12);
        CHECK(home.Open() == revealed);
        AdvanceFrames(40);
        CHECK_FALSE(home.IsRevealing());
        CHECK(SoundLog::Count("EquipItem") == 1);
    }
}

TEST_CASE("The home page's buttons jump in when the player first sees them") {
    Home home(3, 1);
    AdvanceFrames(60);
    CHECK(SoundLog::Count("EquipItem") == 0);
    ScreenScroll::Instance->SwipeOnButtonClick(2);
    AdvanceFrames(60);
    CHECK(SoundLog::Count("EquipItem") == 1);
}

TEST_CASE("The button for free gems glows as long as a video is left today") {
    Home home(3);
    SceneObject* glow = Scenes::NewObject("Glow");
    WorldScreenController::Instance->AdGemRayImage = glow;
    for (int left : {2, 1, 0}) {
        AdvanceFrames(2);
        CHECK(glow->IsActive() == (left > 0));
        DiamondMenuAdLimit.AdWatched();
    }
}

TEST_CASE("The game's makers open all features of the home page at once") {
    Home home(1);
    AdvanceFrames(12);
    CHECK(home.Open() == "");
    Scenes::FindFirst<WorldScreenTestButton>()->UnlockButtons();
    CHECK(home.Open() == "power-ups challenges quests wheel ");
}

TEST_CASE("Who has finished the menu's lessons at once has everything, without any fuss") {
    Home home(1);
    Preferences::SetInt("FINISH_TUTORIAL_ALL", 1);
    SceneControl::Instance->LoadMenuScene();
    AdvanceFrames(12);
    CHECK(home.Open() == "power-ups challenges quests wheel ");
    AdvanceFrames(40);
    CHECK_FALSE(home.IsRevealing());
    CHECK(Preferences::GetInt("DailyQuestAnim") == 0);
}
