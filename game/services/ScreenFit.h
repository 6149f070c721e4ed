// Cameras and pictures that follow the shape of the screen.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/canvas/Sprites.h"

class SetMenuCameraFOV : public Component {  // sees more on taller screens
protected:
    void OnFirstFrame() override;
};

// Sees the same width on taller screens: a room from wall to wall.
class KeepsWidthInView : public Component {
protected:
    void OnFirstFrame() override;
};

// Makes a card, or all cells of a grid, higher by a part of what a taller screen has more.
class TakesTallScreen : public Component {
    float part = 1;

    void OnCreate() override;
};
