#include "engine/physics/ColliderGrid.h"

#include "engine/physics/Body.h"

static Body* FindBody(SceneObject* object) {
    for (SceneObject* at = object; at; at = at->Parent())
        if (Body* body = at->Get<Body>(); body && body->IsActiveAndEnabled()) return body;
    return nullptr;
}

void ColliderGrid::Add(Collider* collider) {
    collider->object->Watch();
    collider->number = ++lastNumber;
    all.push_back(collider);
    Place(collider);
}

void ColliderGrid::Remove(Collider* collider) {
    TakeOut(collider);
    std::erase(all, collider);
    removed.push_back(collider->number);
}

void ColliderGrid::BodyChanged(SceneObject* object) {
    for (Collider* collider : object->GetAllInChildren<Collider>(true))
        collider->body = FindBody(collider->object);
}

void ColliderGrid::TakeOut(Collider* collider) {
    if (!std::exchange(collider->isInGrid, false)) return;
    auto [fromX, toX, fromZ, toZ] = collider->cells;
    for (int z = fromZ; z <= toZ; ++z)
        for (int x = fromX; x <= toX; ++x) std::erase(Cell(x, z), collider);
}

void ColliderGrid::Place(Collider* collider) {
    collider->body = FindBody(collider->object);
    collider->Measure();
    const Solid& shape = collider->shape;
    Vector3 low = shape.center - shape.Reach(), high = shape.center + shape.Reach();
    lowest = {std::min(lowest.x, low.x), 0, std::min(lowest.z, low.z)};
    highest = {std::max(highest.x, high.x), 0, std::max(highest.z, high.z)};
    int now[4] = {Square(low.x, FirstX), Square(high.x, FirstX), Square(low.z, FirstZ),
                  Square(high.z, FirstZ)};
    if (collider->isInGrid && std::equal(now, now + 4, collider->cells)) return;
    TakeOut(collider);
    std::copy(now, now + 4, collider->cells);
    collider->isInGrid = true;
    for (int z = now[2]; z <= now[3]; ++z)
        for (int x = now[0]; x <= now[1]; ++x) Cell(x, z).push_back(collider);
}

float ColliderGrid::WayThroughAll(Vector3 origin, Vector3 direction, float radius) {
    auto leaves = [&](float from, float along, float low, float high) {
        if (std::abs(along) < 1e-6f) return 1e9f;
        return ((along > 0 ? high : low) + std::copysign(radius, along) - from) / along;
    };
    return std::min(leaves(origin.x, direction.x, lowest.x, highest.x),
                    leaves(origin.z, direction.z, lowest.z, highest.z));
}

void ColliderGrid::Refresh() {
    if (SceneObject::Moved().empty()) return;
    std::vector<SceneObject*> moved = std::exchange(SceneObject::Moved(), {});
    for (SceneObject* object : moved) {
        object->Position();  // from now on it tells of its next move
        for (Component* component : object->Components())
            if (auto* collider = dynamic_cast<Collider*>(component); collider && collider->isInGrid)
                Place(collider);
    }
}
