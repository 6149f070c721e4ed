// A temporary data folder with a copy of a stored player, deleted when the game ends.
#pragma once

#include <string>

class PlayerCopy {
public:
    // A file, or the name of one in content/players; "" for a new player.
    explicit PlayerCopy(const std::string& file);
    ~PlayerCopy();
    PlayerCopy(const PlayerCopy&) = delete;

    std::string folder;
};
