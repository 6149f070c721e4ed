// The menu's home page.
#pragma once

#include "engine/Component.h"

class Animator;

class WorldScreenController : public Component {
public:
    static inline Ref<WorldScreenController> Instance;
    Ref<Animator> AdGemsButtonAnimator;  // of the gems that a video brings
};
