// Power-ups chosen before a run. None can be chosen yet.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"

class PlayerBehavior;

class PowerUpControl {
public:
    static inline int SpentAmountOfDiamonds = 0;  // set aside until the run begins
    static void StartRun(Ref<PlayerBehavior>) {}
};

class PowerUpPopup : public Component {
public:
    bool Contains(Vector2) const { return false; }  // parts that lie beside it
};
