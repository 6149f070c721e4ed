#include "game/backend/InternetConnectionErrorPopup.h"
#include "game/onboarding/TutorialManager.h"
#include "game/platform/AnalyticsManager.h"
#include "game/platform/FirebaseInit.h"
#include "game/platform/RemoteConfigData.h"
#include "tests/game/backend/TestSession.h"

namespace {
struct RecordingAnalytics : LocalAnalytics, LocalAttribution {
    RecordingAnalytics() {
        AnalyticsService::Instance = this;
        AttributionService::Instance = this;
    }
    void CheckDependencies(std::function<void(DependencyStatus)> answer) override {
        Mailbox::Post([this, answer = std::move(answer)] { answer(status); });
    }
    void Send(const std::string& event, const Json& parameters) override {
        sent.push_back(event + parameters.Write());
    }
    DependencyStatus status = DependencyStatus::Available;
    std::vector<std::string> sent;  // to both services, the one with typed values first
};

struct ManualRemoteConfig : LocalRemoteConfig {
    ManualRemoteConfig() { RemoteConfigService::Instance = this; }
    void Fetch(int, std::function<void(FetchStatus, const std::string&)> answer) override {
        finishFetch = std::move(answer);
    }
    std::function<void(FetchStatus, const std::string&)> finishFetch;
};
}  // namespace

TEST_CASE("Events carry the caller's values first, then the player's properties") {
    StartOver();
    LocalServices services;
    RecordingAnalytics recorder;
    TestLog log;
    Json own{{"sink", "[]"}, {"is_completed", 1}, {"odd", nullptr}, {"player_level", 7}};
    AnalyticsManager::LogEvent("iaa_gems", own, true);
    REQUIRE(recorder.sent.size() == 1);  // the other service isn't ready yet
    CHECK(recorder.sent[0].starts_with(
        R"(iaa_gems{"sink":"[]","is_completed":"1","odd":"null",)"
        R"("player_level":"7","game_screen":"battle","game_popup":"none")"));

    FirebaseInit::FirebaseInitialized = true;
    AnalyticsManager::LogEvent("iap_gems", {{"revenue", 4.99}, {"odd", nullptr}}, false);
    CHECK(recorder.sent[1] == R"(iap_gems{"revenue":4.99,"odd":"null"})");
    CHECK(log.Has("Type not recognized for keyodd in eventiap_gems"));
    AnalyticsManager::LogEvent("onboarding_popup_select", "menu_popup", "EnergyPopup");
    CHECK(recorder.sent[3].ends_with(R"("battle_timer":0,"menu_popup":"EnergyPopup"})"));

    // Nobody is signed in, so these are a new player's values.
    Json properties = AnalyticsManager::GetUserProperties();
    CHECK(properties.Size() == 22);
    for (auto [name, value] : std::initializer_list<std::pair<const char*, Json>>{
             {"player_level", 1},
             {"player_world_chapter_max", 1},
             {"resource_gems", 100},
             {"resource_revive_rune", 1},
             {"resource_revive_tickets", 5},
             {"battle_mode", "none"},
             {"battle_skillset", ""},
             {"battle_player_level", -1},
             {"remaining_revives", 1},
             {"global_install_version", "not_determined"}})
        CHECK_MESSAGE(properties[name] == value, name);
    StartOver();
}

TEST_CASE("Start-up waits for analytics, but not for the remote configuration") {
    TestSession session;
    RecordingAnalytics analytics;
    ManualRemoteConfig config;
    SUBCASE("fetched late") {
        REQUIRE(session.ReachMenu());
        CHECK(FirebaseInit::FirebaseInitialized);
        CHECK_FALSE(FirebaseInit::RemoteConfigInitialized);
        CHECK_FALSE(RemoteConfigData::UseReviveRunes);
        CHECK(RemoteConfigData::AbTestDataID == 0);
        config.finishFetch(RemoteConfigService::FetchStatus::Success, "");
        AdvanceFrames(2);
        CHECK(FirebaseInit::RemoteConfigInitialized);
        CHECK(RemoteConfigData::UseReviveRunes);
        CHECK(RemoteConfigData::AbTestDataID == 1);
    }
    SUBCASE("never fetched: the player can still go on") {
        while (!config.finishFetch) AdvanceFrame();
        config.finishFetch(RemoteConfigService::FetchStatus::Failure, "no answer");
        CHECK(InternetConnectionErrorPopup::Instance->IsPopupActive());
        CHECK(session.log.Has("Fetch Failed: no answer"));
        REQUIRE(session.ReachMenu());
        CHECK_FALSE(RemoteConfigData::IsDynamicDifficultyEnabled);
    }
    SUBCASE("analytics cannot start") {
        analytics.status = DependencyStatus::Missing;
        AdvanceFrames(200);
        CHECK(GamesparksAuthenticationManager::GamesparksInitialized);
        CHECK(Scenes::ActiveName() == "SplashScene");
    }
}

TEST_CASE("After a challenge the menu offers the player's own chapter again") {
    TestSession session;
    REQUIRE(session.ReachMenu());
    GameSettings::ChapterToPlayID = 300;
    GameSettings::ChallengePlayed = true;
    Scenes::Load("MenuScene");
    AdvanceFrames(2);
    CHECK(GameSettings::ChapterToPlayID == 2);
    CHECK_FALSE(GameSettings::ChallengePlayed);
}

TEST_CASE("A first launch reaches the menu without a session") {
    TestSession session;
    Scenes::Load("SplashSceneNoGamesparks");
    AdvanceFrames(2);
    CHECK(Scenes::ActiveName() == "MenuScene");
    CHECK(Preferences::GetInt("SkipTorvaneSplash") == 1);
}
