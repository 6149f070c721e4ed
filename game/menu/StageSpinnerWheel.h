// The wheel around the menu's planet, with a field for each stage.
#pragma once

#include "engine/Component.h"

class StageSpinnerWheel : public Component {
public:
    void DelayFadeInAnimOnMenu() {}  // to the map of the planets
};
