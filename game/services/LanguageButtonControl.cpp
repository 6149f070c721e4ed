#include "game/services/LanguageButtonControl.h"

#include "engine/SceneObject.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"

DESCRIBE(LanguageButton, Component, ButtonImage, SelectedSprite, NormalSprite, LanguageCode, Choose)
DESCRIBE(LanguageButtonControl, Component, OnApplyButtonClick)

void LanguageButton::Choose() {
    if (auto* control = object->GetInParents<LanguageButtonControl>()) control->OnButtonClick(this);
}
void LanguageButton::SelectButton() {
    ButtonImage->sprite = SelectedSprite;
}
void LanguageButton::DeselectButton() {
    ButtonImage->sprite = NormalSprite;
}

void LanguageButtonControl::OnFirstFrame() {
    for (LanguageButton* button : object->GetAllInChildren<LanguageButton>())
        _languageButtons[button->LanguageCode] = button;
    bool isChosen = IsSignedIn() && !GamesparksData::PlayerData.Language.empty();
    auto current = _languageButtons.find(isChosen ? LocalizationController::GetLanguageCode()
                                                  : LocalizationController::Language);
    if (current == _languageButtons.end()) current = _languageButtons.find(LanguageCodes::EN);
    if (current == _languageButtons.end()) return;
    current->second->SelectButton();
    if (isChosen) LocalizationController::SetLanguage(current->first);
}

void LanguageButtonControl::OnButtonClick(LanguageButton* clickedButton) {
    for (auto& [code, button] : _languageButtons) button->DeselectButton();
    clickedButton->SelectButton();
    _currentlySelectedButton = clickedButton;
}

void LanguageButtonControl::OnApplyButtonClick() {
    if (_currentlySelectedButton) {
        LanguageCodes code = _currentlySelectedButton->LanguageCode;
        LocalizationController::SetLanguage(code);
        GamesparksData::PlayerData.Language = NameOf(code);  // read when the menu next opens
        GamesparksManager::Instance.LogEventRequest("DT_SET_LANGUAGE_CODE", "LANGUAGE_CODE",
                                                    std::string(NameOf(code)));
    }
    if (PopupManager::Instance) PopupManager::Instance->HidePopup("ChangeLanguagePopup");
}
