// The stage controller of the plane mode; exists only in that mode.
#pragma once

#include "engine/Component.h"

class GameControlQuarnWing : public Component {
public:
    static inline Ref<GameControlQuarnWing> MyInstance;
    Ref<SceneObject> BackgroundMovingWing;  // the ground that scrolls
    Ref<SceneObject> DownLineTransform;     // the lower edge of the field
};
