#include "engine/Steps.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/InternetConnectionErrorPopup.h"
#include "game/multiplayer/bot/FakeCoopPlayer.h"
#include "game/services/GenericPopup.h"
#include "game/services/ScreenControl.h"
#include "game/services/Utility.h"
#include "game/stage/GameControl.h"
#include "game/stage/PauseScreen.h"
#include "tests/TestDisk.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/backend/TestSession.h"
#include "tests/game/onboarding/StubTutorial.h"

using Session = GamesparksAuthenticationManager;

static BackendReply SignInAnswer(bool isPreview, bool isInMaintenance, const char* forceUpdate) {
    Json response{{"SwitchToPreviewStage", isPreview},
                  {"Maintenance", isInMaintenance},
                  {"ForceUpdate", forceUpdate}};
    return {.HasErrors = false, .Errors = {}, .ScriptData = {{"RESPONSE", response}}};
}

TEST_CASE("A refused sign-in is tried again when the backend becomes available") {
    TestSession session;
    session.backend->signInReplies = {
        {.HasErrors = true, .Errors = {{"ERROR", "BUSY"}}, .ScriptData = {}}};
    AdvanceFrames(10);
    CHECK_FALSE(Session::GamesparksInitialized);
    session.backend->SetAvailable(true);
    CHECK(session.ReachMenu());
}

TEST_CASE("The player gets in, whichever account was used last") {
    for (int method : {1, 2, 3, 77}) {
        TestSession session;
        Preferences::SetInt("LastLoginMethod", method);
        session.services.device.options.answers = {"OK", "NO"};  // terms accepted, account refused
        if (method == 1) {  // this account can't be reached, and the game says so
            AdvanceFrames(20);
            REQUIRE(GenericPopup::Instance);
            CHECK(GenericPopup::Instance->object->Get<CanvasGroup>()->opacity == 1);
            GenericPopup::Instance->object->GetInChildren<Button>()->clicked.Raise();
        }
        CHECK(session.ReachMenu());
    }
}

TEST_CASE("The backend may send the game to its preview stage") {
    TestSession session;
    session.backend->signInReplies = {SignInAnswer(true, false, "false")};
    CHECK(session.ReachMenu());
    CHECK(session.backend->connected == "Live Preview");
}

TEST_CASE("Maintenance and forced updates keep the player out") {
    for (bool isInMaintenance : {false, true}) {
        TestSession session;
        session.backend->signInReplies = {SignInAnswer(false, isInMaintenance, "true")};
        AdvanceFrames(100);
        CHECK_FALSE(Session::GamesparksInitialized);
        CHECK(session.backend->exchanges.empty());
        CHECK(session.log.Has("Please update the game") == !isInMaintenance);
        CHECK((GenericPopup::Instance->object->Get<CanvasGroup>()->opacity == 1) ==
              isInMaintenance);
    }
}

TEST_CASE("During maintenance no retry is offered, even after a refused sign-in") {
    TestSession session;
    session.backend->signInReplies = {
        {.HasErrors = true, .Errors = {{"ERROR", "BUSY"}}, .ScriptData = {}},
        SignInAnswer(false, true, "false")};
    AdvanceFrames(20);
    Button* button = GenericPopup::Instance->object->GetInChildren<Button>();
    CHECK(button->object->GetInChildren<Label>()->GetText() == "Try again");
    button->clicked.Raise();
    AdvanceFrames(20);
    CHECK(button->object->GetInChildren<Label>()->GetText() == "OK");  // closes the game
}

static int menuLoads;
static void CountMenus(const std::string& scene) {
    menuLoads += scene == "MenuScene";
}

static void BeginTutorial() {
    StubTutorial()->object->KeepAcrossScenes();
    SceneObject* signIn = Scenes::NewObject("GamesparksInit");
    signIn->Add<GamesparksAuthenticationManager>();
    signIn->Add<DataLoader>();
    signIn->KeepAcrossScenes();
    Scenes::Load("Arena_Start");
}

TEST_CASE("The end of the first run opens the menu once, with everything loaded and signed in") {
    TestSession session;
    BeginTutorial();
    AdvanceFrames(100);
    CHECK(Session::GamesparksAuthenticatedTutorial);
    CHECK_FALSE(Session::GamesparksInitialized);
    CHECK(session.backend->exchanges.back().attribute["DATA"]["COLLECTION_NAME"].Text() ==
          "DailyQuestGoals");
    CHECK_FALSE(DataLoader::DataLoadedSucessfully);

    menuLoads = 0;
    Scenes::loaded.Add(CountMenus);
    TutorialManager::Instance->object->Destroy();
    GamesparksData::ConvertAndSaveAllData();
    Scenes::Load("AfterTutorialInit");
    REQUIRE(session.ReachMenu());
    CHECK(Session::GamesparksInitialized);
    CHECK(GamesparksData::DailyQuestsGS.size() > 0);
    CHECK(GamesparksData::SkillDataGS.size() > 0);
    AdvanceFrames(20);
    CHECK(menuLoads == 1);
    Scenes::loaded.Remove(CountMenus);

    // A restart also ends the tutorial's session, so nothing can be sent until the next sign-in.
    GamesparksCommonRequests::RestartSession();
    Scenes::Load("Arena_Start");  // a run begins in this very frame
    CHECK_FALSE(GamesparksManager::CanSend());
    AdvanceFrame();
    CHECK(session.ReachMenu());
}

static void EndTutorial() {
    if (!TutorialManager::Instance) return;
    TutorialManager::Instance->object->Destroy();
    GamesparksData::ConvertAndSaveAllData();
    Scenes::Load("AfterTutorialInit");
}

TEST_CASE("If the first run ends just as the last table arrives, the menu still opens signed in") {
    TestSession session;
    REQUIRE(session.ReachMenu());  // stores the tables, so that the first run can load all of them
    session.Restart();
    BeginTutorial();
    DataLoader::OnLoaded.Add(EndTutorial);
    CHECK(session.ReachMenu());
    CHECK(Session::GamesparksInitialized);
    DataLoader::OnLoaded.Remove(EndTutorial);
}

TEST_CASE("A sign-in refused during the first run is tried again automatically") {
    TestSession session;
    session.backend->signInReplies = {
        {.HasErrors = true, .Errors = Json{{"ERROR", "BUSY"}}, .ScriptData = {}}};
    BeginTutorial();
    AdvanceFrames(100);
    CHECK_FALSE(Session::GamesparksAuthenticatedTutorial);
    AdvanceFrames(300);
    CHECK(Session::GamesparksAuthenticatedTutorial);
}

TEST_CASE("The first run ends in the menu, however late the connection returns") {
    for (bool isSignedIn : {false, true}) {
        TestSession session;
        session.backend->SetAvailable(isSignedIn);
        GameSettings::GameRestarted = true;  // signs in without waiting for an availability report
        BeginTutorial();
        AdvanceFrames(100);
        CHECK(Session::GamesparksAuthenticatedTutorial == isSignedIn);
        session.backend->SetAvailable(false);
        AdvanceFrames(3);
        Utility::ClearDontDestroyOnLoad();
        GamesparksData::ConvertAndSaveAllData();
        Scenes::Load("AfterTutorialInit");
        AdvanceFrames(60);
        session.backend->SetAvailable(true);
        CHECK(session.ReachMenu());
        CHECK(GamesparksManager::CanSend());
    }
}

class Partner : public FakeCoopPlayer {
    void Move() override {}
    void Attack() override {}
};

TEST_CASE(
    "After a lost connection, a fight waits on the pause screen, and a finished level goes on") {
    TestSession session;
    REQUIRE(session.ReachMenu());
    for (bool isAvailable : {false, true}) {
        session.backend->SetAvailable(isAvailable);
        AdvanceFrames(5);
        CHECK(InternetConnectionErrorPopup::Instance->IsPopupActive() != isAvailable);
    }
    ScriptedPlayer player;
    for (int frame = 0; frame < 600 && !GameControl::Instance; ++frame) player.AdvanceFrame();
    REQUIRE(GameControl::Instance);
    for (bool isPaused : {true, false, true, false}) {  // twice to the background and back
        Steps::NotifyPause(isPaused);
        AdvanceFrames(90);
    }
    GameControl::Instance->EndStageFlag = false;  // as if there were enemies
    ScreenControl::Instance->ShowScreen("GameHUD");
    FakeCoopPlayer::Instance = Scenes::NewObject("Partner")->Add<Partner>();
    session.backend->SetAvailable(false);
    AdvanceFrames(5);
    CHECK(FakeCoopPlayer::Instance);
    FakeCoopPlayer::Instance->object->Destroy();
    CHECK(GameControl::Instance->IsPaused());
    CHECK(InternetConnectionErrorPopup::Instance->IsPopupActive());
    session.backend->SetAvailable(true);
    AdvanceFrames(5);
    CHECK_FALSE(InternetConnectionErrorPopup::Instance->IsPopupActive());
    CHECK(GameControl::Instance->IsPaused());
    CHECK(PauseScreen::Instance->object->Get<CustomScreen>()->IsOpen());

    ScreenControl::Instance->ShowScreen("LevelUpScreen");
    for (bool isAvailable : {false, true}) {
        session.backend->SetAvailable(isAvailable);
        AdvanceFrames(5);
        CHECK(GameControl::Instance->IsPaused());
        CHECK_FALSE(PauseScreen::Instance->object->Get<CustomScreen>()->IsOpen());
    }

    ScreenControl::Instance->ShowScreen("GameHUD");
    GameControl::Instance->GamePause = GamePause::NO;
    GameControl::Instance->EndStageFlag = true;  // a finished level needs no pause screen
    for (bool isAvailable : {false, true}) {
        session.backend->SetAvailable(isAvailable);
        AdvanceFrames(5);
        CHECK(GameControl::Instance->IsPaused() != isAvailable);
    }
}

TEST_CASE("A scene that loads while the connection is lost says so too") {
    TestSession session;
    REQUIRE(session.ReachMenu());
    session.backend->SetAvailable(false);
    AdvanceFrames(5);
    Scenes::Load("MenuScene");
    for (bool isAvailable : {false, true}) {
        session.backend->SetAvailable(isAvailable);
        AdvanceFrames(5);
        CHECK(InternetConnectionErrorPopup::Instance->IsPopupActive() != isAvailable);
    }
}

static bool IsTextShown(std::string_view words) {
    auto labels = Scenes::FindAll<Label>();
    return std::ranges::any_of(
        labels, [&](Label* label) { return label->GetText().find(words) != std::string::npos; });
}

TEST_CASE("The player is told when the disk is full, and loses nothing once there is room again") {
    TestSession session;
    TestDisk disk(session.folder);
    disk.isFull = true;
    AdvanceFrames(200);
    REQUIRE(InternetConnectionErrorPopup::Instance);
    CHECK(InternetConnectionErrorPopup::Instance->IsPopupActive());
    CHECK(IsTextShown("cannot be saved"));
    CHECK(std::ranges::count_if(session.log.lines, [](const std::string& line) {
              return line.find("preferences.json") != std::string::npos;
          }) == 1);
    disk.isFull = false;
    REQUIRE(session.ReachMenu());

    disk.isFull = true;
    Preferences::SetInt("DontShowRateUs", 1);
    for (int i = 0; i < 3; ++i) {
        GamesparksCommonRequests::CreditCurrency(CurrencyType::Coins, 50, "LEVEL_END", {});
        AdvanceFrames(20);
    }
    disk.isFull = false;
    AdvanceFrames(130);
    session.Restart();
    CHECK(Preferences::GetInt("DontShowRateUs") == 1);
    REQUIRE(session.ReachMenu());
    CHECK(GamesparksData::PlayerData.Coins == 100 + 150);
}
