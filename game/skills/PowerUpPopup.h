// Where power-ups are chosen before a run.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class PowerUpPopup : public Component {
public:
    bool Contains(Vector2) const { return false; }  // parts that lie beside it
};
