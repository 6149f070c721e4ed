#include "engine/Input.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Slider.h"
#include "game/services/MusicSettingsController.h"
#include "game/services/PageTrial.h"
#include "game/services/PopupManager.h"
#include "tests/game/backend/TestSession.h"

static void Tap(const char* path) {
    Input::PostTap(path);
    AdvanceFrame();
}

TEST_CASE("The settings switch music and sounds, tell who one is, and lead to the languages") {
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
    Tap("SettingsScreen/Music/Switch");
    CHECK_FALSE(sounds.musicActive);
    CHECK(sounds.soundActive);
    CHECK(page->FindChild("Music/State")->Get<Label>()->GetText() == "Off");
    volume->SetValue(0.9f);  // as long as music is off nothing follows the slider
    CHECK(Preferences::GetFloat("MusicVolume") == doctest::Approx(0.4f));
    CHECK_FALSE(volume->isInteractable);

    Tap("SettingsScreen/Buttons/Language");
    CHECK(PopupManager::Instance->CurrentlyActivePopup()->object->name == "ChangeLanguagePopup");
    AdvanceFrames(40);
    Tap("ChangeLanguagePopup/Close");
    CHECK(PopupManager::Instance->CurrentlyActivePopup()->object->name == "SettingsScreen");
}
