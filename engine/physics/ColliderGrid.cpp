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
    RemoveFromCells(collider);
    std::erase(collider->object->colliders, collider);
    std::erase(all, collider);
    removed.push_back(collider->number);
}

void ColliderGrid::BodyChanged(SceneObject* object) {
    for (Collider* collider : object->colliders) collider->body = FindBody(object);
    for (SceneObject* child : object->Children())
        if (!child->body) BodyChanged(child);
}

void ColliderGrid::RemoveFromCells(Collider* collider) {
    if (!std::exchange(collider->isInGrid, false)) return;
    auto [fromX, toX, fromZ, toZ] = collider->cells;
    for (int z = fromZ; z <= toZ; ++z)
        for (int x = fromX; x <= toX; ++x) std::erase(Cell(x, z), collider);
}

void ColliderGrid::Place(Collider* collider) {
    collider->body = FindBody(collider->object);
    collider->Measure();
    Collider::Cells now{CellIndex(collider->low.x, FirstX), CellIndex(collider->high.x, FirstX),
                        CellIndex(collider->low.z, FirstZ), CellIndex(collider->high.z, FirstZ)};
    if (collider->isInGrid && now == collider->cells) return;
    RemoveFromCells(collider);
    collider->cells = now;
    collider->isInGrid = true;
    for (int z = now.fromZ; z <= now.toZ; ++z)
        for (int x = now.fromX; x <= now.toX; ++x) Cell(x, z).push_back(collider);
}

void ColliderGrid::Refresh() {
    if (SceneObject::Moved().empty()) return;
    static std::vector<SceneObject*> moved;
    moved.swap(SceneObject::Moved());
    for (SceneObject* object : moved) {
        object->Position();  // reading it makes the object report its next move
        for (Collider* collider : object->colliders) Place(collider);
    }
    moved.clear();
}
