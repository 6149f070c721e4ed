#include "game/settings/SettingsTab.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "game/menu/CharacterSelectPopup.h"

DESCRIBE(ToggleButton, Component, ID, activeOnStart)
DESCRIBE(SettingsTab, ToggleButton, activeMaskObject, screenToActivate)

void ToggleButton::OnFirstFrame() {
    std::erase_if(currentActives, [this](auto& button) { return !button || button == this; });
    if (!activeOnStart) return OnDeactivate();
    OnActivate();
    currentActives.push_back(this);
}

void ToggleButton::OnPointerClick(const PointerEvent&) {
    auto active = std::find_if(currentActives.begin(), currentActives.end(),
                               [this](auto& button) { return button && button->ID == ID; });
    if (active != currentActives.end()) {
        (*active)->OnDeactivate();
        currentActives.erase(active);
    }
    currentActives.push_back(this);
    if (ID == "EquipmentTab" && CharacterSelectPopup::Instance)
        CharacterSelectPopup::Instance->OpenScreen();
    OnActivate();
}

void SettingsTab::SetShown(bool isShown) {
    if (activeMaskObject) activeMaskObject->SetActive(isShown);
    if (screenToActivate) screenToActivate->SetActive(isShown);
}
