#include "engine/physics/Collider.h"

#include "engine/Content.h"
#include "engine/physics/Body.h"
#include "engine/physics/ColliderGrid.h"

DESCRIBE(Collider, Component, isTrigger, blocksWays, center)
DESCRIBE(SphereCollider, Collider, radius)
DESCRIBE(CapsuleCollider, Collider, radius, height)
DESCRIBE(BoxCollider, Collider, size)
DESCRIBE(Body, Component, velocity, angularVelocity, mass, drag, isKinematic, usesGravity,
         freezesPosition, freezesRotation)

void Collider::OnEnable() {
    ColliderGrid::Add(this);
}
void Collider::OnDisable() {
    ColliderGrid::Remove(this);
}

const Solid& Collider::World() const {
    ColliderGrid::Refresh();
    return shape;
}

void Collider::Reshape() {
    if (isInGrid) ColliderGrid::Place(this);
}

void Collider::Measure() {
    Vector3 scale = object->Scale();
    scale = {std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)};
    shape = Local();
    shape.center = object->ToWorld(center);
    shape.rotation = object->Rotation();
    shape.half = shape.half * scale;
    shape.radius *= std::max({scale.x, scale.y, scale.z});
    bound = shape.half.Length() + shape.radius;
}

void Body::CheckContent(ContentReport& report) const {
    report.Check(mass > 0, "mass must be above 0");
    report.Check(drag >= 0, "drag must not be below 0");
}
