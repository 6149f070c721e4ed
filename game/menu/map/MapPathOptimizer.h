// Puts one line in the place of a road's stones, for slow machines.
#pragma once

#include "engine/Component.h"

class MapPathOptimizer : public Component {
public:
    void PopulateLineRenderer();
};
