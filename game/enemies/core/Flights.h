// The two ways in which things are thrown. Both need a body that is not kinematic.
#pragma once

#include "engine/Math.h"

class Body;

// Up to a height and down onto a place, by the world's gravity, which is the same for everybody in
// the air.
class ApexFlight {
public:
    ~ApexFlight() { End(); }
    static Vector3 Velocity(Vector3 from, Vector3 to, float height, float gravity);  // gravity < 0

    void Launch(Body& body, Vector3 destination, float height, float gravity);
    void Steer(Body& body);   // comes down there also after a push
    void Hold(Body& body);    // hangs in the air, also when called again
    void Resume(Body& body);  // falls from there onto the same place, without rising again
    void GoOn(Body& body);    // or flies on as before
    float TimeLeft(const Body& body) const;  // seconds until it is down
    void End();  // gives the world its own gravity back; others in the air renew theirs

private:
    Vector3 destination;
    float gravity = 0;
    Vector3 heldVelocity;
    bool isHeld = false, isFlying = false;
};

// At an angle, by a gravity of its own; the body's is off. Waits in pauses by itself.
class AngleFlight {
public:
    void Launch(Vector3 from, Vector3 to, float angle, float gravity);  // degrees, gravity > 0
    // In each frame. False when it is there, at once where no throw can lead there.
    bool Advance(Body& body);
    Vector3 Velocity() const;
    float Duration() const { return duration; }
    float Passed() const { return time; }  // seconds of it

private:
    Quaternion heading;
    float forward = 0, up = 0, gravity = 0;
    float duration = 0, time = 0;
};
