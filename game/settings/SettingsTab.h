// No scene of the game uses these: settings with a tab for each page.
#pragma once

#include "engine/Component.h"
#include "engine/canvas/Touches.h"

// Of the buttons with the same ID, one is active.
class ToggleButton : public Component, public PointerClickReceiver {
public:
    std::string ID;
    bool activeOnStart = false;

    void OnPointerClick(const PointerEvent& pointer) override;
    virtual void OnActivate() = 0;
    virtual void OnDeactivate() = 0;

protected:
    void OnFirstFrame() override;

private:
    static inline std::vector<Ref<ToggleButton>> currentActives;
};

// One page of the settings.
class SettingsTab : public ToggleButton {
public:
    void OnActivate() override { SetShown(true); }
    void OnDeactivate() override { SetShown(false); }

private:
    void SetShown(bool isShown);

    Ref<SceneObject> activeMaskObject, screenToActivate;
};
