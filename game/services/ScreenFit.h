// Cameras and layouts that adapt to the shape of the screen.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/canvas/Sprites.h"

class SetMenuCameraFOV : public Component {  // sees more on taller screens
protected:
    void OnFirstFrame() override;
};

// Keeps the same width in view on taller screens, so that a room is visible from wall to wall.
class KeepsWidthInView : public Component {
protected:
    void OnFirstFrame() override;
};

// Gives a card, or every cell of a grid, a share of a taller screen's extra height.
class TakesTallScreen : public Component {
    float part = 1;

    void OnCreate() override;
};
