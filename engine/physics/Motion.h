// The bodies' way through one step: what they are driven by, and what stops them.
#pragma once

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

class Motion {
public:
    static void Add(Body* body);
    static void Remove(Body* body);

    static void MoveAll(Vector3 gravity);
    // Two solid colliders that overlap go apart, each by the other's weight; both lose the speed
    // that drives them together.
    static void PushApart(Collider& a, Collider& b);
    static Vector3 ArrivedWith(const Collider& collider);  // before anything stopped it

private:
    static void Drive(Body& body, Vector3 gravity);
    static void Travel(Body& body);
    static float FreePart(const Body& body, Vector3 way);
    static float Lightness(const Collider& collider);  // 0 for what nobody can push
    static void Push(Collider& collider, Vector3 way, Vector3 normal);

    static inline std::vector<Body*> bodies;
};
