#include "game/platform/WatchAdGemsPopup.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/platform/AdLimits.h"
#include "game/services/PopupManager.h"

DESCRIBE(WatchAdGemsPopup, Component, _headerText, _descriptionText, _buttonText, _image,
         _thisCanvasGroup, HideWatchAdGemsPopup)

void WatchAdGemsPopup::OnCreate() {
    if (!Instance) Instance = this;
}

void WatchAdGemsPopup::InitializeAdGemsPopup(const std::string& header,
                                             const std::string& description,
                                             const std::string& button) {
    _headerText->SetText(header);
    _descriptionText->SetText(description);
    _buttonText->SetText(button);
    _buttonText->object->GetInParents<Button>()->isInteractable =
        DiamondMenuAdLimit.GetRemainingAds() > 0;
    _thisCanvasGroup->Show();
}

void WatchAdGemsPopup::ImageInPopup(const SpriteName& sprite) {
    _image->sprite = sprite;
}

void WatchAdGemsPopup::Hide() {
    if (_thisCanvasGroup) _thisCanvasGroup->Hide();
}

void WatchAdGemsPopup::HideWatchAdGemsPopup() {
    if (PopupManager::Instance) PopupManager::Instance->HidePopup("AdGemsPopup");
    Hide();
}
