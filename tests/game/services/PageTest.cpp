#include "engine/Input.h"
#include "engine/canvas/Brush.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Slider.h"
#include "engine/sound/SoundLog.h"
#include "game/economy/shop/PriceTag.h"
#include "game/services/GenericPopup.h"
#include "game/services/LocalizationController.h"
#include "game/services/MusicSettingsController.h"
#include "game/services/PageTrial.h"
#include "game/services/PopupManager.h"
#include "tests/game/backend/TestSession.h"

static void Tap(const char* path) {
    Input::PostTap(path);
    AdvanceFrame();
}

TEST_CASE("The settings switch music and sound, show the player's ID and lead to the languages") {
    TestSession session;
    PageTrial::Start("SettingsScreen");
    for (int i = 0; i < 300 && Scenes::ActiveName() != "PageTrial"; ++i) AdvanceFrame();
    AdvanceFrames(60);
    auto& sounds = *MusicSettingsController::Instance;
    SceneObject* page = PopupManager::Instance->object->FindChild("All/SettingsScreen");
    auto* volume = page->FindChild("Music/Slider")->Get<Slider>();
    CHECK(page->FindChild("PlayerID")
              ->Get<Label>()
              ->GetText()
              .starts_with("Player ID: " + GamesparksData::PlayerID));

    volume->SetValue(0.4f);
    CHECK(Preferences::GetFloat("MusicVolume") == doctest::Approx(0.4f));
    page->FindChild("Sound/Slider")->Get<Slider>()->SetValue(0.7f);
    CHECK(Preferences::GetFloat("SoundVolume") == doctest::Approx(0.7f));
    Tap("SettingsScreen/Music/Switch");
    CHECK_FALSE(sounds.musicActive);
    CHECK(sounds.soundActive);
    CHECK(page->FindChild("Music/State")->Get<Label>()->GetText() == "Off");
    volume->SetValue(0.9f);  // ignored while the music is off
    CHECK(Preferences::GetFloat("MusicVolume") == doctest::Approx(0.4f));
    CHECK_FALSE(volume->isInteractable);

    Tap("SettingsScreen/Buttons/Language");
    CHECK(PopupManager::Instance->CurrentlyActivePopup()->object->name == "ChangeLanguagePopup");
    AdvanceFrames(40);
    Tap("ChangeLanguagePopup/Languages/DE");  // the settings are underneath
    Tap("ChangeLanguagePopup/Apply");
    CHECK(page->FindChild("Music/State")->Get<Label>()->GetText() == "Aus");
    CHECK(PopupManager::Instance->CurrentlyActivePopup()->object->name == "SettingsScreen");

    AdvanceFrames(2);
    session.Restart();
    REQUIRE(session.ReachMenu());
    AdvanceFrames(60);
    CHECK(LocalizationController::Language == LanguageCodes::DE);
    CHECK_FALSE(MusicSettingsController::Instance->musicActive);
    CHECK(MusicSettingsController::Instance->soundActive);
    LocalizationController::SetLanguage(LanguageCodes::EN);
}

TEST_CASE("A price the player can't afford is red, and shakes when tapped") {
    TestSession session;
    PageTrial::Start("PriceButton");
    for (int i = 0; i < 300 && Scenes::ActiveName() != "PageTrial"; ++i) AdvanceFrame();
    AdvanceFrames(2);
    auto* price = Scenes::Find("PriceButton")->Get<PriceTag>();
    auto* label = price->object->GetInChildren<Label>();
    CHECK(label->GetText().empty());  // no price has been set
    Tap("PriceButton");
    CHECK(session.log.Has("PriceButton shows no price"));
    GamesparksData::PlayerData.Tickets = 5;
    auto isWhite = [&](int amount) {
        price->Set(CurrencyType::Ticket, amount);
        AdvanceFrame();
        return label->color == Color::FromHex(0xFFFFFF);
    };
    CHECK_FALSE(isWhite(6));
    CHECK(label->GetText() == "x6");
    CHECK(isWhite(5));
    CHECK(isWhite(0));
    CHECK(label->GetText() == "Free");
    auto leftEdge = [&] {
        Brush brush = label->object->GetInParents<Canvas>()->Paint(1, {1080, 1920});
        return brush.vertices.back().place.x;
    };
    for (int amount : {5, 6}) {
        price->Set(CurrencyType::Ticket, amount);
        AdvanceFrames(30);
        float resting = leftEdge();
        Tap("PriceButton");
        AdvanceFrames(2);
        CHECK((std::abs(leftEdge() - resting) > 3) == (amount == 6));
    }
}

TEST_CASE("Hasty taps on or outside the free energy popup give the energy only once") {
    TestSession session;
    auto count = [&](const char* event) {
        return std::ranges::count(session.backend->exchanges, event,
                                  &RecordingBackend::Exchange::event);
    };
    PageTrial::Start("FreeEnergyPopup");
    for (int i = 0; i < 300 && Scenes::ActiveName() != "PageTrial"; ++i) AdvanceFrame();
    AdvanceFrames(3);
    int energy = GamesparksData::PlayerData.Energy;
    SUBCASE("its button, tapped by two fingers while the popup is still opening") {
        for (bool isDown : {true, false})
            for (int finger : {0, 1}) Input::PostTouch(finger, {0.5f, 0.27f}, isDown);
        AdvanceFrames(2);
        Tap("FreeEnergyPopup/Claim");
        Tap("FreeEnergyPopup/Claim");
    }
    SUBCASE("a tap outside the popup") {
        AdvanceFrames(60);
        for (int i = 0; i < 2; ++i) {
            Input::PostTouch(0, {0.5f, 0.02f}, true);
            Input::PostTouch(0, {0.5f, 0.02f}, false);
            AdvanceFrames(2);
        }
    }
    AdvanceFrames(60);
    CHECK(count("CREDIT_CURRENCY") == 1);
    CHECK(count("HAS_COLLECTED_FREE_ENERGY") == 1);
    CHECK(GamesparksData::PlayerData.Energy == energy + 20);
    CHECK(Scenes::Find("Popups")->Get<CanvasGroup>()->opacity == 0);
}

TEST_CASE("A message popup shows its text and closes with either button, each time it opens") {
    TestSession session;
    PageTrial::Start("GenericPopup");
    for (int i = 0; i < 300 && Scenes::ActiveName() != "PageTrial"; ++i) AdvanceFrame();
    AdvanceFrames(2);
    SceneObject* message = PopupManager::Instance->object->FindChild("All/GenericPopup");
    SoundLog::Clear();
    static int opened;
    opened = 0;
    message->Get<CustomScreen>()->shown.Add(+[] { ++opened; });
    for (const char* button : {"GenericPopup/Close", "GenericPopup/Ok"}) {
        PopupManager::Instance->ShowPopup("GenericPopup");
        GenericPopup::Instance->InitializePopup("Welcome", "You are signed in",
                                                [] { PopupManager::Instance->HideAllPopups(); });
        AdvanceFrames(3);
        CHECK(message->LocalScale().x < 0.99f);  // still growing
        AdvanceFrames(57);
        CHECK(message->LocalScale().x == 1);
        CHECK(message->Get<CanvasGroup>()->opacity == 1);
        CHECK(message->FindChild("Header/Text")->Get<Label>()->GetText() == "Welcome");
        Tap(button);
        Tap(button);  // already closing
        AdvanceFrames(60);
        CHECK(Scenes::Find("Popups")->Get<CanvasGroup>()->opacity == 0);
    }
    CHECK(opened == 2);
    CHECK_FALSE(Scenes::Find("Bars"));  // only pages have them
    CHECK(SoundLog::Count("ButtonClick") == 2);
}
