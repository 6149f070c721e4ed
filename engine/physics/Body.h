// Lets an object and the colliders below it move on their own. Colliders touch only if at least one
// of them has a body.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class Body : public Component {
public:
    Vector3 velocity;         // units a second
    Vector3 angularVelocity;  // degrees a second about each axis
    float mass = 1;
    float drag = 0;            // exponential decay rate of the speed, per second
    bool isKinematic = false;  // moves only when placed by code, and pushes others
    bool usesGravity = true;
    std::array<bool, 3> freezesPosition{};  // x, y, z
    std::array<bool, 3> freezesRotation{};

    void AddForce(Vector3 force) { forces += force; }  // for the next step only
    void AddImpulse(Vector3 impulse) { velocity += impulse / mass; }

private:
    friend class Motion;
    void OnEnable() override;
    void OnDisable() override;
    void CheckContent(ContentReport& report) const override;

    Vector3 forces;
    Vector3 approachVelocity;  // this step's velocity before any collision
};
