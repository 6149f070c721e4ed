// The match of two human players. There is none until two can play together.
#pragma once

#include "engine/Component.h"

class MPMatch : public Component {};
