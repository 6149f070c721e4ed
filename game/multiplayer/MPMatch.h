// The match of two human players.
#pragma once

#include "engine/Component.h"

class MPMatch : public Component {};
