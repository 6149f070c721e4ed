// A totem that breathes fire, now and then or without pause.
#pragma once

#include "engine/Component.h"

class FireTotemSC : public Component {
public:
    bool AllTimeFire = false;
    bool IsFiring() const { return _firing; }

private:
    bool _firing = false;
};
