#include "game/menu/ChangeNamePopup.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/SceneObject.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/TextField.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/backend/Replies.h"
#include "game/onboarding/TutorialManager.h"
#include "game/onboarding/TutorialResources.h"
#include "game/platform/AnalyticsManager.h"
#include "game/services/LocalizationController.h"
#include "game/services/NameColors.h"
#include "game/services/PopupManager.h"
#include "game/services/WaitingSign.h"
#include "game/stage/GameControl.h"

DESCRIBE(ColorButton, Component, _buttonImage, _clickedImage, _colorID, OnButtonClick)
DESCRIBE(ChangeNamePopup, Component, _titleText, _nameText, _errorText, _inputField, applyButton,
         OnApplyButtonClick, OnApplyButtonClickTutorial, ClosePopup)
STARTS_OVER(ChangeNamePopup, SelectedNameTutorial, SelectedColorTutorial)

using Codes = GamesparksShortCodes;
using GamesparksData::PlayerData;

// What the player chose in the first run, until the backend has taken it.
static constexpr const char *UnsentName = "UnsentName", *UnsentColor = "UnsentNameColor";
static const std::string Nameless = "Guest";

Color ColorButton::ButtonColor() const {
    return NameColors::Of(_colorID);
}

void ColorButton::OnFirstFrame() {
    _buttonImage->color = ButtonColor();
}

void ColorButton::OnButtonClick() {
    ChangeNamePopup::Instance->ChangeCurrentlyActiveButton(this);
    if (!TutorialManager::Instance) ChangeNamePopup::Instance->OnColorButtonClick();
}

void ColorButton::SelectButton() {
    _clickedImage->SetActive(true);
}
void ColorButton::DeselectButton() {
    _clickedImage->SetActive(false);
}

void ChangeNamePopup::OnCreate() {
    if (!Instance) Instance = this;
}
void ChangeNamePopup::OnFirstFrame() {
    Initialize();
}
void ChangeNamePopup::OnEnable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Add(this, &ChangeNamePopup::ShowName);
}
void ChangeNamePopup::OnDisable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Remove(this, &ChangeNamePopup::ShowName);
}

void ChangeNamePopup::Initialize() {
    _allButtons.clear();
    if (!IsSignedIn() && !TutorialManager::Instance) return;
    for (ColorButton* button : object->GetAllInChildren<ColorButton>(true)) {
        button->DeselectButton();
        _allButtons[button->ColorID()] = button;
    }
    ShowError("");
    if (IsSignedIn()) {
        ChangeCurrentlyActiveButton(FindColorButton(PlayerData.DisplayNameColor));
    } else {  // a player who restarts boot camp finds their earlier choice
        ChangeCurrentlyActiveButton(FindColorButton(Preferences::GetInt(UnsentColor)));
        std::string name = Preferences::GetText(UnsentName);
        _inputField->SetText(name == Nameless ? "" : name);
        _inputField->hint->Get<Label>()->SetText(Nameless);  // the default name
    }
    ShowName();
}

ColorButton* ChangeNamePopup::FindColorButton(int colorID) const {
    auto found = _allButtons.find(colorID);
    if (found == _allButtons.end()) found = _allButtons.begin();
    return found == _allButtons.end() ? nullptr : found->second.Get();
}

void ChangeNamePopup::ChangeCurrentlyActiveButton(ColorButton* button) {
    if (CurrentlyActiveButton) CurrentlyActiveButton->DeselectButton();
    CurrentlyActiveButton = button;
    if (!button) return;
    button->SelectButton();
    _inputField->label->color = button->ButtonColor();
    if (Label* hint = _inputField->hint->Get<Label>())
        hint->color = button->ButtonColor().WithAlpha(0.5f);
}

Color ChangeNamePopup::GetActiveNameColor() {
    return NameColors::Of(PlayerData.DisplayNameColor);
}

void ChangeNamePopup::ShowName() {
    if (!IsSignedIn() || !_nameText) return;
    const auto& text = LocalizationController::GetSingleText;
    _titleText->SetText(text("Current_Name") + text("Common_Colon"));
    _nameText->SetText(PlayerData.DisplayName);
    _nameText->color = GetActiveNameColor();
}

void ChangeNamePopup::ShowError(const std::string& text) {
    if (_errorText) _errorText->SetText(text);
}

void ChangeNamePopup::ShowConnectionLost() {
    ShowError(LocalizationController::GetSingleText("Connection_Lost"));
}

static void ApplyNameAndColor(const Json& answer) {
    PlayerData.DisplayName = answer["Name"].Text();
    PlayerData.DisplayNameColor = answer["Color"].Int();
    for (const char* key : {UnsentName, UnsentColor}) Preferences::Remove(key);
}

// The change is stored even if the popup is gone by the time the backend replies.
void ChangeNamePopup::OnColorButtonClick() {
    if (!CurrentlyActiveButton) return;
    if (!GamesparksManager::CanSend()) return ShowConnectionLost();
    ++colorRequests;
    GamesparksManager::Instance.LogEventRequest(
        "CHANGE_DISPLAYNAME_COLOR", "COLOR", CurrentlyActiveButton->ColorID(),
        [self = Ref(this)](const BackendReply& reply) {
            if (!reply.HasErrors) PlayerData.DisplayNameColor = ResponseOf(reply).Int();
            if (self) self->ChangeColorResponse(reply);
        });
}

// Only the last reply counts, because the player may have tapped another colour since.
void ChangeNamePopup::ChangeColorResponse(const BackendReply& reply) {
    --colorRequests;
    if (IsError(reply, "Change color response: ") || colorRequests > 0) return;
    ChangeCurrentlyActiveButton(FindColorButton(PlayerData.DisplayNameColor));
    ShowName();
}

void ChangeNamePopup::OnApplyButtonClick() {
    if (!GamesparksManager::CanSend()) return ShowConnectionLost();
    if (!CurrentlyActiveButton) return;
    const std::string& name = _inputField->GetText();
    Json request{{"IsChangingName", !name.empty()},
                 {"Color", CurrentlyActiveButton->ColorID()},
                 {"Name", name}};
    GamesparksManager::Instance.LogEventRequest(Codes::S_SET_DISPLAY_NAME, Codes::E_DATA,
                                                std::move(request),
                                                [self = Ref(this)](const BackendReply& reply) {
                                                    if (!reply.HasErrors)
                                                        ApplyNameAndColor(ResponseOf(reply));
                                                    if (self) self->ChangeNameResponse(reply);
                                                });
    SetWaiting(true);
}

void ChangeNamePopup::SetWaiting(bool isWaiting) {
    applyButton->isInteractable = !isWaiting;
    WaitingSign::Show(*applyButton->object, isWaiting);
}

// The player is told what is wrong with the name. All other errors are only logged.
void ChangeNamePopup::ChangeNameResponse(const BackendReply& reply) {
    SetWaiting(false);
    if (reply.HasErrors) {
        std::string error = reply.Errors["ERROR"].Text();
        const char* key = error == "PLAYER NAME ALREADY EXISTS" ? "Name_Taken"
                          : error == "INVALID NAME"             ? "Name_Invalid"
                                                                : nullptr;
        if (!key) return LogError("Change name: ", reply.Errors.Write());
        _inputField->SetText("");
        return ShowError(LocalizationController::GetSingleText(key));
    }
    _inputField->SetText("");
    if (object->Get<CustomScreen>()->IsOpen()) ClosePopup();  // another popup may be open by now
    ChangeCurrentlyActiveButton(FindColorButton(PlayerData.DisplayNameColor));
    ShowName();
}

void ChangeNamePopup::ClosePopup() {
    if (PopupManager::Instance) PopupManager::Instance->HidePopup("ChangeNamePopup");
}

// ---- The first run ----

void ChangeNamePopup::StartTyping() {
    _inputField->Focus();
}

void ChangeNamePopup::OnApplyButtonClickTutorial() {
    AnalyticsManager::LogEvent("onboarding_enter_name");
    auto* hints = TutorialManager::Instance ? Scenes::FindFirst<TutorialResources>(true) : nullptr;
    if (hints && hints->JoystickInfoDescription) hints->JoystickInfoDescription->opacity = 1;
    if (hints && hints->GlowFingerDescription)
        hints->GlowFingerDescription->object->SetActive(true);
    const std::string& name = _inputField->GetText();
    bool isBlank = name.find_first_not_of(' ') == name.npos;
    Preferences::SetText(UnsentName, isBlank ? Nameless : name);
    Preferences::SetInt(UnsentColor, CurrentlyActiveButton ? CurrentlyActiveButton->ColorID() : 0);
    RestoreTutorialName();
    if (GameControl::Instance) GameControl::Instance->GamePause = GamePause::NO;
    if (ScreenControl::Instance) ScreenControl::Instance->ShowScreen("GameHUD");
}

void ChangeNamePopup::RestoreTutorialName() {
    SelectedNameTutorial = Preferences::GetText(UnsentName, Nameless);
    SelectedColorTutorial = Preferences::GetInt(UnsentColor);
}

void ChangeNamePopup::CheckNameAvailabiltyTutorial() {
    std::string name = Preferences::GetText(UnsentName);
    if (name.empty()) return;
    Json request{{"Color", Preferences::GetInt(UnsentColor)}, {"Name", name}};
    GamesparksManager::Instance.LogEventRequest(
        Codes::S_CHECK_NAME_AVAILABILTY, Codes::E_DATA, std::move(request),
        [](const BackendReply& reply) {
            if (!IsError(reply, "CheckNameAvailabilityTutorialResponse: "))
                ApplyNameAndColor(ResponseOf(reply));
        });
}
