#include "game/menu/ScreenLockTip.h"

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/canvas/Rect.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/menu/LockInfoGeneratePopup.h"
#include "game/menu/ScreenLockInfoBox.h"
#include "game/services/ExtensionMethods.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"

DESCRIBE(ScreenLockTip, Component, _TipText, _headerText, _levelToUnlock, _spriteIcon,
         _HeightOffset, OnPointerClick, OnLockButtonClick)

void ScreenLockTip::CheckContent(ContentReport& report) const {
    report.Check(!_TipText.empty(), "_TipText is missing");
}

void ScreenLockTip::SetTip(const std::string& key, int number) {
    _TipText = key;
    _levelToUnlock = Text(number);
}

// Without the backend, the player's progress is unknown.
void ScreenLockTip::SetLevel(int level) {
    IsSignedIn() ? SetTip("Unlock_At_Level", level) : SetTip("Connection_Lost");
}
void ScreenLockTip::SetRuns(int runs) {
    IsSignedIn() ? SetTip("Unlock_After_Runs", runs) : SetTip("Connection_Lost");
}

static std::string Tip(const std::string& key, const std::string& number) {
    return StringExtension::Replace(LocalizationController::GetSingleText(key), "#NUMBER#", number);
}

void ScreenLockTip::OnPointerClick() {
    if (!_headerText.empty()) return OnLockButtonClick();
    if (ScreenLockInfoBox::Instance)
        ScreenLockInfoBox::Instance->SetTextAndPosition(Tip(_TipText, _levelToUnlock),
                                                        *Rect::Of(*object), _HeightOffset);
}

void ScreenLockTip::OnLockButtonClick() {
    LockInfoGeneratePopup& popup = *LockInfoGeneratePopup::Instance;
    popup.ImageInPopup(_spriteIcon);
    popup.InitializePopup(LocalizationController::GetSingleText(_headerText),
                          Tip(_TipText, _levelToUnlock));
    PopupManager::Instance->ShowPopup("LockInfoPopup");
}
