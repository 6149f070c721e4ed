// The leap of somebody who stands on the ground. Each client flies its own copy.
#pragma once

#include "engine/Template.h"
#include "game/enemies/core/Flights.h"

class EnemyBehavior;
class DangerSign;

class Leap {
public:
    bool FliesOn = false;  // as before, when it has been held; else it falls at once

    // The sign, if there is one, lies where it comes down. Gravity is below 0.
    void Start(EnemyBehavior& who, Vector3 destination, float height, float gravity,
               const Template<DangerSign>& landing = {});
    void Mark(DangerSign* landing);  // one that already lies there
    bool Fly();                      // in each frame in the air; true when it has just landed

private:
    void Land();

    Ref<EnemyBehavior> leaper;
    ApexFlight flight;
    Vector3 way;  // from where it jumped off
    Ref<DangerSign> sign;
};
