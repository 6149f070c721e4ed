// Covers the screen while an answer is awaited.
#pragma once

#include "engine/Component.h"

class Loader : public Component {
public:
    static inline Ref<Loader> Instance;
    void DisableLoader() {}
};
