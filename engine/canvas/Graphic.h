// Anything visible on a canvas: an image or a text, in its rectangle.
#pragma once

#include "engine/canvas/CanvasPart.h"

class Graphic : public CanvasPart {
public:
    Color color;
    bool takesTouches = true;  // otherwise touches reach whatever is behind

private:
    bool TakesTouches() const override { return takesTouches; }
};
