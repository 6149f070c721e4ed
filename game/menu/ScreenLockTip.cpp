#include "game/menu/ScreenLockTip.h"

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/canvas/Rect.h"
#include "game/menu/ScreenLockInfoBox.h"
#include "game/services/ExtensionMethods.h"
#include "game/services/LocalizationController.h"

DESCRIBE(ScreenLockTip, Component, _TipText, _levelToUnlock, _HeightOffset, OnPointerClick)

void ScreenLockTip::CheckContent(ContentReport& report) const {
    report.Check(!_TipText.empty(), "has nothing to tell");
}

void ScreenLockTip::OnPointerClick() {
    std::string tip = StringExtension::Replace(LocalizationController::GetSingleText(_TipText),
                                               "#NUMBER#", _levelToUnlock);
    if (ScreenLockInfoBox::Instance)
        ScreenLockInfoBox::Instance->SetTextAndPosition(tip, Rect::Of(*object), _HeightOffset);
}
