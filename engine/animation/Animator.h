// Plays the clips of a figure as its parameters ask.
#pragma once

#include <string_view>

#include "engine/Component.h"

class Animator : public Component {
public:
    bool GetBool(std::string_view) const { return false; }
};
