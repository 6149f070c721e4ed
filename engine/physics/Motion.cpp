#include "engine/physics/Motion.h"

#include "engine/physics/ColliderGrid.h"
#include "engine/physics/Physics.h"

void Body::OnEnable() {
    Motion::Add(this);
}
void Body::OnDisable() {
    Motion::Remove(this);
}

void Motion::Add(Body* body) {
    bodies.push_back(body);
    body->object->body = body;
    ColliderGrid::BodyChanged(body->object);
}

void Motion::Remove(Body* body) {
    std::erase(bodies, body);
    if (body->object->body != body) return;  // another one has taken its place
    body->object->body = nullptr;
    ColliderGrid::BodyChanged(body->object);
}

static void Freeze(Vector3& v, const std::array<bool, 3>& axes) {
    if (axes[0]) v.x = 0;
    if (axes[1]) v.y = 0;
    if (axes[2]) v.z = 0;
}

void Motion::MoveAll(Vector3 gravity) {
    for (Body* body : bodies) {
        if (!body->IsAlive()) continue;
        Drive(*body, gravity);
        Travel(*body);
    }
}

void Motion::Drive(Body& body, Vector3 gravity) {
    Vector3 push = body.forces / body.mass + (body.usesGravity ? gravity : Vector3{});
    body.forces = {};
    if (body.isKinematic) {  // discards earlier forces and speeds, for when it is free again
        body.velocity = body.angularVelocity = body.arrival = {};
        return;
    }
    body.velocity = (body.velocity + push * FixedStep) * std::exp(-body.drag * FixedStep);
    Freeze(body.velocity, body.freezesPosition);
    Freeze(body.angularVelocity, body.freezesRotation);
    if (!body.velocity.IsFinite()) body.velocity = {};
    if (!body.angularVelocity.IsFinite()) body.angularVelocity = {};
    body.arrival = body.velocity;
}

void Motion::Travel(Body& body) {
    Vector3 way = body.velocity * FixedStep;
    if (way != Vector3{})
        body.object->SetPosition(body.object->Position() + way * FreeFraction(body, way));
    if (float turn = body.angularVelocity.Length(); turn > 0)
        body.object->SetRotation(Quaternion::AroundAxis(body.angularVelocity, turn * FixedStep) *
                                 body.object->Rotation());
}

// A body that moves further than its own thickness in a step would jump over thin walls, so it
// stops just inside whatever it hits.
float Motion::FreeFraction(const Body& body, Vector3 way) {
    if (body.object->colliders.empty()) return 1;
    const Collider& own = *body.object->colliders.front();
    const Solid& shape = own.Placed();
    float thickness = shape.radius + std::min({shape.half.x, shape.half.y, shape.half.z});
    float length = way.Length();
    if (own.isTrigger || length <= thickness) return 1;
    for (const RayHit& hit :
         Physics::RaycastAll(own.World().center, way, length + thickness, ~0u, Triggers::Pass)) {
        if (hit.collider->GetBody() == &body) continue;
        if (!LayersTouch(own.object->layer, hit.collider->object->layer)) continue;
        return std::clamp((hit.distance - thickness * 0.9f) / length, 0.0f, 1.0f);
    }
    return 1;
}

Vector3 Motion::ApproachVelocity(const Collider& collider) {
    return collider.GetBody() ? collider.GetBody()->arrival : Vector3{};
}

float Motion::InverseMass(const Collider& collider) {
    const Body* body = collider.GetBody();
    return body && !body->isKinematic ? 1 / body->mass : 0;
}

void Motion::PushApart(Collider& a, Collider& b) {
    float partA = InverseMass(a), partB = InverseMass(b), all = partA + partB;
    if (!(all > 0)) return;
    SolidGap gap = GapBetween(a.World(), b.World());
    if (!(gap.distance < 0)) return;
    if (partA > 0) Push(a, gap.normal * (-gap.distance * partA / all), gap.normal);
    if (partB > 0) Push(b, gap.normal * (gap.distance * partB / all), -gap.normal);
}

void Motion::Push(Collider& collider, Vector3 way, Vector3 normal) {
    Body& body = *collider.GetBody();
    Freeze(way, body.freezesPosition);
    body.object->SetPosition(body.object->Position() + way);
    float towards = Dot(body.velocity, normal);
    if (towards < 0) body.velocity -= normal * towards;
}
