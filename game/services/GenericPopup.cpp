#include "game/services/GenericPopup.h"

#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"

DESCRIBE(GenericPopup, Component, _headerText, _descriptionText, _image, _okButton, _cancelButton,
         _thisCanvasGroup, _resetDataButton, _descriptionTextUpPosition,
         _descriptionTextDownPosition, _okButtonDownPosition, _okButtonUpPosition, Hide,
         HideGenericPopup)
DESCRIBE(InsufficientTextInGame, Component, _insufficientNotification, _insufficientText,
         HidePopupPanel)

void GenericPopup::OnFirstFrame() {
    if (_okButton) _okButton->clicked.Add(this, &GenericPopup::OnOk);
    if (!_image) return;
    _imageCanvasGroup = _image->object->Get<CanvasGroup>();
    if (_imageCanvasGroup) _imageCanvasGroup->opacity = 0;
}

void GenericPopup::OnOk() {
    for (Callback& callback : std::vector(callbacks)) callback();
}

void GenericPopup::InitializePopup(Callback buttonCallback) {
    callbacks.push_back(std::move(buttonCallback));
    _thisCanvasGroup->Show();
}

void GenericPopup::InitializePopup(const std::string& headerText,
                                   const std::string& descriptionText, Callback buttonCallback) {
    _headerText->SetText(headerText);
    _descriptionText->SetText(descriptionText);
    InitializePopup(std::move(buttonCallback));
}

void GenericPopup::InitializePopup(const std::string& headerText,
                                   const std::string& descriptionText,
                                   const std::string& buttonText, Callback buttonCallback) {
    if (Label* label = _okButton->object->GetInChildren<Label>()) label->SetText(buttonText);
    InitializePopup(headerText, descriptionText, std::move(buttonCallback));
}

void GenericPopup::ImageInPopup(const SpriteName& sprite) {
    _image->sprite = sprite;
    _image->SetNativeSize();
    if (_imageCanvasGroup) _imageCanvasGroup->opacity = 1;
    Rect::Of(*_descriptionText->object)->SetOffset(_descriptionTextUpPosition);
    Rect::Of(*_okButton->object)->SetOffset(_okButtonDownPosition);
}

void GenericPopup::ResetDataButtonActivator(bool activate) {
    if (_resetDataButton) _resetDataButton->SetActive(activate);
    _okButton->object->SetActive(!activate);
}

void GenericPopup::Hide() {
    _thisCanvasGroup->Hide();
    if (_imageCanvasGroup) _imageCanvasGroup->opacity = 0;
}

void GenericPopup::HideGenericPopup() {
    if (PopupManager::Instance) PopupManager::Instance->HidePopup("GenericPopup");
    Hide();
}

void InsufficientTextInGame::OnFirstFrame() {
    if (!Instance) Instance = this;
    _animator = object->Get<Animator>();
}

void InsufficientTextInGame::ShowMessage(const std::string& key) {
    if (Instance) Instance->ShowTextNotification(LocalizationController::GetSingleText(key));
}

void InsufficientTextInGame::ShowTextNotification(const std::string& text) {
    _insufficientText->SetText(text);
    _insufficientNotification->Show();
    if (_animator) _animator->SetBool("StartAnimation", true);
    StopRoutine(notificationEnd);  // of the message that this one replaces
    notificationEnd = CallLater("HidePopupPanel", 1.1f);
}

void InsufficientTextInGame::HidePopupPanel() {
    _insufficientNotification->Hide();
    if (_animator) _animator->SetBool("StartAnimation", false);
}
