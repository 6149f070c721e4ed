#include "game/services/UINotification.h"

#include "engine/Describe.h"
#include "engine/Scenes.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Label.h"
#include "game/services/Utility.h"

DESCRIBE(UINotification, Component, _notificationObject)

void UINotification::OnCreate() {
    if (!_notificationObject) _notificationObject = object->FindChild("Badge");
}

void UINotification::RefreshAll() {
    for (UINotification* badge : Scenes::FindAll<UINotification>(true)) badge->DisplayData();
}

// Waits three frames, until the page has its items.
void UINotification::OnFirstFrame() {
    Deactivate();
    Utility::DelayByFrames([this] { DisplayData(); }, 3, this);
}

void UINotification::Deactivate() {
    if (_notificationObject) _notificationObject->SetActive(false);
}

void ShowBadge(SceneObject* badge, bool isDue) {
    if (!badge || badge->IsActiveSelf() == isDue) return;
    badge->SetActive(isDue);
    if (isDue) CanvasMotion::Grow(*badge);
}

void UINotification::Show(bool isDue) {
    ShowBadge(_notificationObject.Get(), isDue);
}

void UINotification::ShowCount(int count) {
    Show(count > 0);
    if (count > 0 && _notificationObject)
        _notificationObject->GetInChildren<Label>()->SetText(Text(count));
}
