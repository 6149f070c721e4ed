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

const Solid& Collider::WorldShape() const {
    ColliderGrid::Refresh();
    return shape;
}

Body* Collider::GetBody() const {
    ColliderGrid::Refresh();  // its parent may have changed
    return body;
}

Vector3 Collider::ClosestPoint(Vector3 place) const {
    SolidGap gap = GapBetween({place, {}, {}, 0}, WorldShape());
    return gap.distance > 0 ? gap.point : place;
}

void Collider::Reshape() {
    if (isInGrid) ColliderGrid::Place(this);
}

void Collider::Measure() {
    Vector3 scale = object->Scale();
    shape = LocalShape({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
    shape.center = object->ToWorld(center);
    shape.rotation = object->Rotation();
    Vector3 reach = shape.Reach();
    low = shape.center - reach;
    high = shape.center + reach;
    boundingRadius = shape.half.Length() + shape.radius;
}

Solid SphereCollider::LocalShape(Vector3 scale) const {
    return {{}, {}, {}, radius * std::max({scale.x, scale.y, scale.z})};
}
Solid CapsuleCollider::LocalShape(Vector3 scale) const {
    float width = radius * std::max(scale.x, scale.z);
    return {{}, {}, {0, std::max(height * scale.y / 2 - width, 0.0f), 0}, width};
}
Solid BoxCollider::LocalShape(Vector3 scale) const {
    return {{}, {}, size * scale / 2, 0};
}

void SphereCollider::CheckContent(ContentReport& report) const {
    report.Check(radius > 0, "radius must be above 0");
}
void CapsuleCollider::CheckContent(ContentReport& report) const {
    report.Check(radius > 0, "radius must be above 0");
    report.Check(height >= 2 * radius, "height must be at least twice the radius");
}
void BoxCollider::CheckContent(ContentReport& report) const {
    report.Check(size.x > 0 && size.y > 0 && size.z > 0, "size must be above 0");
}
void Body::CheckContent(ContentReport& report) const {
    report.Check(mass > 0, "mass must be above 0");
    report.Check(drag >= 0, "drag must not be below 0");
}
