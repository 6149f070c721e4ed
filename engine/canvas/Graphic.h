// Whatever can be seen on a canvas: a picture or a text, in its rectangle.
#pragma once

#include "engine/canvas/CanvasPart.h"

class Graphic : public CanvasPart {
public:
    Color color;
    bool takesTouches = true;  // else a finger reaches what lies behind

private:
    bool TakesTouches() const override { return takesTouches; }
};
