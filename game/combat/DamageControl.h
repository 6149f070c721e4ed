// The damage waiting for one character: merged, reduced and resolved every running frame.
#pragma once

#include "engine/Component.h"

class DamageControl : public Component {};
