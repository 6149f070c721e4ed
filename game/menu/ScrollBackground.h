// Scrolls the pattern of its image endlessly.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class Image;

class ScrollBackground : public Component {
protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Ref<Image> rawImage;
    Vector2 speedVector;  // tiles per second
};
