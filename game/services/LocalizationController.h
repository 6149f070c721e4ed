// The game's texts in the player's language.
#pragma once

#include <string>

class LocalizationController {
public:
    // In English where the language lacks it; a key without a text says so.
    static const std::string& GetSingleText(const std::string& key);
};
