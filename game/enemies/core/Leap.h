// The leap of an enemy on the ground: it crouches while a sign marks the landing point, then flies
// there. Each client moves its own copy, and reacts to the moments of the leap in each frame:
//     if (leap.Advance() == Leap::Lands) Land();
#pragma once

#include <deque>

#include "engine/Object.h"
#include "engine/Template.h"
#include "game/enemies/core/Flights.h"

class EnemyBehavior;
class DangerSign;

class Leap {
public:
    enum Moment { Nothing, Crouches, TakesOff, ComesDown, Lands };
    struct JumpPath {
        Vector3 destination;
        float height = 0, gravity = 0;  // gravity < 0
        Template<DangerSign> landingSign = {};
        float crouch = 0;     // seconds on the ground before the leap
        Vector3 facing = {};  // during the flight; if not set, towards the destination
    };

    bool FliesOn = false;  // after a hold, continues the flight as before; otherwise drops at once

    // Waits for the current leap to end: on a bad connection, two calls may arrive at once.
    void Start(EnemyBehavior& enemy, const JumpPath& path);
    Moment Advance();                             // call in each frame
    bool IsOn() const { return !paths.empty(); }  // from the crouch to the landing
    bool IsInAir() const { return isInAir; }
    DangerSign* Sign() const { return sign.Get(); }

private:
    Moment Crouch();
    Moment TakeOff();
    Moment Fly();
    Moment Land();
    void Turn();

    Ref<EnemyBehavior> leaper;
    std::deque<JumpPath> paths;  // the current one, and those waiting
    bool isCrouching = false, isInAir = false, isComingDown = false;
    float timeToCrouch = 0;
    ApexFlight flight;
    Vector3 forward;
    Ref<DangerSign> sign;
};
