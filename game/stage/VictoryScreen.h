// What a won run ends with. There is none yet.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"

class VictoryScreen : public Component {
public:
    static inline Ref<VictoryScreen> Instance;
    static void Open() {}
};
