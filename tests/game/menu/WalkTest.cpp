#include "engine/Content.h"
#include "engine/Input.h"
#include "engine/Screen.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Rect.h"
#include "engine/canvas/ScrollView.h"
#include "game/menu/MenuCover.h"
#include "game/menu/ScreenScroll.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"
#include "tests/game/backend/TestSession.h"

namespace {
// Somebody who has things, and presses whatever stands on the screen: rather what he has pressed
// less often.
class Walker : public TestSession {
public:
    Walker() {
        std::string file = folder + "/backend/player.json";
        REQUIRE(WriteFile(file, *ReadFile(Content::Folder() + "/players/rich.json")));
        backend = std::make_unique<WatchedBackend>(
            EmbeddedBackend::Options{.file = file,
                                     .clock = [this] { return now; },
                                     .seed = 5,
                                     .isReceiptGenuine = services.store.ReceiptCheck(),
                                     .country = "BR"});
        BackendService::Instance = backend.get();
        listener = AddLogListener([this](LogLevel level, const std::string& line) {
            if (level == LogLevel::Error) errors.push_back(pressed + ": " + line);
        });
        REQUIRE(ReachMenu());
        AdvanceFrames(60);
    }
    ~Walker() {
        RemoveLogListener(listener);
        LocalizationController::SetLanguage(LanguageCodes::EN);
    }

    void Press() {
        float end = ++presses / 30 % 2 == 0 ? 1 : 0;  // of every list: the upper or the lower one
        for (ScrollView* list : Scenes::FindAll<ScrollView>()) list->SetPosition({0, end});
        Button* next = LeastPressed();
        for (int i = 0; !next && i < 5;
             ++i) {  // while a notice stands there, or a run is asked for
            AdvanceFrames(20);
            backend->LetAnswersGo();
            next = LeastPressed();
        }
        REQUIRE(next);
        pressed = PathOf(*next->object);
        ++times[pressed];
        Vector2 place = CenterOf(*next), screen = Screen::Size();
        for (bool isDown : {true, false}) {
            Input::PostTouch(0, {place.x / screen.x, place.y / screen.y}, isDown);
            AdvanceFrame();
        }
        AdvanceFrames(framesBetween);
        LeaveRun();
        Note();
    }
    static void LeaveRun() {
        if (Scenes::ActiveName() == "MenuScene") return;
        Scenes::Load("MenuScene");
        AdvanceFrames(60);
    }

    std::set<std::string> seen;  // pages and popups
    std::vector<std::string> errors;
    int framesBetween = 40;

private:
    Button* LeastPressed() {
        Button* least = nullptr;
        for (Button* button : Scenes::FindAll<Button>())
            if (CanBePressed(*button) && (!least || Times(*button) < Times(*least))) least = button;
        return least;
    }
    static Vector2 CenterOf(const Button& button) {
        const Rect& rect = *Rect::Of(*button.object);
        return rect.ToScreen(rect.Center());
    }
    static bool CanBePressed(const Button& button) {
        if (!button.isInteractable || !IsInteractable(*button.object)) return false;
        std::vector<SceneObject*> parts = Touches::PartsAt(CenterOf(button));
        const SceneObject* top = parts.empty() ? nullptr : parts.front();
        while (top && top != button.object) top = top->Parent();
        return top;
    }
    static std::string PathOf(const SceneObject& object) {
        return object.Parent() ? PathOf(*object.Parent()) + "/" + object.name : object.name;
    }
    int Times(const Button& button) { return times[PathOf(*button.object)]; }
    void Note() {
        seen.insert(ScreenScroll::Instance->GetCurrentlyActiveScreen()->name);
        if (CustomScreen* popup = PopupManager::Instance->CurrentlyActivePopup())
            seen.insert(popup->object->name);
    }

    std::map<std::string, int> times;
    int presses = 0;
    std::string pressed;
    int listener;
};
}  // namespace

TEST_CASE_FIXTURE(Walker, "Pressing everything in the menu opens all of it, without an error") {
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

TEST_CASE_FIXTURE(Walker, "Hasty presses and late answers leave the menu as it was") {
    framesBetween = 4;
    backend->isSlow = true;
    for (int i = 0; i < 1500; ++i) {
        Press();
        if (i % 25 == 0) backend->LetAnswersGo();
        if (i % 100 == 60) {
            for (bool isDown : {true, false}) {
                Input::PostKey(Key::Escape, isDown);
                AdvanceFrames(2);
            }
            AdvanceFrames(80);
        }
    }
    backend->isSlow = false;
    backend->LetAnswersGo();
    AdvanceFrames(60);
    LeaveRun();
    for (int presses = 0; MenuCover::IsMenuCovered && presses < 5; ++presses) {  // a late crate
        for (bool isDown : {true, false}) Input::PostKey(Key::Escape, isDown);
        AdvanceFrames(200);
    }
    Input::PostKey(Key::Escape, true);
    AdvanceFrames(120);
    CHECK_FALSE(PopupManager::Instance->CurrentlyActivePopup());
    CHECK_FALSE(GameSettings::DisableMapDragAndTap);
    using GamesparksData::PlayerData;
    Json stored = Json::Parse(*ReadFile(folder + "/backend/player.json"), "player")["Balances"];
    CHECK(PlayerData.Diamonds == stored["currency1"].Int());
    CHECK(PlayerData.Coins == stored["currency2"].Int());
    CHECK(PlayerData.Energy == stored["currency3"].Int());
    for (const std::string& error : errors) FAIL_CHECK(error);
}
