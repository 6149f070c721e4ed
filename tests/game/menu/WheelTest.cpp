#include "engine/animation/Animator.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Recognizers.h"
#include "engine/sound/SoundLog.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/menu/ScreenScroll.h"
#include "game/progression/quests/Quests.h"
#include "game/stage/ModificatorManager.h"
#include "game/stage/SceneControl.h"
#include "game/wheels/ModificatorSpinnerWheel.h"
#include "game/wheels/SpinnerParts.h"
#include "game/wheels/StageSpinnerWheel.h"
#include "tests/game/menu/Menu.h"

using GamesparksData::PlayerData;

namespace {
// The menu with its wheels shown.
class Wheels : public Menu {
public:
    Wheels() {
        ShowWheels();
        AdvanceFrames(90);
    }

    void ShowWheels() {
        holder = Scenes::Find("Spinner")->FindChild("Holder");
        holder->SetActive(true);
    }
    static void Press() { Tap("Start/Play"); }
    float Angle() const {
        return DeltaAngle(0, holder->FindChild("Inner/Wheel")->LocalRotation().EulerAngles().z);
    }
    bool IsTurning() const {
        float before = Angle();
        AdvanceFrames(30);
        return Angle() != before;
    }
    static size_t Portals() { return Scenes::FindAll<SpinnerWarpPortal>().size(); }
    static bool CanDrag() { return Scenes::FindFirst<DragRecognizer>()->IsEnabled(); }
    static bool CanLeavePage() {
        Tap("Navigation/Row/Equipment");
        bool hasLeft = ScreenScroll::Instance->GetCurrentlyActiveScreen()->name != "WorldScreen";
        ScreenScroll::Instance->SwipeOnButtonClickInstant(2);
        return hasLeft;
    }
    static bool ReachRun(int maxFrames = 600) {
        while (SceneControl::CurrentScene == 0 && maxFrames-- > 0) AdvanceFrame();
        return SceneControl::CurrentScene == 1;
    }
    std::string StateOf(const char* part) const {
        return holder->FindChild(part)->Get<Animator>()->State();
    }

    SceneObject* holder;
};
}  // namespace

TEST_CASE_FIXTURE(Wheels,
                  "Repeated presses spin the wheel once and start one run for four energy") {
    int energy = PlayerData.Energy;
    ModificatorManager::Instance->AddedModificator = Modificators::Crate;  // of the last run
    CHECK(CanDrag());
    for (int i = 0; i < 3; ++i) Press();
    CHECK(StateOf("Start") == "Pressed");
    CHECK_FALSE(holder->FindChild("Hand")->IsActive());
    REQUIRE(IsTurning());
    CHECK_FALSE(CanDrag());
    CHECK_FALSE(CanLeavePage());
    Press();
    AdvanceFrames(190);
    CHECK(std::abs(Angle()) < 0.01f);
    CHECK_FALSE(CanLeavePage());
    Press();
    CHECK_FALSE(IsTurning());
    Press();
    CHECK(SoundLog::Count("SpinTick") > 20);
    MenuSpinnerWheelControler::Instance->StartWarpPortal();
    CHECK(Portals() == 1);
    CHECK(Sent("DEBIT_CURRENCY").empty());

    SceneControl::LevelsToLoad.clear();  // no run has been played yet
    REQUIRE(ReachRun());
    AdvanceFrames(10);
    CHECK(SceneControl::LevelsToLoad.size() == GamesparksData::ChapterDataGS[2].Levels.size());
    CHECK(GameSettings::FrameConfigurationID == 2);
    CHECK(Sent("HAS_CURRENCY").size() == 1);
    CHECK(Sent("DEBIT_CURRENCY").size() == 1);
    CHECK(PlayerData.Energy == energy - 4);
    CHECK_FALSE(ModificatorManager::Instance->AddedModificator);
}

TEST_CASE_FIXTURE(Wheels,
                  "Without energy or a reply the wheel doesn't spin, and can be pressed again") {
    int energy = PlayerData.Energy;
    std::string popup;
    SUBCASE("too little energy") {
        popup = "EnergyPopup";
        PlayerData.Energy = 3;
        Press();
        CHECK(Sent("HAS_CURRENCY").empty());
    }
    SUBCASE("less energy than displayed") {
        popup = "EnergyPopup";
        GamesparksCommonRequests::DebitCurrency(CurrencyType::Energy, energy - 3, "PLAY", {});
        AdvanceFrames(3);
        Press();
        AdvanceFrames(3);
        CHECK(PlayerData.Energy == energy);
        GamesparksCommonRequests::CreditCurrency(CurrencyType::Energy, energy - 3, "Gift", {});
    }
    SUBCASE("refused") {
        backend->failsOnce = true;
        Press();
        backend->failsOnce = false;
    }
    SUBCASE("no connection") {
        backend->SetAvailable(false);
        Press();
        AdvanceFrames(3);
        backend->SetAvailable(true);
    }
    SUBCASE("no answer for a long time") {
        backend->isSlow = true;
        Press();
        Press();
        CHECK(Sent("HAS_CURRENCY").size() == 1);
        CHECK_FALSE(CanLeavePage());
        AdvanceFrames(610);
        backend->isSlow = false;
        backend->ReleaseReplies();
    }
    AdvanceFrames(3);
    CHECK(Popup() == popup);
    CHECK_FALSE(IsTurning());
    CHECK(CanDrag());

    PopupManager::Instance->HideAllPopups();
    AdvanceFrames(120);
    CHECK(CanLeavePage());
    PlayerData.Energy = 4;
    Press();
    REQUIRE(ReachRun());
    AdvanceFrames(10);
    CHECK(PlayerData.Energy == energy - 4);
}

TEST_CASE("Each spin can be set to give a modificator, which then applies in the run") {
    Wheels menu;
    Json modificators = Json::NewList();
    modificators.Add("PlayerBuff");
    ReadRecord(*Scenes::FindFirst<ModificatorSpinnerWheel>(),
               Json{{"drawnForEachSpin", modificators}});
    menu.Press();
    AdvanceFrames(300);
    CHECK(Scenes::Find("Name")->IsActive());
    CHECK(menu.Portals() == 0);
    REQUIRE(menu.ReachRun());
    CHECK(ModificatorManager::HasModificator(Modificators::PlayerBuff));
    CHECK(menu.Sent("DEBIT_CURRENCY").size() == 1);
}

TEST_CASE_FIXTURE(Wheels, "A tapped field briefly shows what it stands for, one field at a time") {
    auto shown = [&] {
        std::string bubbles;
        for (SceneObject* bubble : holder->FindChild("Bubbles")->Children())
            if (bubble->Get<Animator>()->State() == "Shown") bubbles += bubble->name;
        return bubbles;
    };
    Tap("Wheel/2/Icon");
    AdvanceFrames(120);
    CHECK(shown() == "2");
    Tap("Wheel/2/Icon");
    CHECK(shown() == "2");
    AdvanceFrames(120);
    CHECK(shown() == "2");
    Tap("Wheel/3/Icon");
    AdvanceFrames(20);
    CHECK(shown() == "3");
    AdvanceFrames(170);
    CHECK(shown() == "");
    Tap("Wheel/4/Icon");
    Press();
    AdvanceFrames(20);
    CHECK(shown() == "");
}

TEST_CASE("Returning from the planet map lights up the next planet once") {
    struct Visits : Wheels {
        // Called when the scene has loaded, before its first frame.
        void OnLoaded(const std::string&) {
            ShowWheels();
            holder->FindChild("Planet")->Add<CanvasGroup>()->opacity = opacity;
        }
        bool LightsUp() {
            Scenes::loaded.Add(this, &Visits::OnLoaded);
            SceneControl::Instance->LoadMenuScene();
            AdvanceFrames(20);
            Scenes::loaded.Remove(this, &Visits::OnLoaded);
            return StateOf("Planet") == "Reached";
        }
        float opacity = 1;
    } menu;
    GameSettings::FromPlanetMapToMenuScene = true;
    CHECK(menu.LightsUp());
    CHECK_FALSE(menu.LightsUp());
    GameSettings::FromPlanetMapToMenuScene = true;
    menu.opacity = 0;
    CHECK_FALSE(menu.LightsUp());  // it isn't visible
}

TEST_CASE_FIXTURE(Wheels,
                  "The chapter's planet is shown, but not in the first menu after a tutorial") {
    auto planetSprite = [&] {
        return holder->FindChild("Planet/Picture")->Get<Image>()->sprite.name;
    };
    GameSettings::HasUnlockedNextSegment = StageSpinnerWheel::ChangeStageTutorialFinish = true;
    GameSettings::ChapterToPlayID = 4;
    for (const char* planet : {"WheelJungle", "WheelSnow"}) {
        SceneControl::Instance->LoadMenuScene();
        AdvanceFrames(3);
        ShowWheels();
        CHECK(planetSprite() == planet);
    }
    Scenes::FindFirst<PlanetOnWheel>()->SetRightPlanetImage(true);
    CHECK(planetSprite() == "WheelDesert");
}

TEST_CASE_FIXTURE(Wheels, "The ring turns field by field, in whole degrees") {
    auto& wheel = *Scenes::FindFirst<StageSpinnerWheel>();
    SceneObject* ring = holder->FindChild("Stages/Ring");
    wheel.PrepareWheel(2);
    for (auto [fields, angle] : {std::pair{7, 102}, {8, 90}}) {
        ReadRecord(wheel, Json{{"_numOfFields", fields}});
        wheel.PrepareWheel(0);
        CHECK(ring->LocalRotation().EulerAngles().z == doctest::Approx(angle));
    }
}

TEST_CASE_FIXTURE(Wheels,
                  "The next stage is at the top of the ring, and each beaten one has a star") {
    PlayerData.LevelProgress = {{.ChapterIndex = 2, .Level = 6}};
    SceneControl::Instance->LoadMenuScene();
    AdvanceFrames(3);
    ShowWheels();
    SceneObject* ring = holder->FindChild("Stages/Ring");
    std::string states;
    for (char stage = '1'; stage <= '9'; ++stage)
        for (auto [part, marker] : {std::pair{"Done", '*'}, {"Bright", '!'}, {"Number", '.'}})
            if (ring->FindChild(Text(stage, '/', part))->IsActive()) states += marker;
    CHECK(states == "******!..");
    CHECK(ring->LocalRotation().EulerAngles().z == doctest::Approx(240));
}

// ---- Milestones ----

TEST_CASE("Progress in a chapter lights its milestones, and each can be collected once") {
    Wheels menu;
    auto milestones = [&] { return menu.holder->FindChild("Milestones/Rewards")->Children(); };
    auto states = [&] {
        std::string states;
        for (SceneObject* milestone : milestones()) {
            bool isCollected = milestone->FindChild("Icon")->Get<Image>()->sprite == "Check";
            bool isLit = milestone->Get<CanvasGroup>()->opacity == 1;
            states += isCollected ? "+" : isLit ? "!" : ".";
        }
        return states;
    };
    CHECK(states() == "...");
    auto comeBack = [&] {
        SceneControl::Instance->LoadMenuScene();
        AdvanceFrames(3);
        PlayerData.LevelProgress = {{.ChapterIndex = 2, .Level = 6}};  // of nine rooms
        menu.ShowWheels();
        AdvanceFrames(240);
    };
    comeBack();
    CHECK(states() == "!!.");
    CHECK(milestones().at(0)->FindChild("Amount")->Get<Label>()->GetText() == "x200");
    CHECK(GamesparksData::DailyQuestRewardsGS.at(11)->Amount == 100);
    auto collect = [&] {
        for (SceneObject* milestone : milestones())
            for (int taps = 0; taps < 2; ++taps) milestone->Get<Button>()->Click();
    };
    menu.backend->SetAvailable(false);
    AdvanceFrames(2);
    collect();
    CHECK(states() == "!!.");
    menu.backend->SetAvailable(true);
    AdvanceFrames(2);
    int coins = PlayerData.Coins, gems = PlayerData.Diamonds;
    collect();
    CHECK(states() == "++.");
    AdvanceFrames(3);
    CHECK(PlayerData.Coins == coins + 200);
    CHECK(PlayerData.Diamonds == gems + 5);

    comeBack();
    CHECK(states() == "++.");
    std::vector<std::pair<int, int>> reports;
    for (const Json& sent : menu.Sent("DT_SET_WHEEL_PROGRESS_REWARD_STATUS"))
        reports.emplace_back(sent["DATA"]["REWARD_INDEX"].Int(),
                             sent["DATA"]["REWARD_STATUS"].Int());
    CHECK(reports == std::vector<std::pair<int, int>>{{0, 1}, {1, 1}, {0, 2}, {1, 2}});
}
