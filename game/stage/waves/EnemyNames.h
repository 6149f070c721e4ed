// Enemies as written in the files of rooms: "3 Zuded, 1 Pogo".
#pragma once

#include <string>
#include <vector>

// Returns one name per enemy. A name without a number fills all remaining positions.
std::vector<std::string> ParseEnemyNames(const std::string& list, size_t positionCount);
