// The leap of somebody who stands on the ground: it crouches, with a sign where it will come down,
// and flies there. Each client moves its own copy, and each does in its frame what belongs to the
// moment:
//     if (leap.Advance() == Leap::Lands) Land();
#pragma once

#include <deque>

#include "engine/Template.h"
#include "game/enemies/core/Flights.h"

class EnemyBehavior;
class DangerSign;

class Leap {
public:
    enum Moment { Nothing, Crouches, TakesOff, ComesDown, Lands };
    struct Way {
        Vector3 destination;
        float height = 0, gravity = 0;  // gravity is below 0
        Template<DangerSign> landing = {};
        float crouch = 0;     // seconds on the ground
        Vector3 facing = {};  // while it flies; none: from where it jumps off
    };

    bool FliesOn = false;  // as before, when it has been held; else it falls at once

    // Waits for the end of another one: on a bad road two calls may come at once.
    void Start(EnemyBehavior& who, const Way& way);
    Moment Advance();                            // in each frame
    bool IsOn() const { return !ways.empty(); }  // from the crouch on
    bool IsInAir() const { return isInAir; }
    DangerSign* Sign() const { return sign.Get(); }

private:
    Moment Crouch();
    Moment TakeOff();
    Moment Fly();
    Moment Land();
    void Turn();

    Ref<EnemyBehavior> leaper;
    std::deque<Way> ways;  // this one and those that wait
    bool isCrouching = false, isInAir = false, isComingDown = false;
    float timeToCrouch = 0;
    ApexFlight flight;
    Vector3 forward;
    Ref<DangerSign> sign;
};
