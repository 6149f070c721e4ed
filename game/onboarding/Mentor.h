// Who guides the player through the first-run tutorial, and can be hurt there.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"

class Mentor : public Component {
public:
    static inline Ref<Mentor> Instance;

    int CurrentHP = 0, MaxHP = 0;
    Ref<SceneObject> HealthBarPosition;
};
