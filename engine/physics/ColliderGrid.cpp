#include "engine/physics/ColliderGrid.h"

#include "engine/physics/Body.h"

static Body* FindBody(const SceneObject* object) {
    while (object && !object->body) object = object->Parent();
    return object ? object->body : nullptr;
}

void ColliderGrid::Add(Collider* collider) {
    collider->object->colliders.push_back(collider);
    collider->number = ++lastNumber;
    all.push_back(collider);
    Place(collider);
}

void ColliderGrid::Remove(Collider* collider) {
    TakeOut(collider);
    std::erase(collider->object->colliders, collider);
    std::erase(all, collider);
    removed.push_back(collider->number);
}

void ColliderGrid::BodyChanged(SceneObject* object) {
    for (Collider* collider : object->colliders) collider->body = FindBody(object);
    for (SceneObject* child : object->Children())
        if (!child->body) BodyChanged(child);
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
    int now[4] = {Square(collider->low.x, FirstX), Square(collider->high.x, FirstX),
                  Square(collider->low.z, FirstZ), Square(collider->high.z, FirstZ)};
    if (collider->isInGrid && std::equal(now, now + 4, collider->cells)) return;
    TakeOut(collider);
    std::copy(now, now + 4, collider->cells);
    collider->isInGrid = true;
    for (int z = now[2]; z <= now[3]; ++z)
        for (int x = now[0]; x <= now[1]; ++x) Cell(x, z).push_back(collider);
}

void ColliderGrid::Refresh() {
    if (SceneObject::Moved().empty()) return;
    static std::vector<SceneObject*> moved;
    moved.swap(SceneObject::Moved());
    for (SceneObject* object : moved) {
        object->Position();  // from now on it tells of its next move
        for (Collider* collider : object->colliders) Place(collider);
    }
    moved.clear();
}
