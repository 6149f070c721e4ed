#include "engine/Clock.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Sound.h"
#include "game/items/LootDisplay.h"
#include "game/menu/ButtonControl.h"
#include "game/platform/AdLimits.h"
#include "game/platform/RewardedAds.h"
#include "game/services/InGameEvents.h"
#include "game/services/MusicSettingsController.h"
#include "game/services/ScreenControl.h"
#include "game/skills/NewLevelUpScreenRegular.h"
#include "game/skills/SkillControl.h"
#include "game/stage/DeathScreen.h"
#include "game/stage/ReviveScreen.h"
#include "game/stage/VictoryScreen.h"
#include "standins/device/DeviceVideo.h"
#include "tests/game/SignedInRoom.h"
#include "tests/game/menu/Menu.h"

using GamesparksData::PlayerData;

namespace {
constexpr float length = 6;  // seconds of a video

// A session with a player in front of the device.
template <class Session>
struct Viewer : Session {
    explicit Viewer(auto... options) : Session(options...) {
        Session::services.device.options.isUnattended = false;
    }

    static void Tap(const char* button) {
        Input::PostTap(button);
        AdvanceFrames(3);
    }
    static void WatchFor(float seconds) {
        REQUIRE(Scenes::FindAll<DeviceVideo>().size() == 1);
        AdvanceFrames(int(seconds * 60));
        Tap("DeviceVideo(Clone)/Close");
        CHECK_FALSE(Scenes::FindFirst<DeviceVideo>());
    }
    int CountCredits(const std::string& reason) const {
        return int(std::ranges::count_if(Session::backend->exchanges, [&](const auto& exchange) {
            return exchange.event == "CREDIT_CURRENCY" &&
                   exchange.attribute.Write().find(reason) != std::string::npos;
        }));
    }
};

struct Lobby : Viewer<Menu> {
    static void AskForEnergy() {
        PopupManager::Instance->ShowPopup("EnergyPopup");
        AdvanceFrames(20);
        Tap("EnergyPopup/Buttons/Video");
    }
    static void TakeReward() {
        SceneObject* card = Scenes::Find("RewardScreen")->FindChild("Screen");
        for (AdvanceFrames(60); card->IsActive(); AdvanceFrames(60))
            Tap("RewardScreen/Screen/Close");
    }
    MusicSettingsController& settings = *MusicSettingsController::Instance;
};

struct Stage : Viewer<SignedInRoom> {
    Stage() : Viewer(std::vector<std::string>{"Arena_Base"}) {}
    void Fall() {
        GamesparksData::GameSettingsGS.WatchAdChance = 101;
        Hero().Stats()->CurrentHP = 0;
        AdvanceFrames(4 * 60);
        REQUIRE(ReviveScreen::IsShown());
    }
    void CheckGameContinues() const {
        CHECK_FALSE(SignedInRoom::Stage().IsPaused());
        CHECK_FALSE(ScreenControl::Instance->HasOpenQuestion());
        CHECK(ScreenControl::Instance->object->FindChild("GameHUD")->Get<CustomScreen>()->IsOpen());
        double before = GameTime();
        AdvanceFrames(60);
        CHECK(GameTime() == doctest::Approx(before + 1));
    }
};
}  // namespace

TEST_CASE_FIXTURE(Lobby, "Energy is given only for a video watched to its end, and only once") {
    int energy = PlayerData.Energy;
    services.device.options = {.isUnattended = true,
                               .answers = {"NO"}};  // the first is unavailable
    AskForEnergy();
    services.device.options.isUnattended = false;
    for (float seconds : {length + 1, length - 1, 0.0f}) {
        AskForEnergy();
        Scenes::FindFirst<ButtonControl>()->OnEnergyAdButtonClick();  // a second press
        WatchFor(seconds);
        CHECK(PlayerData.Energy == energy + 5);
        CHECK(EnergyAdLimit.GetRemainingAds() == 4);
        TakeReward();
        CHECK(Popup() == "");
    }
    while (EnergyAdLimit.GetRemainingAds() > 0) EnergyAdLimit.AdWatched();
    AskForEnergy();
    CHECK_FALSE(Scenes::FindFirst<DeviceVideo>());
    CHECK(CountCredits("AD_WATCHED") == 1);
}

TEST_CASE_FIXTURE(Lobby, "Two videos a day give gems, then their button is disabled") {
    int gems = PlayerData.Diamonds;
    for (const char* left : {"2/2", "1/2", "0/2"}) {
        Tap("WorldScreen/Corners/GemsButton");
        AdvanceFrames(20);
        SceneObject* button = Scenes::Find("AdGemsPopup")->FindChild("Buttons/Video");
        CHECK(button->GetInChildren<Label>()->GetText() == left);
        Tap("AdGemsPopup/Buttons/Video");
        if (!Scenes::FindFirst<DeviceVideo>()) break;
        WatchFor(length + 1);
        TakeReward();
    }
    CHECK(PlayerData.Diamonds == gems + 4);
}

TEST_CASE_FIXTURE(Lobby, "Two videos a day give blueprints, as many as their card shows") {
    int shown = 0;
    for (const char* left : {"2/2", "1/2", "0/2"}) {
        PopupManager::Instance->ShowPopup("Upgrade_Material_Popup");
        AdvanceFrames(20);
        SceneObject* button = Scenes::Find("Upgrade_Material_Popup")->FindChild("Video");
        CHECK(button->GetInChildren<Label>()->GetText() == left);
        Tap("Upgrade_Material_Popup/Video");
        if (!Scenes::FindFirst<DeviceVideo>()) break;
        WatchFor(length + 1);
        SceneObject* card = Scenes::Find("RewardScreen")->FindChild("Screen");
        AdvanceFrames(3);
        REQUIRE(card->IsActive());
        shown += std::stoi(card->FindChild("Reward/Amount")->Get<Label>()->GetText().substr(1));
        TakeReward();
    }
    CHECK(shown > 0);
    int owned = 0;
    for (auto& blueprints : PlayerData.Scrolls) owned += blueprints.Count;
    CHECK(owned == shown);
    CHECK(MaterialsAdLimit.GetRemainingAds() == 0);
}

namespace {
struct RecordingAnalytics : LocalAnalytics {
    RecordingAnalytics() { AnalyticsService::Instance = this; }
    ~RecordingAnalytics() override { AnalyticsService::Instance = nullptr; }
    void Send(const std::string& event, const Json& parameters) override {
        if (event.starts_with("iaa_")) Note(event, parameters["is_completed"].Int());
    }
    // Also records how many videos are left, and whether the game is still muted.
    void Note(const std::string& what, int number) {
        bool isSilent = MusicSettingsController::Instance->SoundVolume == 0;
        notes += Text(what, number, EnergyAdLimit.GetRemainingAds(), isSilent ? " silent, " : ", ");
    }
    void OnAdWatched(const std::string& placement) {
        Note("event", placement == AdPlacementIds::ENERGY_REWARD);
    }
    std::string notes;
};
}  // namespace

TEST_CASE_FIXTURE(Lobby,
                  "A video is followed by its event, the reward, the report and then the sound") {
    RecordingAnalytics analytics;
    InGameEvents::OnAdWatched.Add(&analytics, &RecordingAnalytics::OnAdWatched);
    AskForEnergy();
    WatchFor(length + 1);
    TakeReward();
    AskForEnergy();
    WatchFor(1);
    CHECK(analytics.notes ==
          "event15 silent, iaa_free_energy14 silent, iaa_free_energy04 silent, ");
    CHECK(settings.SoundVolume == 1);
    InGameEvents::OnAdWatched.Remove(&analytics, &RecordingAnalytics::OnAdWatched);
}

TEST_CASE_FIXTURE(Lobby, "A video leaves the player's sound settings as they were") {
    settings.SetMusicVolume(0.4f);
    settings.SetSoundVolume(0.3f);
    bool isMusicOn = true;
    SUBCASE("watched") {
        AskForEnergy();
        CHECK(Sound::CategoryVolume("Music") == 0);
        CHECK(Sound::CategoryVolume("Menu") == 0);
        WatchFor(length + 1);
    }
    SUBCASE("watched with the music off, which is switched on again later") {
        settings.SwichMusic(isMusicOn = false);
        AskForEnergy();
        WatchFor(length + 1);
    }
    SUBCASE("unavailable, after another video and a change of settings") {
        AskForEnergy();
        WatchFor(1);
        settings.SetMusicVolume(0.4f);
        settings.SetSoundVolume(0.3f);
        services.device.options = {.isUnattended = true, .answers = {"NO"}};
        AskForEnergy();
        AdvanceFrames(10);
    }
    CHECK(Sound::CategoryVolume("Music") == (isMusicOn ? 0.4f : 0));
    CHECK(Sound::CategoryVolume("Menu") == 0.3f);
    settings.SwichMusic(true);
    CHECK(Sound::CategoryVolume("Music") == 0.4f);
}

TEST_CASE_FIXTURE(Lobby, "A video's reward arrives as soon as the backend can be reached") {
    int energy = PlayerData.Energy;
    AskForEnergy();
    backend->SetAvailable(false);
    WatchFor(length + 1);
    CHECK_FALSE(RewardedAds::IsAvailable(AdPlacementIds::ENERGY_REWARD));
    AdvanceFrames(60);
    CHECK(PlayerData.Energy == energy);
    backend->SetAvailable(true);
    AdvanceFrames(60);
    CHECK(PlayerData.Energy == energy + 5);
}

TEST_CASE_FIXTURE(Lobby, "Restarting the game during a video closes it, and the game goes on") {
    AskForEnergy();
    Scenes::Load("SplashScene", LoadMode::Restart);
    AdvanceFrames(2);
    REQUIRE(ReachMenu());
    AdvanceFrames(60);
    CHECK(PopupManager::Instance->PopupEnabled == false);
    AskForEnergy();
    WatchFor(length + 1);
    CHECK(CountCredits("AD_WATCHED") == 1);
}

TEST_CASE_FIXTURE(Stage,
                  "Watching a video revives the hero, and closing it early reopens the choice") {
    Fall();
    Tap("ReviveScreen/Panel/Offers/Video");
    double time = GameTime();
    bool hasConnection = true;
    SUBCASE("watched") {}
    SUBCASE("watched, while the connection drops") {
        hasConnection = false;
    }
    SUBCASE("closed") {  // must be the last one: a subcase after a return is never entered
        WatchFor(length - 1);
        CHECK(Hero().PlayerDied);
        AdvanceFrames(4 * 60);
        CHECK(ReviveScreen::IsShown());
        AdvanceFrames(2 * 60);
        CHECK(DeathScreen::Instance->IsInitialized);
        return;
    }
    backend->SetAvailable(hasConnection);
    WatchFor(length + 1);
    backend->SetAvailable(true);
    AdvanceFrames(3);
    CHECK(GameTime() < time + 0.2);
    CHECK_FALSE(Hero().PlayerDied);
    CHECK(Hero().Stats()->CurrentHP == Hero().Stats()->MaxHealth);
    CHECK(PlayerData.RemainingRevives == 0);
    CheckGameContinues();
    AdvanceFrames(90);                // the revived hero can't be hurt at first
    PlayerData.RemainingRevives = 1;  // as in the next run
    Fall();
    CHECK_FALSE(Scenes::Find("ReviveScreen")->FindChild("Panel/Offers/Video")->IsActive());
}

TEST_CASE_FIXTURE(Stage, "One video doubles the coins of a run") {
    int owned = PlayerData.Coins;
    SignedInRoom::Stage().CoinsCollected = 70;
    std::string result = "DeathScreen";
    float seconds = length + 1;
    SUBCASE("after a defeat") {
        Fall();
        Tap("ReviveScreen/Panel/GiveUp");
    }
    SUBCASE("after a victory, whose screen covers the rest of the stage") {
        result = "VictoryScreen";
        VictoryScreen::Open();
        GameSettings::ChapterToPlayID = 3;  // new skills appear in place of the coins
        AdvanceFrames(6 * 60);
    }
    SUBCASE("closed too early: the coins aren't doubled") {
        Fall();
        Tap("ReviveScreen/Panel/GiveUp");
        seconds = 1;
    }
    AdvanceFrames(120);
    Tap((result + "/Video").c_str());
    WatchFor(seconds);
    AdvanceFrames(6 * 60);  // the downed hero's countdown doesn't restart
    CHECK(EndScreen::IsShown());
    std::string coins = seconds > length ? "x140" : "x70";
    SceneObject* loot = Scenes::Find(result)->FindChild("Loot");
    CHECK(loot->GetInChildren<LootUI>()->valueText->GetText() == coins);
    CanvasGroup* group = loot->Get<CanvasGroup>();
    CHECK((!group || group->opacity == 1));
    Tap((result + "/Tap").c_str());
    AdvanceFrames(120);
    CHECK(Scenes::ActiveName() == "MenuScene");
    CHECK(PlayerData.Coins == owned + (seconds > length ? 140 : 70));
    CHECK(PlayerData.RemainingRevives == 1);
}

TEST_CASE_FIXTURE(Stage, "The hero gets the totem's power only once the video has been watched") {
    ScreenControl::Instance->ShowScreen("TotemWatchAdPopup");
    AdvanceFrames(2);
    SceneObject* name = Scenes::Find("TotemWatchAdPopup")->FindChild("Window/Name");
    bool isHealth = name->Get<Label>()->GetText() == "Increase HP";
    size_t skills = Hero().SkillControl->GetAllSkills().size();
    float quietVolume = Sound::CategoryVolume("Music");
    for (float seconds : {1.0f, length + 1}) {
        CHECK(SignedInRoom::Stage().IsPaused());
        CHECK(Sound::CategoryVolume("Music") == quietVolume);
        CHECK(Hero().SkillControl->GetAllSkills().size() == skills);
        AdvanceFrames(20);
        Tap("TotemWatchAdPopup/Window/Buttons/Video");
        WatchFor(seconds);
    }
    REQUIRE(Hero().SkillControl->GetAllSkills().size() == skills + 1);
    CHECK(Hero().SkillControl->GetAllSkills().back()->SkillEnum ==
          (isHealth ? Skills::MaxHP : Skills::WeaponPowerMajor));
    CheckGameContinues();
    CHECK(Sound::CategoryVolume("Music") > quietVolume);
}

TEST_CASE_FIXTURE(Stage,
                  "The totem still gives something if its video turns out to be unavailable") {
    services.device.options = {.isUnattended = true, .answers = {"NO"}};
    ScreenControl::Instance->ShowScreen("TotemWatchAdPopup");
    AdvanceFrames(20);
    const SceneObject& buttons = *Scenes::Find("TotemWatchAdPopup")->FindChild("Window/Buttons");
    CHECK_FALSE(buttons.FindChild("Health")->IsActive());
    CHECK_FALSE(buttons.FindChild("Attack")->IsActive());
    Tap("TotemWatchAdPopup/Window/Buttons/Video");
    bool isHealth = buttons.FindChild("Health")->IsActive();
    Tap(isHealth ? "TotemWatchAdPopup/Window/Buttons/Health"
                 : "TotemWatchAdPopup/Window/Buttons/Attack");
    CheckGameContinues();
}

TEST_CASE_FIXTURE(Stage, "A video replaces the offered skills, but only once") {
    NewLevelUpScreenRegular& screen = *NewLevelUpScreenRegular::Instance;
    ScreenControl::Instance->ShowScreen("LevelUpScreen");
    screen.InitializeScreen();
    AdvanceFrames(180);
    std::vector<std::string> first = screen.GetActiveSkills();
    Tap("LevelUpScreen/Video");
    WatchFor(length + 1);
    CHECK(screen.GetActiveSkills() != first);
    CHECK_FALSE(Scenes::Find("LevelUpScreen")->FindChild("Video")->IsActive());
    AdvanceFrames(180);
    Tap("LevelUpScreen/Cards/2");
    CHECK(NameOf(Hero().SkillControl->GetAllSkills().back()->SkillEnum) ==
          screen.GetActiveSkills()[1]);
    CheckGameContinues();
}
