#include "engine/Content.h"
#include "engine/Screen.h"
#include "engine/canvas/Rect.h"
#include "game/GameSettings.h"
#include "game/economy/rewards/CoinAndDiamondScreen.h"
#include "game/economy/shop/StarterPackPopup.h"
#include "game/menu/ButtonControl.h"
#include "game/services/MenuCover.h"
#include "tests/game/menu/Menu.h"
#include "tests/game/platform/RecordingDevice.h"

namespace {
// The menu with its popups, on a device whose dialogs the test can answer.
class Popups : public Menu {
public:
    static void Open(const char* popup) {
        PopupManager::Instance->ShowPopup(popup);
        AdvanceFrames(40);
    }
    static void PressEscape() {
        for (bool isDown : {true, false}) {
            Input::PostKey(Key::Escape, isDown);
            AdvanceFrames(3);
        }
    }
    static bool IsMenuIdle() {
        AdvanceFrames(40);
        return Popup().empty() && !GameSettings::DisableMapDragAndTap &&
               Scenes::Find("Popups")->Get<CanvasGroup>()->opacity == 0;
    }
    // Swipes sideways by a fraction of the screen width.
    static void Swipe(float distance) {
        for (int step = 0; step <= 20; ++step) {
            Input::PostTouch(0, {0.5f + distance * (float(step) / 20 - 0.5f), 0.55f}, true);
            AdvanceFrame();
        }
        Input::PostTouch(0, {0.5f + distance / 2, 0.55f}, false);
        AdvanceFrames(60);
    }
    RecordingDevice device;
};
}  // namespace

TEST_CASE_FIXTURE(Popups, "Escape closes all popups and asks whether to quit") {
    Tap("WorldScreen/Settings");
    Tap("SettingsScreen/Buttons/Language");
    PressEscape();
    CHECK(IsMenuIdle());
    REQUIRE(device.Dialogs() == 1);
    device.Press("No");
    CHECK_FALSE(IsQuitting());
    PressEscape();
    CHECK(device.Dialogs() == 1);
    PressEscape();  // only closes the dialog
    CHECK(device.Dialogs() == 0);
    PressEscape();
    device.Press("Yes");
    CHECK(IsQuitting());
}

TEST_CASE_FIXTURE(Popups, "Escape doesn't ask whether to quit while a run is starting") {
    Scenes::FindFirst<ButtonControl>()->OnPlayButtonClick();
    PressEscape();
    CHECK(device.Dialogs() == 0);
    AdvanceFrames(90);
    CHECK(Scenes::ActiveName() != "MenuScene");
}

TEST_CASE_FIXTURE(Popups, "Escape closes a reward without asking whether to quit") {
    CoinAndDiamondScreen::ShowReward("Gem", "Gems", 2);
    SceneObject* card = Scenes::Find("RewardScreen")->FindChild("Screen");
    for (int i = 0; i < 60 && card->IsActive(); ++i) {
        PressEscape();
        CHECK(device.Dialogs() == 0);
    }
    CHECK_FALSE(card->IsActive());
}

TEST_CASE_FIXTURE(Popups,
                  "Escape claims the free energy, and leaves the starter pack in the shop") {
    int energy = GamesparksData::PlayerData.Energy;
    Open("FreeEnergyPopup");
    PressEscape();
    CHECK(GamesparksData::PlayerData.Energy == energy + 20);
    while (MenuCover::IsMenuCovered) PressEscape();  // the reward card
    Open("StarterPackPopup");
    PressEscape();
    CHECK(StarterPackPopup::IsInShop());
    CHECK(IsMenuIdle());
    CHECK(device.Dialogs() == 0);
}

TEST_CASE_FIXTURE(Popups, "Escape closes the settings together with an open list of choices") {
    Tap("WorldScreen/Settings");
    AdvanceFrames(40);
    Tap("SettingsScreen/Graphics/Quality");
    SceneObject* quality = Scenes::Find("SettingsScreen")->FindChild("Graphics/Quality");
    REQUIRE_FALSE(quality->FindChild("List"));  // while open, it lies above everything else
    PressEscape();
    CHECK(quality->FindChild("List"));
}

TEST_CASE_FIXTURE(Popups, "Escape while typing a name only ends the typing") {
    Open("ChangeNamePopup");
    Tap("ChangeNamePopup/Name");
    PressEscape();
    CHECK(Popup() == "ChangeNamePopup");
    PressEscape();
    CHECK(Popup().empty());
    CHECK(device.Dialogs() == 1);
}

TEST_CASE_FIXTURE(Popups, "Opening a popup that doesn't exist changes nothing") {
    PopupManager::Instance->ShowPopup("NoSuchPopup");
    PopupManager::Instance->ShowPopupOnly("NoSuchPopup");
    CHECK(IsMenuIdle());
    Open("HelpPopup");
    PopupManager::Instance->ShowPopup("NoSuchPopup");
    CHECK(Popup() == "HelpPopup");
}

TEST_CASE_FIXTURE(
    Popups, "Every popup closes with its cross, and a tap outside returns to the popup below") {
    static constexpr Vector2 outside{0.5f, 0.02f};
    auto tapOutside = [] {
        for (bool isDown : {true, false}) Input::PostTouch(0, outside, isDown);
        AdvanceFrames(3);
    };
    for (const std::string& name : Content::Names("templates/popups")) {
        SceneObject& popup = *Scenes::Find(name);
        bool handlesTap = !popup.Get<CustomScreen>()->tapOutside.operation.empty();
        if (handlesTap || name == "SettingsScreen") continue;  // the settings are the popup below
        bool fillsScreen = Rect::Of(popup)->Contains(outside * Screen::Size());
        CAPTURE(name);
        Open(name.c_str());
        Tap((name + "/Close").c_str());
        CHECK(IsMenuIdle());

        Open("SettingsScreen");
        PopupManager::Instance->ShowPopupOnly(name);
        AdvanceFrames(40);
        CHECK(Popup() == name);
        fillsScreen ? Tap((name + "/Close").c_str()) : tapOutside();
        AdvanceFrames(40);
        CHECK(Popup() == "SettingsScreen");
        CHECK(popup.Get<CanvasGroup>()->opacity == 0);
        tapOutside();
        CHECK(IsMenuIdle());
    }
}

TEST_CASE_FIXTURE(Popups, "A notice disappears without closing what the player has opened since") {
    auto isNoticeSeen = [] {
        return PopupManager::Instance->InsufficientGems->object->Get<CanvasGroup>()->opacity > 0;
    };
    Open("EnergyPopup");
    PopupManager::Instance->ShowInsufficientDiamondsNotification();
    AdvanceFrames(40);
    CHECK(isNoticeSeen());
    Open("SettingsScreen");
    CHECK_FALSE(isNoticeSeen());
    AdvanceFrames(40);
    CHECK(Popup() == "SettingsScreen");
    PopupManager::Instance->ShowPopupOnly("HelpPopup");
    AdvanceFrames(90);
    CHECK(Popup() == "HelpPopup");
    PopupManager::Instance->ShowInsufficientDiamondsNotification();
    AdvanceFrames(70);
    CHECK(IsMenuIdle());
    CHECK_FALSE(isNoticeSeen());
}

TEST_CASE_FIXTURE(Popups,
                  "Popups opened from the settings cover them, and return to them when closed") {
    Tap("WorldScreen/Settings");
    AdvanceFrames(40);
    for (auto [button, popup] : {std::pair{"Language", "ChangeLanguagePopup"},
                                 {"Name", "ChangeNamePopup"},
                                 {"Help", "HelpPopup"}}) {
        CAPTURE(popup);
        Tap(Text("SettingsScreen/Buttons/", button).c_str());
        AdvanceFrames(40);
        CHECK(Popup() == popup);
        Tap(Text(popup, "/Close").c_str());
        CHECK(Popup() == "SettingsScreen");
        AdvanceFrames(40);
    }
    Tap("SettingsScreen/Buttons/Name");
    AdvanceFrames(40);
    Tap("SettingsScreen/Close");  // outside the upper popup, but covered by it
    CHECK(Popup() == "SettingsScreen");
}

TEST_CASE_FIXTURE(Popups, "The help popup leads to its pages and back") {
    Tap("WorldScreen/Settings");
    AdvanceFrames(40);
    Tap("SettingsScreen/Buttons/Help");
    for (auto [choice, page] :
         {std::pair{"Levels", "Levels Popup"}, {"Charms", "Lucky Charms Popup"}}) {
        AdvanceFrames(40);
        Tap(Text("HelpPopup/", choice).c_str());
        CHECK(Popup() == page);
        AdvanceFrames(40);
        Tap(Text(page, "/Back").c_str());
        CHECK(Popup() == "HelpPopup");
    }
    AdvanceFrames(40);
    Tap("HelpPopup/Close");
    CHECK(Popup() == "SettingsScreen");
}

TEST_CASE_FIXTURE(Popups, "The lucky charm pages follow the finger and snap into place") {
    Open("Lucky Charms Popup");
    SceneObject* popup = Scenes::Find("Lucky Charms Popup");
    auto page = [&] {
        float offset = popup->FindChild("Window/Strip")->LocalPosition().x;
        bool isSecond = popup->FindChild("Full")->LocalPosition().x > 0;
        CHECK(offset == (isSecond ? -820 : 0));
        return 1 + isSecond;
    };
    struct {
        float pageWidths;
        int page;
    } const swipes[] = {{-0.4f, 1}, {-0.65f, 2}, {-0.2f, 2}, {0.1f, 1}, {0.3f, 1}, {-0.65f, 2}};
    for (auto [pageWidths, expected] : swipes) {
        CAPTURE(pageWidths);
        Swipe(pageWidths * 820 / 1080);
        CHECK(page() == expected);
    }
    Tap("Lucky Charms Popup/Close");
    AdvanceFrames(40);
    Open("Lucky Charms Popup");
    CHECK(page() == 1);
}
