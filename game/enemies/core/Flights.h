// The two ways in which things fly when thrown. Both need a body that is not kinematic.
#pragma once

#include "engine/Math.h"

class Body;

// Rises to a given height and comes down at a given point. Uses the world's gravity, which
// everything in the air shares.
class ApexFlight {
public:
    ~ApexFlight() { End(); }
    static Vector3 Velocity(Vector3 from, Vector3 to, float height, float gravity);  // gravity < 0

    void Launch(Body& body, Vector3 destination, float height, float gravity);
    void Steer(Body& body);   // corrects the course, so that it lands there even after a push
    void Hold(Body& body);    // stops it in mid-air; may be called repeatedly
    void Resume(Body& body);  // drops it to the same destination, without rising again
    void GoOn(Body& body);    // or continues the flight as before
    float TimeLeft(const Body& body) const;  // seconds until it lands
    void End();  // restores the world's gravity; others still in the air set theirs again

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
    float Passed() const { return time; }  // seconds in flight

private:
    Quaternion heading;
    float forward = 0, up = 0, gravity = 0;
    float duration = 0, time = 0;
};
