// Builds a level's decorative frame from pooled pieces.
#pragma once

#include "engine/Component.h"

class LevelFrameMaker : public Component {};
