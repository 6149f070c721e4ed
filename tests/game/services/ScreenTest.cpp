#include <doctest/doctest.h>

#include "engine/Clock.h"
#include "engine/Frame.h"
#include "engine/Input.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/InternetConnectionCheck.h"
#include "game/services/GenericPopup.h"
#include "game/services/LanguageButtonControl.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"

// The gallery's screens: "HomeScreen" and "WorldScreen", and popups over them.
namespace {
struct Screens {
    Screens() {
        StartOver();
        Scenes::Load("GalleryScreens");
        AdvanceFrames(2);
        LocalizationController::SetLanguage(LanguageCodes::EN);
    }
    ~Screens() {
        SetTimeScale(1);
        LocalizationController::Language = LanguageCodes::EN;
        StartOver();
    }
    static float Opacity(const char* name) {
        return Scenes::Find(name)->Get<CanvasGroup>()->opacity;
    }
    static void Tap(Vector2 position) {
        Input::PostTouch(0, position, true);
        AdvanceFrame();
        Input::PostTouch(0, position, false);
        AdvanceFrame();
    }
    PopupManager& Popups() const { return *PopupManager::Instance; }
};

struct Profile {  // of a player who is signed in, but whose requests go nowhere
    Profile() { InternetConnectionCheck::HasInternet = false; }
    ~Profile() {
        InternetConnectionCheck::HasInternet = hadInternet;
        GamesparksAuthenticationManager::GamesparksInitialized = false;
        GamesparksData::PlayerData = {};
    }
    bool hadInternet = InternetConnectionCheck::HasInternet;
    std::string& language = GamesparksData::PlayerData.Language;
};
}  // namespace

TEST_CASE("Screens fade completely, and fade in even while time is stopped") {
    Screens screens;
    ScreenControl::Instance->ShowScreen("WorldScreen");
    SetTimeScale(0);
    AdvanceFrames(2);
    float partly = screens.Opacity("WorldScreen");
    CHECK(partly > 0);
    CHECK(partly < 1);
    AdvanceFrames(40);
    CHECK(screens.Opacity("WorldScreen") == 1);
    ScreenControl::Instance->HideScreen("WorldScreen");
    CHECK_FALSE(Scenes::Find("WorldScreen")->Get<CanvasGroup>()->isInteractable);  // immediately
    AdvanceFrames(40);
    CHECK(screens.Opacity("WorldScreen") == 1);
    SetTimeScale(1);
    AdvanceFrames(40);
    CHECK(screens.Opacity("WorldScreen") == 0);
}

TEST_CASE("A tap outside a popup closes it, and the one below it returns") {
    Screens screens;
    CHECK_FALSE(Scenes::Find("SettingsScreen")->Get<CanvasGroup>()->blocksTouches);
    screens.Popups().ShowPopup("SettingsScreen");
    AdvanceFrames(40);
    screens.Popups().ShowPopupOnly("HelpPopup");
    AdvanceFrames(40);
    CHECK(screens.Opacity("SettingsScreen") == 1);
    CHECK(GameSettings::DisableMapDragAndTap);
    screens.Tap({0.5f, 0.02f});
    REQUIRE(screens.Popups().CurrentlyActivePopup());
    CHECK(screens.Popups().CurrentlyActivePopup()->object->name == "SettingsScreen");
    AdvanceFrames(40);
    screens.Tap({0.5f, 0.7f});  // a tap on its title doesn't close it
    CHECK(screens.Popups().CurrentlyActivePopup());
    screens.Tap({0.5f, 0.02f});
    CHECK_FALSE(screens.Popups().CurrentlyActivePopup());
    AdvanceFrames(40);
    CHECK(screens.Opacity("Popups") == 0);
    CHECK_FALSE(GameSettings::DisableMapDragAndTap);
}

TEST_CASE("A hasty second tap doesn't reach what was below a popup") {
    Screens screens;
    Vector2 settings{0.917f, 0.948f};  // where the settings button is
    screens.Popups().ShowPopup("HelpPopup");
    AdvanceFrames(40);
    for (int taps = 0; taps < 2; ++taps) screens.Tap(settings);
    CHECK_FALSE(screens.Popups().CurrentlyActivePopup());
    AdvanceFrames(40);
    screens.Tap(settings);
    CHECK(screens.Popups().CurrentlyActivePopup());
}

TEST_CASE("A toast closes every popup along with itself") {
    Screens screens;
    screens.Popups().ShowPopup("SettingsScreen");
    AdvanceFrames(40);
    screens.Popups().ShowInsufficientDiamondsNotification();
    AdvanceFrames(50);
    CHECK(screens.Opacity("Toast") == 1);
    AdvanceFrames(70);
    CHECK(screens.Opacity("Toast") == 0);
    CHECK(screens.Opacity("SettingsScreen") == 0);
}

TEST_CASE("Choosing a language changes every visible text") {
    Screens screens;
    Label* play = Scenes::Find("Play")->GetInChildren<Label>();
    CHECK(play->GetText() == "Play");
    LocalizationController::SetLanguage(LanguageCodes::DE);
    CHECK(play->GetText() == "Spielen");
    LocalizationController::SetLanguage(LanguageCodes::RS);  // no longer supported
    CHECK(play->GetText() == "Play");
    CHECK(LocalizationController::GetSingleText("nothing") == "There's no entry for nothing");
}

TEST_CASE("A capital i keeps its dot in Turkish only") {
    Screens screens;
    CHECK(LocalizationController::ToUpper("iyi ışık") == "IYI IŞIK");
    LocalizationController::SetLanguage(LanguageCodes::TR);
    CHECK(LocalizationController::ToUpper("iyi ışık") == "İYİ IŞIK");
}

TEST_CASE("The chosen language survives a reload of the menu") {
    Screens screens;
    Profile profile;
    GamesparksAuthenticationManager::GamesparksInitialized = true;
    profile.language = "EN";
    Scenes::Find("DE")->Get<LanguageButton>()->Choose();
    Scenes::FindFirst<LanguageButtonControl>()->OnApplyButtonClick();
    Scenes::Load("GalleryScreens");
    AdvanceFrames(3);
    CHECK(Scenes::Find("Play")->GetInChildren<Label>()->GetText() == "Spielen");
}

TEST_CASE("The profile's language is used, or else the device's, adapted to the country") {
    Profile profile;
    struct {
        const char *device, *stored, *country;
        LanguageCodes signedIn, signedOut;
    } const cases[] = {
        {"es_ES.UTF-8", "", "AR", LanguageCodes::ESLA, LanguageCodes::ES},
        {"es_MX", "", "ES", LanguageCodes::ES, LanguageCodes::ES},
        {"pt_BR", "", "BR", LanguageCodes::PTB, LanguageCodes::PT},
        {"tr_TR", "", "TR", LanguageCodes::EN, LanguageCodes::EN},
        {"de_DE", "FR", "DE", LanguageCodes::FR, LanguageCodes::DE},
        {"de_DE", "RS", "DE", LanguageCodes::EN, LanguageCodes::DE},
        {"de_DE", "de", "DE", LanguageCodes::EN, LanguageCodes::DE},
    };
    const char* setting = std::getenv("LC_ALL");
    std::string before = setting ? setting : "";
    for (auto& entry : cases) {
        CAPTURE(entry.device);
        CAPTURE(entry.stored);
        setenv("LC_ALL", entry.device, 1);
        profile.language = entry.stored;
        GamesparksData::PlayerData.Location = entry.country;
        GamesparksAuthenticationManager::GamesparksInitialized = false;
        CHECK(LocalizationController::GetLanguageCode() == entry.signedOut);
        GamesparksAuthenticationManager::GamesparksInitialized = true;
        CHECK(LocalizationController::GetLanguageCode() == entry.signedIn);
    }
    CHECK(profile.language == "EN");  // replaces a code that doesn't exist
    setenv("LC_ALL", before.c_str(), 1);
}
