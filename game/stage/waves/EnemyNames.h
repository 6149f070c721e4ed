// Enemies as the rooms' files write them down: "3 Zuded, 1 Pogo".
#pragma once

#include <string>
#include <vector>

// One name for each of them. A name without a number stands for as many as there are places left.
std::vector<std::string> EnemiesIn(const std::string& list, size_t places);
