// The two ways in which things fly when thrown. Both need a body that is not kinematic.
#pragma once

#include "engine/Math.h"

class Body;

// Rises to a given height and comes down at a given point. Changes the world's gravity, and so
// affects everything in the air.
class ApexFlight {
public:
    ~ApexFlight() { End(); }
    static Vector3 Velocity(Vector3 from, Vector3 to, float height, float gravity);  // gravity < 0

    void Launch(Body& body, Vector3 destination, float height, float gravity);
    void Steer(Body& body);  // keeps it on course for its destination, even after a push
    void Hold(Body& body);   // stops it in mid-air; may be called repeatedly
    void FallToDestination(Body& body);      // after Hold: drops it from there to its destination
    void GoOn(Body& body);                   // after Hold: continues with the velocity it had
    float TimeLeft(const Body& body) const;  // seconds until it lands
    void End();  // restores the world's gravity; other flights set it again in each frame

private:
    Vector3 destination;
    float gravity = 0;
    Vector3 heldVelocity;
    bool isHeld = false, isFlying = false;
};

// Launched at an angle, with its own gravity instead of the body's. Handles pauses by itself.
class AngleFlight {
public:
    void Launch(Vector3 from, Vector3 to, float angle, float gravity);  // degrees; gravity > 0
    // Call in each frame. Returns false on arrival, or at once if no throw can reach the target.
    bool Advance(Body& body);
    Vector3 Velocity() const;
    float Duration() const { return duration; }
    float Elapsed() const { return time; }  // seconds in flight

private:
    Quaternion heading;
    float forward = 0, up = 0, gravity = 0;
    float duration = 0, time = 0;
};
