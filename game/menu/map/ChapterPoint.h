// A chapter on the menu's chapter map.
#pragma once

#include "engine/Component.h"

class ChapterPoint : public Component {
public:
    static inline Ref<ChapterPoint> CurrentActivePoint;  // the chosen one
};
