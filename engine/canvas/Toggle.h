// A switch that a tap turns on and off.
#pragma once

#include "engine/canvas/Button.h"

class Toggle : public Button {
public:
    bool IsOn() const { return isOn; }
    void SetOn(bool on);    // notifies listeners if it changes
    Ref<SceneObject> mark;  // shown while it is on
    Ref<SceneObject> gap;   // shown while it is off

    std::vector<Reaction> changes;  // run with the new state
    Event<bool> changed;

private:
    void OnCreate() override;
    void OnPointerClick(const PointerEvent&) override;
    void CheckContent(ContentReport& report) const override;
    void ShowMark();

    bool isOn = false;
};
