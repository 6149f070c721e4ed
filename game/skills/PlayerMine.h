// What a hero with the skill drops on its way. The partner's one only shows.
#pragma once

#include "engine/Component.h"

class PlayerMine : public Component {
public:
    float Lifetime = 0;  // seconds
    bool IsFakePlayer = false;
};
