#include "engine/Content.h"
#include "engine/Input.h"
#include "engine/canvas/Label.h"
#include "engine/sound/SoundLog.h"
#include "game/menu/ScreenScroll.h"
#include "game/menu/WorldScreenController.h"
#include "game/platform/AdLimits.h"
#include "game/stage/SceneControl.h"
#include "game/wheels/SpinningWheelUnlock.h"
#include "tests/game/backend/TestSession.h"

using GamesparksData::PlayerData;

namespace {
// A copy of the content in which every feature has a popup, even those not made yet.
class AllPopups {
public:
    AllPopups() {
        std::filesystem::copy(Content::Folder(), folder, std::filesystem::copy_options::recursive);
        for (const char* name : {"DailyGiftScreen", "DailyQuestsPopup", "DailyShopPopup",
                                 "MenuSpinningWheel", "ChallengesPopup", "AdGemsPopup"})
            if (!Content::FindFile("templates/popups", name))
                WriteFile(Text(folder, "/templates/popups/", name, ".json"),
                          R"({"base": "Popup"})");
        Content::SetFolder(folder);
    }
    ~AllPopups() {
        Content::SetFolder("");
        std::filesystem::remove_all(folder);
    }

private:
    const std::string folder = Text(TestFolder(), "/popups", getpid());
};

class Home : public TestSession {
public:
    explicit Home(int level, int page = 2) : level(level), page(page) {
        Scenes::loaded.Add(this, &Home::Enter);
        REQUIRE(ReachMenu());
    }
    ~Home() { Scenes::loaded.Remove(this, &Home::Enter); }

    static std::string OpenFeatures() {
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
        add(home.DailyGiftButton, home.DailyGiftDesableButton, "gift ");
        add(home.DailyShopButton, home.DailyShopDesableButton, "deals ");
        add(home.AdGemsButton, home.AdGemsDesableButton, "gems ");
        return open;
    }
    static bool IsRevealing() {
        return WorldScreenController::Instance->EffectGoForDailyQuest->IsActive();
    }

private:
    void Enter(const std::string& scene) {
        if (scene != "MenuScene") return;
        PlayerData.Level = level;
        PlayerData.Session = 2;
        PlayerData.DailyGiftData = {1, GamesparksData::ServerTime, {}};  // today's is already taken
        ScreenScroll::Instance->SwipeOnButtonClickInstant(page);
    }
    int level, page;
};
constexpr const char* Everything = "power-ups challenges quests wheel gift deals gems ";
}  // namespace

TEST_CASE("Features of the home page unlock at their level, and are revealed once") {
    AllPopups popups;
    struct {
        int level;
        const char *atOnce, *revealed;
    } const cases[] = {{2, "gift deals gems ", "gift deals gems "},
                       {3, "power-ups gift deals gems ", "power-ups gift deals gems "},
                       {5, "power-ups gift deals gems ", "power-ups challenges gift deals gems "},
                       {7, "power-ups gift deals gems ", Everything}};
    for (auto [level, atOnce, revealed] : cases) {
        CAPTURE(level);
        Home home(level);
        AdvanceFrames(20);
        CHECK(home.OpenFeatures() == atOnce);
        AdvanceFrames(20);
        CHECK(home.OpenFeatures() == revealed);
        CHECK(home.IsRevealing() == (level == 7));
        CHECK(SoundLog::Count("EquipItem") == 1);

        SceneControl::Instance->LoadMenuScene();
        AdvanceFrames(12);
        CHECK(home.OpenFeatures() == revealed);
        AdvanceFrames(40);
        CHECK_FALSE(home.IsRevealing());
        CHECK(SoundLog::Count("EquipItem") == 1);
    }
}

TEST_CASE("A locked button on the home page says what unlocks it") {
    AllPopups popups;
    Home home(1);
    AdvanceFrames(60);
    Input::PostTap("WorldScreen/Left/QuestsLocked");
    AdvanceFrames(5);
    CHECK(Scenes::Find("LockBubble")->GetInChildren<Label>()->GetText() ==
          "Reach level 6 to unlock");
}

TEST_CASE("The home page's buttons pop in when the player first sees the page") {
    Home home(3, 1);
    AdvanceFrames(60);
    CHECK(SoundLog::Count("EquipItem") == 0);
    ScreenScroll::Instance->SwipeOnButtonClick(2);
    AdvanceFrames(60);
    CHECK(SoundLog::Count("EquipItem") == 1);
}

TEST_CASE("The free gems and wheel buttons glow while any of today's videos are left") {
    AllPopups popups;
    Home home(7);
    WorldScreenController& page = *WorldScreenController::Instance;
    SpinningWheelUnlock::IsUnlocked = true;
    for (auto [limit, glow] : {std::pair{&DiamondMenuAdLimit, page.AdGemRayImage},
                               {&MenuSpinningWheelAdLimit, page.AdWheelRayImage}}) {
        for (int left : {2, 1, 0}) {
            AdvanceFrames(2);
            CHECK(glow->IsActiveSelf() == (left > 0));
            limit->AdWatched();
        }
    }
}

TEST_CASE("Developers can unlock all features of the home page at once") {
    AllPopups popups;
    Home home(1);
    AdvanceFrames(12);
    CHECK(home.OpenFeatures() == "gift deals gems ");
    Scenes::FindFirst<WorldScreenTestButton>()->UnlockButtons();
    CHECK(home.OpenFeatures() == Everything);
}

TEST_CASE("After the menu tutorial, everything is unlocked at once without being revealed") {
    AllPopups popups;
    Home home(1);
    Preferences::SetInt("FINISH_TUTORIAL_ALL", 1);
    SceneControl::Instance->LoadMenuScene();
    AdvanceFrames(12);
    CHECK(home.OpenFeatures() == Everything);
    AdvanceFrames(40);
    CHECK_FALSE(home.IsRevealing());
    CHECK(Preferences::GetInt("DailyQuestAnim") == 0);
}
