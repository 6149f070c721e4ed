// The bodies' way through one step: what they are driven by, and what stops them.
#pragma once

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

class Motion {
public:
    static void Add(Body* body) { bodies.push_back(body); }
    static void Remove(Body* body) { std::erase(bodies, body); }

    static void MoveAll(Vector3 gravity);
    // Two solid colliders that overlap go apart, each by the other's weight; both lose the speed
    // that drives them together.
    static void PushApart(Collider& a, Collider& b);
    static Vector3 ArrivedWith(const Collider& collider);  // before anything stopped it
    static bool CanBePushed(const Collider& collider) {
        return collider.body && !collider.body->isKinematic;
    }

private:
    static void Drive(Body& body, Vector3 gravity);
    static void Travel(Body& body);

    static inline std::vector<Body*> bodies;
};
