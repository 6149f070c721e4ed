// Fits a flat map to the width of the canvas.
#pragma once

#include "engine/Component.h"

class Rect;

class MapAspectRatioScaler : public Component {
protected:
    void OnFirstFrame() override;

private:
    Routine Fit();

    Ref<Rect> mainCanvas, map;
};
