#include "game/menu/LockInfoGeneratePopup.h"

#include "engine/Describe.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/services/PopupManager.h"

DESCRIBE(LockInfoGeneratePopup, Component, _headerText, _descriptionText, _image,
         HideLockInfoGenericPopup)

void LockInfoGeneratePopup::OnCreate() {
    if (!Instance) Instance = this;
}

void LockInfoGeneratePopup::InitializePopup(const std::string& header,
                                            const std::string& description) {
    _headerText->SetText(header);
    _descriptionText->SetText(description);
}

void LockInfoGeneratePopup::ImageInPopup(const SpriteName& sprite) {
    _image->sprite = sprite;
}

void LockInfoGeneratePopup::HideLockInfoGenericPopup() {
    PopupManager::Instance->HidePopup("LockInfoPopup");
}
