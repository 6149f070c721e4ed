#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "engine/canvas/TextField.h"
#include "game/menu/ChangeNamePopup.h"
#include "game/services/LocalizationController.h"
#include "game/services/NameColors.h"
#include "tests/game/menu/Menu.h"

using GamesparksData::PlayerData;

namespace {
class Name : public Menu {
public:
    void Open() {
        AdvanceFrames(40);
        if (Popup().empty()) Tap("WorldScreen/Settings");
        AdvanceFrames(40);
        Tap("SettingsScreen/Buttons/Name");
        AdvanceFrames(40);
        REQUIRE(Popup() == "ChangeNamePopup");
    }
    void Apply(const char* name) {
        popup->FindChild("Name")->Get<TextField>()->SetText(name);
        Tap("ChangeNamePopup/Apply");
        AdvanceFrames(5);
    }
    int ChosenColor() const {
        int chosen = -1;
        for (ColorButton* button : popup->GetAllInChildren<ColorButton>())
            if (button->object->FindChild("Chosen")->IsActive()) {
                CHECK(chosen == -1);
                chosen = button->ColorID();
            }
        return chosen;
    }
    Label& Line(const char* part) const { return *popup->FindChild(part)->Get<Label>(); }

    SceneObject* popup = Scenes::Find("ChangeNamePopup");
};
}  // namespace

TEST_CASE_FIXTURE(Name, "A name colour is saved at once, a name only when it is applied") {
    Open();
    Tap("ChangeNamePopup/Colors/3");
    AdvanceFrames(5);
    CHECK(PlayerData.DisplayNameColor == 3);
    CHECK(Popup() == "ChangeNamePopup");
    CHECK(Line("Present/Name").color == NameColors::Of(3));
    Apply("Ada <color=red>");
    CHECK(Popup() == "ChangeNamePopup");
    CHECK_FALSE(Line("Error").GetText().empty());
    Apply("Ada");
    CHECK(Popup() == "SettingsScreen");
    CHECK(PlayerData.DisplayName == "Ada");
    CHECK(PlayerData.DisplayNameColor == 3);
    Open();
    CHECK(Line("Error").GetText().empty());
    CHECK(Line("Present/Name").GetText() == "Ada");
    Apply("");  // keeps the old one
    CHECK(Popup() == "SettingsScreen");
    CHECK_FALSE(Sent("SET_DISPLAY_NAME").back()["DATA"]["IsChangingName"].Bool());
    CHECK(PlayerData.DisplayName == "Ada");
}

TEST_CASE_FIXTURE(Name, "Late replies don't undo what the player has done in the meantime") {
    Open();
    backend->isSlow = true;
    auto answer = [&] {
        auto kept = std::exchange(backend->heldReplies, {});
        REQUIRE_FALSE(kept.empty());
        kept.front()();
        backend->heldReplies.assign(kept.begin() + 1, kept.end());
    };
    Tap("ChangeNamePopup/Colors/3");
    Tap("ChangeNamePopup/Colors/5");
    answer();
    CHECK(ChosenColor() == 5);
    answer();
    CHECK(PlayerData.DisplayNameColor == 5);
    Apply("Ada");
    Apply("Bob");  // ignored until the reply arrives
    CHECK(Sent("SET_DISPLAY_NAME").size() == 1);
    Tap("ChangeNamePopup/Close");
    AdvanceFrames(40);
    PopupManager::Instance->ShowPopup("HelpPopup");
    answer();
    CHECK(PlayerData.DisplayName == "Ada");
    CHECK(Popup() == "HelpPopup");
    Tap("HelpPopup/Close");
    Open();
    Apply("Bob");
    CHECK(Sent("SET_DISPLAY_NAME").size() == 2);
}

TEST_CASE_FIXTURE(Name, "A name that is already taken is refused with a message") {
    Open();
    backend->answers["SET_DISPLAY_NAME"] = {
        .HasErrors = true, .Errors = {{"ERROR", "PLAYER NAME ALREADY EXISTS"}}, .ScriptData = {}};
    Apply("Bob");
    CHECK(Popup() == "ChangeNamePopup");
    CHECK(Line("Error").GetText() == "PLAYER NAME ALREADY EXISTS");
    CHECK(popup->FindChild("Name")->Get<TextField>()->GetText().empty());
}

TEST_CASE_FIXTURE(Name,
                  "A new name and colour are saved even if the menu closes before the reply") {
    Open();
    popup->FindChild("Name")->Get<TextField>()->SetText("Ada");
    Tap("ChangeNamePopup/Colors/3");
    Send(*popup, "OnApplyButtonClick", {});
    REQUIRE(PlayerData.DisplayName != "Ada");
    popup->Destroy();
    AdvanceFrames(5);
    CHECK(PlayerData.DisplayName == "Ada");
    CHECK(PlayerData.DisplayNameColor == 3);
}

TEST_CASE_FIXTURE(Name, "The first colour replaces one that no longer exists") {
    PlayerData.DisplayNameColor = 77;
    PlayerData.DisplayName = "<color=red>Eve";
    Open();
    CHECK(ChosenColor() == 0);
    LocalizationController::SetLanguage(LanguageCodes::DE);
    CHECK(Line("Present/Title").GetText() ==
          LocalizationController::GetText("Current_Name", LanguageCodes::DE) + ":");
    LocalizationController::SetLanguage(LanguageCodes::EN);
    // Markup in a name is shown as plain text.
    Label& name = Line("Present/Name");
    float width = name.TextSize().x;
    CHECK(Rect::Of(*name.object)->Width() == doctest::Approx(width));
    name.SetText("Eve");
    CHECK(width > 2 * name.TextSize().x);
}

TEST_CASE_FIXTURE(Name, "A name chosen in the first run is kept until the player has a profile") {
    Open();
    Tap("ChangeNamePopup/Colors/5");
    popup->FindChild("Name")->Get<TextField>()->SetText("Zoe");
    ChangeNamePopup::Instance->OnApplyButtonClickTutorial();
    CHECK(ChangeNamePopup::SelectedNameTutorial == "Zoe");
    GamesparksAuthenticationManager::GamesparksAuthenticatedTutorial = true;
    ChangeNamePopup::CheckNameAvailabiltyTutorial();
    AdvanceFrames(5);
    CHECK(PlayerData.DisplayName == "Zoe");
    CHECK(PlayerData.DisplayNameColor == 5);
    popup->FindChild("Name")->Get<TextField>()->SetText("  ");
    ChangeNamePopup::Instance->OnApplyButtonClickTutorial();
    CHECK(ChangeNamePopup::SelectedNameTutorial == "Guest");
}

TEST_CASE_FIXTURE(Name,
                  "The first name survives if the game closes before the backend receives it") {
    popup->FindChild("Name")->Get<TextField>()->SetText("Zoe");
    ChangeNamePopup::Instance->OnApplyButtonClickTutorial();
    AdvanceFrame();
    for (int start : {1, 2}) {
        CAPTURE(start);
        Restart();
        REQUIRE(ReachMenu());
        AdvanceFrames(5);
        CHECK(PlayerData.DisplayName == "Zoe");
        CHECK(Sent("CHECK_NAME_AVAILABILTY").size() == (start == 1 ? 1 : 0));
    }
}
