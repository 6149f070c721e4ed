// The bar of a boss stage. There is none until bosses fight.
#pragma once

#include "engine/Component.h"

class BossHealthBar : public Component {
public:
    static inline Ref<BossHealthBar> Instance;
    bool BossStage = false;

    void ResetValues() {}
    void InitializeBossList() {}
};
