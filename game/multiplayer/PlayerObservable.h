// Marks a player-side character as somebody whom enemies can choose as their target.
#pragma once

#include "engine/Component.h"

class PlayerObservable : public Component {};
