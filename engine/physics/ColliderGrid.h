// All enabled colliders, sorted into squares of one unit, so that queries look at only a few of
// them.
#pragma once

#include "engine/physics/Collider.h"

class ColliderGrid {
public:
    static void Add(Collider* collider);
    static void Remove(Collider* collider);
    static void Place(Collider* collider);         // call again after its shape has changed
    static void BodyChanged(SceneObject* object);  // a body was added or removed
    static void Refresh();  // updates every object that has moved since the last call
    static const std::vector<Collider*>& All() { return all; }
    // Numbers of the colliders that were disabled since the last call; a collider gets a new one
    // each time it is enabled.
    static std::vector<uint32_t> TakeRemoved() { return std::exchange(removed, {}); }

    // Calls `visit` once for each collider whose bounding box overlaps the given one.
    template <class Visit>
    static void ForEachNear(Vector3 low, Vector3 high, Visit&& visit);
    // Calls `visit` once for each collider near the path of a sphere, roughly nearest first.
    // `visit` may shorten `length` to end the search early.
    template <class Visit>
    static void ForEachAlong(Vector3 origin, Vector3 direction, const float& length, float radius,
                             Visit&& visit);

private:
    static constexpr int Side = 64;                   // squares per side
    static constexpr int FirstX = -26, FirstZ = -32;  // centres the grid on the arena

    // Anything beyond the border counts as part of the outermost square.
    static int CellIndex(float place, int first) {
        float offset = place - float(first);
        return offset > 0 ? int(std::min(offset, Side - 1.0f)) : 0;
    }
    static std::vector<Collider*>& Cell(int x, int z) { return cells[size_t(z * Side + x)]; }
    static void RemoveFromCells(Collider* collider);
    template <class Visit>
    static void VisitCell(int x, int z, Visit&& visit);

    static inline std::vector<Collider*> all;
    static inline std::vector<Collider*> cells[Side * Side];
    static inline std::vector<uint32_t> removed;
    static inline uint32_t lastNumber = 0, visitNumber = 0;
};

template <class Visit>
void ColliderGrid::VisitCell(int x, int z, Visit&& visit) {
    for (Collider* collider : Cell(x, z))
        if (std::exchange(collider->lastVisit, visitNumber) != visitNumber) visit(*collider);
}

template <class Visit>
void ColliderGrid::ForEachNear(Vector3 low, Vector3 high, Visit&& visit) {
    ++visitNumber;
    auto visitNear = [&](Collider& collider) {
        if (collider.low.x <= high.x && collider.high.x >= low.x && collider.low.z <= high.z &&
            collider.high.z >= low.z && collider.low.y <= high.y && collider.high.y >= low.y)
            visit(collider);
    };
    int lastX = CellIndex(high.x, FirstX), lastZ = CellIndex(high.z, FirstZ);
    for (int z = CellIndex(low.z, FirstZ); z <= lastZ; ++z)
        for (int x = CellIndex(low.x, FirstX); x <= lastX; ++x) VisitCell(x, z, visitNear);
}

template <class Visit>
void ColliderGrid::ForEachAlong(Vector3 origin, Vector3 direction, const float& length,
                                float radius, Visit&& visit) {
    ++visitNumber;
    auto visitNear = [&](Collider& collider) {
        Vector3 toCenter = collider.shape.center - origin;
        float along = std::clamp(Dot(toCenter, direction), 0.0f, length),
              reach = collider.boundingRadius + radius;
        if ((toCenter - direction * along).SquaredLength() <= reach * reach) visit(collider);
    };
    // Goes row by row along the longer axis of the path, and in each row visits only the squares
    // that the sphere touches.
    bool isAlongX = std::abs(direction.x) > std::abs(direction.z);
    float from = isAlongX ? origin.x : origin.z, side = isAlongX ? origin.z : origin.x;
    float speed = isAlongX ? direction.x : direction.z,
          drift = isAlongX ? direction.z : direction.x;
    int firstRow = isAlongX ? FirstX : FirstZ, firstInRow = isAlongX ? FirstZ : FirstX;
    int step = speed < 0 ? -1 : 1, last = speed < 0 ? 0 : Side - 1;
    float perRow = 1 / std::max(std::abs(speed), 1e-6f);
    float enter = 0;
    for (int row = CellIndex(from - float(step) * radius, firstRow);; row += step) {
        // The back of the sphere leaves a row after its front has entered the next one.
        float border = float(row + firstRow + (step > 0 ? 1 : 0));
        float gap = (border - from) * float(step);
        float leave = row == last ? length : std::min((gap + radius) * perRow, length);
        float a = side + drift * enter, b = side + drift * std::max(leave, enter);
        int end = CellIndex(std::max(a, b) + radius, firstInRow);
        for (int i = CellIndex(std::min(a, b) - radius, firstInRow); i <= end; ++i)
            VisitCell(isAlongX ? row : i, isAlongX ? i : row, visitNear);
        enter = std::max((gap - radius) * perRow, 0.0f);
        if (row == last || enter > length) return;
    }
}
