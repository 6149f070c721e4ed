// Gives an object and the colliders below it a motion of their own. Colliders touch only where at
// least one side has a body.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class Body : public Component {
public:
    Vector3 velocity;         // units a second
    Vector3 angularVelocity;  // degrees a second about each axis
    float mass = 1;
    float drag = 0;            // part of the speed lost a second, exponentially
    bool isKinematic = false;  // goes only where it is put, and pushes others
    bool usesGravity = true;
    std::array<bool, 3> freezesPosition{};  // x, y, z
    std::array<bool, 3> freezesRotation{};

    void AddForce(Vector3 force) { forces += force; }  // until the next step
    void AddImpulse(Vector3 impulse) { velocity += impulse / mass; }

private:
    friend class Motion;
    void OnEnable() override;
    void OnDisable() override;
    void CheckContent(ContentReport& report) const override;

    Vector3 forces;
    Vector3 arrival;  // the velocity of this step before anything stopped it
};
