// A scene of its own before a boss: exists exactly while one runs. None has been made yet.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"

class CinematicScene : public Component {
public:
    static inline Ref<CinematicScene> Instance;
};
