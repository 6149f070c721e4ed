// Builds a level's decorative frame from pooled pieces; the scenes hold their own frame until then.
#pragma once

#include "engine/Component.h"

class LevelFrameMaker : public Component {};
