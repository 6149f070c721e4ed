// The chapter map: a scroll that unrolls as it fades in, and selects the chapter to play.
#pragma once

#include "engine/Component.h"

class Rect;

class MapController : public Component {
protected:
    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    Routine ChooseFirst();
    void ShowChosen();

    Ref<Rect> roll;  // grows to its full height
    float rolledUp = 150, fullHeight = 0;
};
