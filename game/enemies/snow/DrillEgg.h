// No scene of the game uses this: an egg that is thrown in an arc, and hatches a Drill where it
// lands.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"
#include "game/enemies/core/Flights.h"

class DrillEgg : public Component {
public:
    float Gravity = -20;  // sets the world's gravity, so must be the same for all that falls
    float Height = 3;
    Template<> LittleDrill;

    void SetDestination(Vector3 destination) { _dest = destination; }

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void Hatch();

    Vector3 _dest;
    ApexFlight flight;
};
