// The page on which talents are bought.
#pragma once

#include "engine/Component.h"

class NewTalentScreenControl : public Component {
public:
    static inline Ref<NewTalentScreenControl> Instance;
    void UpdateLevelText() {}
};
