// What the next run is played with; set before it is launched.
#pragma once

#include <string>

class GameSettings {
public:
    static inline std::string ActivePoolTag = "JUNGLE";  // the chapter's world
};
