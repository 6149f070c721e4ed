// Clips its object and everything below it to its rectangle.
#pragma once

#include "engine/canvas/CanvasPart.h"

class Mask : public CanvasPart {
public:
    float radius = 0;  // of the corners

private:
    void Apply(CanvasState& state, const Rect& rect) const override;
};
