// All colliders that are switched on, sorted into squares of one unit, so that whoever asks for a
// place looks at few of them.
#pragma once

#include "engine/physics/Collider.h"

class ColliderGrid {
public:
    static void Add(Collider* collider);
    static void Remove(Collider* collider);
    static void Place(Collider* collider);         // again, after its shape has changed
    static void BodyChanged(SceneObject* object);  // one came or went there
    static void Refresh();  // takes in every object that has moved since the last time
    static const std::vector<Collider*>& All() { return all; }
    // Numbers of colliders that were switched off since the last call; each switching on gives a
    // new one.
    static std::vector<uint32_t> TakeRemoved() { return std::exchange(removed, {}); }

    // Calls `visit` once for each collider that comes near the upright box.
    template <class Visit>
    static void ForEachNear(Vector3 low, Vector3 high, Visit&& visit);
    // The same for the way of a ball, the near ones first; it ends where `visit` has cut the length
    // off.
    template <class Visit>
    static void ForEachAlong(Vector3 origin, Vector3 direction, const float& length, float radius,
                             Visit&& visit);

private:
    static constexpr int Side = 64;                   // squares each way
    static constexpr int FirstX = -26, FirstZ = -32;  // the arena lies in their middle

    // What lies beyond the border belongs to the last square.
    static int Square(float place, int first) {
        float offset = place - float(first);
        return offset > 0 ? int(std::min(offset, Side - 1.0f)) : 0;
    }
    static std::vector<Collider*>& Cell(int x, int z) { return cells[size_t(z * Side + x)]; }
    static void TakeOut(Collider* collider);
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
    int lastX = Square(high.x, FirstX), lastZ = Square(high.z, FirstZ);
    for (int z = Square(low.z, FirstZ); z <= lastZ; ++z)
        for (int x = Square(low.x, FirstX); x <= lastX; ++x) VisitCell(x, z, visitNear);
}

template <class Visit>
void ColliderGrid::ForEachAlong(Vector3 origin, Vector3 direction, const float& length,
                                float radius, Visit&& visit) {
    ++visitNumber;
    auto visitNear = [&](Collider& collider) {
        Vector3 way = collider.shape.center - origin;
        float along = std::clamp(Dot(way, direction), 0.0f, length), room = collider.bound + radius;
        if ((way - direction * along).SquaredLength() <= room * room) visit(collider);
    };
    // Row after row across the longer of the two directions; each row only as far as the way
    // touches it.
    bool isAlongX = std::abs(direction.x) > std::abs(direction.z);
    float from = isAlongX ? origin.x : origin.z, side = isAlongX ? origin.z : origin.x;
    float speed = isAlongX ? direction.x : direction.z,
          drift = isAlongX ? direction.z : direction.x;
    int firstRow = isAlongX ? FirstX : FirstZ, firstInRow = isAlongX ? FirstZ : FirstX;
    int step = speed < 0 ? -1 : 1, last = speed < 0 ? 0 : Side - 1;
    float perRow = 1 / std::max(std::abs(speed), 1e-6f);
    float enter = 0;
    for (int row = Square(from - float(step) * radius, firstRow);; row += step) {
        // The ball leaves the row with its back, and has entered the next one with its front.
        float border = float(row + firstRow + (step > 0 ? 1 : 0));
        float gap = (border - from) * float(step);
        float leave = row == last ? length : std::min((gap + radius) * perRow, length);
        float a = side + drift * enter, b = side + drift * std::max(leave, enter);
        int end = Square(std::max(a, b) + radius, firstInRow);
        for (int i = Square(std::min(a, b) - radius, firstInRow); i <= end; ++i)
            VisitCell(isAlongX ? row : i, isAlongX ? i : row, visitNear);
        enter = std::max((gap - radius) * perRow, 0.0f);
        if (row == last || enter > length) return;
    }
}
