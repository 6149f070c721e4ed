// Shows one of several options; a tap opens the list of them.
#pragma once

#include "engine/Template.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Rect.h"

class Label;

class DropDown : public Button {
public:
    // May be changed directly; call ShowOptions afterwards to update the texts.
    std::vector<std::string> options;
    Ref<Label> caption;     // shows the selected option
    Ref<SceneObject> list;  // inactive until opened; a layout arranges its entries
    Template<Label> item;   // one entry of the list

    int Value() const { return value; }
    void SetValue(int newValue);  // notifies listeners if the value changes
    void ShowOptions();
    void Open();
    void Close();

    std::vector<Reaction> changes;  // run with the new value
    Event<int> changed;

private:
    void OnCreate() override { ShowOptions(); }
    void OnFrame() override;
    void OnDisable() override;
    void OnPointerClick(const PointerEvent&) override;
    void CheckContent(ContentReport& report) const override;

    struct Home {
        Anchors anchors;
        Vector2 size, offset;
    };
    int value = 0;
    Home home;                      // the list's placement while closed
    std::vector<Ref<Label>> lines;  // of the open list
};
