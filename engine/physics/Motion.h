// Moves the bodies in each physics step, and stops them at whatever they hit.
#pragma once

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

class Motion {
public:
    static void Add(Body* body);
    static void Remove(Body* body);

    static void MoveAll(Vector3 gravity);
    // Pushes two overlapping solid colliders apart, the lighter one further, and cancels the speed
    // that drives them together.
    static void PushApart(Collider& a, Collider& b);
    static Vector3 ApproachVelocity(const Collider& collider);  // its velocity before any collision

private:
    static void UpdateVelocity(Body& body, Vector3 gravity);
    static void UpdatePosition(Body& body);
    static float FreeFraction(const Body& body, Vector3 offset);
    static float InverseMass(const Collider& collider);  // 0 for anything that can't be pushed
    static void Push(Collider& collider, Vector3 offset, Vector3 normal);

    static inline std::vector<Body*> bodies;
};
