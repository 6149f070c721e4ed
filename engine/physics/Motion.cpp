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
        UpdateVelocity(*body, gravity);
        UpdatePosition(*body);
    }
}

void Motion::UpdateVelocity(Body& body, Vector3 gravity) {
    Vector3 acceleration = body.forces / body.mass + (body.usesGravity ? gravity : Vector3{});
    body.forces = {};
    if (body.isKinematic) {  // so that no old force or speed acts once it is dynamic
        body.velocity = body.angularVelocity = body.approachVelocity = {};
        return;
    }
    body.velocity = (body.velocity + acceleration * FixedStep) * std::exp(-body.drag * FixedStep);
    Freeze(body.velocity, body.freezesPosition);
    Freeze(body.angularVelocity, body.freezesRotation);
    if (!body.velocity.IsFinite()) body.velocity = {};
    if (!body.angularVelocity.IsFinite()) body.angularVelocity = {};
    body.approachVelocity = body.velocity;
}

void Motion::UpdatePosition(Body& body) {
    Vector3 offset = body.velocity * FixedStep;
    if (offset != Vector3{})
        body.object->SetPosition(body.object->Position() + offset * FreeFraction(body, offset));
    if (float turn = body.angularVelocity.Length(); turn > 0)
        body.object->SetRotation(Quaternion::AroundAxis(body.angularVelocity, turn * FixedStep) *
                                 body.object->Rotation());
}

// A body that moves further than its own thickness in a step would jump over thin walls, so it
// stops just inside whatever it hits.
float Motion::FreeFraction(const Body& body, Vector3 offset) {
    if (body.object->colliders.empty()) return 1;
    const Collider& own = *body.object->colliders.front();
    const Solid& shape = own.CachedShape();
    float thickness = shape.radius + std::min({shape.half.x, shape.half.y, shape.half.z});
    float length = offset.Length();
    if (own.isTrigger || length <= thickness) return 1;
    for (const RayHit& hit : Physics::RaycastAll(own.WorldShape().center, offset,
                                                 length + thickness, ~0u, Triggers::Pass)) {
        if (hit.collider->GetBody() == &body) continue;
        if (!LayersTouch(own.object->layer, hit.collider->object->layer)) continue;
        return std::clamp((hit.distance - thickness * 0.9f) / length, 0.0f, 1.0f);
    }
    return 1;
}

Vector3 Motion::ApproachVelocity(const Collider& collider) {
    return collider.GetBody() ? collider.GetBody()->approachVelocity : Vector3{};
}

float Motion::InverseMass(const Collider& collider) {
    const Body* body = collider.GetBody();
    return body && !body->isKinematic ? 1 / body->mass : 0;
}

void Motion::PushApart(Collider& a, Collider& b) {
    float inverseMassA = InverseMass(a), inverseMassB = InverseMass(b),
          sum = inverseMassA + inverseMassB;
    if (!(sum > 0)) return;
    SolidGap gap = GapBetween(a.WorldShape(), b.WorldShape());
    if (!(gap.distance < 0)) return;
    if (inverseMassA > 0) Push(a, gap.normal * (-gap.distance * inverseMassA / sum), gap.normal);
    if (inverseMassB > 0) Push(b, gap.normal * (gap.distance * inverseMassB / sum), -gap.normal);
}

void Motion::Push(Collider& collider, Vector3 offset, Vector3 normal) {
    Body& body = *collider.GetBody();
    Freeze(offset, body.freezesPosition);
    body.object->SetPosition(body.object->Position() + offset);
    float speedAlongNormal = Dot(body.velocity, normal);
    if (speedAlongNormal < 0) body.velocity -= normal * speedAlongNormal;
}
