// Enemies as the rooms' files write them down: "3 Zuded, 1 Pogo".
#pragma once

#include <string>
#include <vector>

#include "engine/Template.h"

// One name for each of them. A name without a number stands for as many as there are places left.
std::vector<std::string> EnemiesIn(const std::string& list, size_t places);

// Has a template, or is still to come: the figures of these are drawn.
bool IsEnemyKnown(const std::string& name);

// Whoever is not built yet is stood for by somebody who hurts in the same way.
Template<> EnemyNamed(const std::string& name, bool isBoss);
