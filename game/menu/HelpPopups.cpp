#include "game/menu/HelpPopups.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/CanvasGroup.h"
#include "game/services/PopupManager.h"

DESCRIBE(HelpPopup, Component, OnLuckyCharmButtonClick, OnLevelsButtonClick, OnCloseButtonClick)
DESCRIBE(LevelsPopup, Component, OnCloseButtonClick, OnBackButtonClick)
DESCRIBE(LuckyCharmPopup, Component, FullPoint, EmptyPoint, LeftPointTransform, RightPointTransform,
         OnCloseButtonClick, OnBackButtonClick)

static void Close(const char* popup) {
    PopupManager::Instance->HidePopup(popup);
}
static void SwitchPopup(const char* popup, const char* next) {
    Close(popup);
    PopupManager::Instance->ShowPopupOnly(next);
}

void HelpPopup::OnLuckyCharmButtonClick() {
    SwitchPopup("HelpPopup", "Lucky Charms Popup");
}
void HelpPopup::OnLevelsButtonClick() {
    SwitchPopup("HelpPopup", "Levels Popup");
}
void HelpPopup::OnCloseButtonClick() {
    Close("HelpPopup");
}

void LevelsPopup::OnCloseButtonClick() {
    Close("Levels Popup");
}
void LevelsPopup::OnBackButtonClick() {
    SwitchPopup("Levels Popup", "HelpPopup");
}

void LuckyCharmPopup::OnCreate() {
    if (!Instance) Instance = this;
    _thisCanvasGroup = object->Get<CanvasGroup>();
}

void LuckyCharmPopup::OnCloseButtonClick() {
    Close("Lucky Charms Popup");
}
void LuckyCharmPopup::OnBackButtonClick() {
    SwitchPopup("Lucky Charms Popup", "HelpPopup");
}

void LuckyCharmPopup::FirstScreenActive() {
    FullPoint->SetPosition(LeftPointTransform->Position());
    EmptyPoint->SetPosition(RightPointTransform->Position());
}
void LuckyCharmPopup::SecondScreenActive() {
    FullPoint->SetPosition(RightPointTransform->Position());
    EmptyPoint->SetPosition(LeftPointTransform->Position());
}

bool LuckyCharmPopup::IsScreenActive() const {
    return _thisCanvasGroup->opacity == 1;
}
