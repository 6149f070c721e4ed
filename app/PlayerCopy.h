// A data folder with a copy of a stored player. It goes when the game ends.
#pragma once

#include <string>

class PlayerCopy {
public:
    explicit PlayerCopy(const std::string& file);  // or the name of one in content/players
    ~PlayerCopy();
    PlayerCopy(const PlayerCopy&) = delete;

    std::string folder;
};
