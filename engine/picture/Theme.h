// Tells in which colours a scene is painted: one of the themes in palette.json.
#pragma once

#include <string>

#include "engine/Component.h"

class Theme : public Component {
public:
    std::string theme;
};
