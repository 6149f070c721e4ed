// The map of the planets.
#pragma once

#include "engine/Component.h"

class PlanetSystemControler : public Component {
public:
    static inline Ref<PlanetSystemControler> Instance;

    bool AutoCameraMovement = false;  // the ship flies, and the camera goes with it
    float PlanetDistance = 0;
    int NumOfPlanets = 0;
};
