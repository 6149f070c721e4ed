// Shows one of several options and opens a list of them when it is tapped.
#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Rect.h"

class Label;

class DropDown : public Button {
public:
    // Reads and writes of the options are free; ShowOptions brings the texts up to date.
    std::vector<std::string> options;
    Ref<Label> caption;     // shows the chosen one
    Ref<SceneObject> list;  // inactive until it opens; a layout orders what comes into it
    Template<Label> item;   // one line of the list

    int Value() const { return value; }
    void SetValue(int newValue);  // tells everybody when it changes
    void ShowOptions();
    void Open();
    void Close();

    std::vector<Reaction> changes;  // with the new value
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
    Home home;                      // where the list belongs while it is closed
    std::vector<Ref<Label>> lines;  // of the open list
};
