#include "engine/physics/Motion.h"

#include "engine/physics/ColliderGrid.h"
#include "engine/physics/Physics.h"

void Body::OnEnable() {
    Motion::Add(this);
    ColliderGrid::BodyChanged(object);
}

void Body::OnDisable() {
    Motion::Remove(this);
    ColliderGrid::BodyChanged(object);
}

static void Freeze(Vector3& v, const std::array<bool, 3>& axes) {
    if (axes[0]) v.x = 0;
    if (axes[1]) v.y = 0;
    if (axes[2]) v.z = 0;
}

void Motion::MoveAll(Vector3 gravity) {
    for (Body* body : bodies) {
        if (!body->IsAlive()) continue;
        if (!body->isKinematic) Drive(*body, gravity);
        body->forces = {};
        body->arrival = body->velocity;
        if (!body->isKinematic) Travel(*body);
    }
}

void Motion::Drive(Body& body, Vector3 gravity) {
    Vector3 push = body.forces / body.mass + (body.usesGravity ? gravity : Vector3{});
    body.velocity = (body.velocity + push * FixedStep) * std::exp(-body.drag * FixedStep);
    Freeze(body.velocity, body.freezesPosition);
    Freeze(body.angularVelocity, body.freezesRotation);
    if (!body.velocity.IsFinite()) body.velocity = {};
    if (!body.angularVelocity.IsFinite()) body.angularVelocity = {};
}

void Motion::Travel(Body& body) {
    Vector3 way = body.velocity * FixedStep;
    float length = way.Length();
    // Who is faster than it is thick would jump over thin walls: it stops just inside what it
    // meets.
    Collider* own = body.object->Get<Collider>();
    if (own && !own->isTrigger && own->IsActiveAndEnabled()) {
        const Solid& shape = own->World();
        float thickness = shape.radius + std::min({shape.half.x, shape.half.y, shape.half.z});
        if (length > thickness) {
            for (const RayHit& hit :
                 Physics::RaycastAll(shape.center, way, length + thickness, ~0u, Triggers::Pass)) {
                if (hit.collider->GetBody() == &body) continue;
                if (!LayersTouch(own->object->layer, hit.collider->object->layer)) continue;
                way = way * (std::max(hit.distance - thickness * 0.9f, 0.0f) / length);
                break;
            }
        }
    }
    if (length > 0) body.object->SetPosition(body.object->Position() + way);
    if (float turn = body.angularVelocity.Length(); turn > 0)
        body.object->SetRotation(Quaternion::AroundAxis(body.angularVelocity, turn * FixedStep) *
                                 body.object->Rotation());
}

Vector3 Motion::ArrivedWith(const Collider& collider) {
    return collider.body ? collider.body->arrival : Vector3{};
}

void Motion::PushApart(Collider& a, Collider& b) {
    SolidGap gap = GapBetween(a.World(), b.World());
    if (gap.distance >= 0) return;
    auto yielding = [](Collider& collider) {
        return CanBePushed(collider) ? 1 / collider.body->mass : 0;
    };
    float partA = yielding(a), partB = yielding(b), all = partA + partB;
    if (all <= 0) return;
    auto push = [&](Collider& collider, Vector3 normal, float part) {
        if (part <= 0) return;
        Body& body = *collider.body;
        Vector3 way = normal * (-gap.distance * part / all);
        Freeze(way, body.freezesPosition);
        body.object->SetPosition(body.object->Position() + way);
        float towards = Dot(body.velocity, normal);
        if (towards < 0) body.velocity -= normal * towards;
    };
    push(a, gap.normal, partA);
    push(b, -gap.normal, partB);
}
