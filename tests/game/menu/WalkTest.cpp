#include "engine/canvas/Label.h"
#include "game/services/MenuCover.h"
#include "tests/game/menu/Walker.h"

TEST_CASE_FIXTURE(Walker,
                  "Pressing every button in the menu reaches all of its screens without errors") {
    for (int i = 0; i < 1200; ++i) Press();
    for (std::string name : std::initializer_list<std::string>{
             "WorldScreen", "EquipmentScreen", "SettingsScreen", "ChangeNamePopup",
             "ChangeLanguagePopup", "HelpPopup", "Levels Popup", "Lucky Charms Popup",
             "EnergyPopup", "PowerUpPopup", "ItemPanel", "Upgrade_Material_Popup",
             "CharacterSelectPopup", "ChapterMap"}) {
        CAPTURE(name);
        CHECK(seen.contains(name));
    }
    for (const std::string& error : errors) FAIL_CHECK(error);
}

TEST_CASE_FIXTURE(Walker,
                  "Hasty presses and late replies leave the menu usable and the balances right") {
    framesBetween = 4;
    backend->isSlow = true;
    for (int i = 0; i < 1500; ++i) {
        Press();
        if (i % 25 == 0) backend->ReleaseReplies();
        if (i % 100 == 60) {
            for (bool isDown : {true, false}) {
                Input::PostKey(Key::Escape, isDown);
                AdvanceFrames(2);
            }
            AdvanceFrames(80);
        }
    }
    backend->isSlow = false;
    backend->ReleaseReplies();
    AdvanceFrames(60);
    LeaveRun();
    auto isOpen = [] {  // a late reward, or one popup over another
        return MenuCover::IsMenuCovered || PopupManager::Instance->CurrentlyActivePopup();
    };
    for (int presses = 0; isOpen() && presses < 8; ++presses) {
        for (bool isDown : {true, false}) Input::PostKey(Key::Escape, isDown);
        AdvanceFrames(200);
    }
    CHECK_FALSE(PopupManager::Instance->CurrentlyActivePopup());
    CHECK_FALSE(GameSettings::DisableMapDragAndTap);
    using GamesparksData::PlayerData;
    Json stored = Json::Parse(*ReadFile(folder + "/backend/player.json"), "player")["Balances"];
    CHECK(PlayerData.Diamonds == stored["currency1"].Int());
    CHECK(PlayerData.Coins == stored["currency2"].Int());
    CHECK(PlayerData.Energy == stored["currency3"].Int());
    for (const std::string& error : errors) FAIL_CHECK(error);
}

static std::map<std::string, std::string> LabelTextsByPath() {
    std::map<std::string, std::string> words;
    for (Label* label : Scenes::FindAll<Label>()) {
        std::string text = label->GetText();
        std::erase_if(text, [](char c) { return c >= '0' && c <= '9'; });  // timers keep running
        words[Walker::PathOf(*label->object)] = text;
    }
    return words;
}

TEST_CASE_FIXTURE(Walker, "Changing the language updates every page and popup at once") {
    GamesparksData::PlayerData.Language = "DE";
    LocalizationController::SetLanguage(LanguageCodes::DE);
    for (const char* filledWhenOpened : {"DailyGiftScreen", "StarterPackPopup"})
        PopupManager::Instance->ShowPopup(filledWhenOpened);
    AdvanceFrames(70);
    std::map<std::string, std::string> changed = LabelTextsByPath();
    Scenes::Load("MenuScene");
    AdvanceFrames(70);
    for (auto& [path, words] : LabelTextsByPath()) {
        CAPTURE(path);
        if (changed.contains(path)) CHECK(changed[path] == words);
    }
}
