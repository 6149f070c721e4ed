// The parts of the screen that the first run shows one by one.
#pragma once

#include "engine/Component.h"

class CanvasGroup;
class Image;

class TutorialResources : public Component {
public:
    Ref<CanvasGroup> JoystickInfoDescription;
    Ref<Image> GlowFingerDescription;
};
