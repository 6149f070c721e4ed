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

    // Calls `visit` once for each collider whose square touches the upright box.
    template <class Visit>
    static void ForEachNear(Vector3 low, Vector3 high, Visit&& visit);
    // The same along a way, the near squares first; it ends where `visit` has cut the length off.
    template <class Visit>
    static void ForEachAlong(Vector3 origin, Vector3 direction, const float& length, float radius,
                             Visit&& visit);

private:
    static constexpr int Side = 64;                   // squares each way
    static constexpr int FirstX = -26, FirstZ = -32;  // the arena lies in their middle

    static int Square(float place, int first) {
        return std::clamp(int(std::floor(place)) - first, 0, Side - 1);
    }
    static std::vector<Collider*>& Cell(int x, int z) { return cells[size_t(z * Side + x)]; }
    static void TakeOut(Collider* collider);
    // How far the way runs before it has left everything behind.
    static float WayThroughAll(Vector3 origin, Vector3 direction, float radius);
    static bool IsInside(Vector3 place) {
        return place.x >= FirstX && place.x < FirstX + Side && place.z >= FirstZ &&
               place.z < FirstZ + Side;
    }
    template <class Visit>
    static void VisitCell(int x, int z, Visit&& visit);

    static inline std::vector<Collider*> all;
    static inline std::vector<Collider*> cells[Side * Side];
    static inline std::vector<uint32_t> removed;
    static inline Vector3 lowest, highest;  // everything there ever was lies between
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
    int lastX = Square(high.x, FirstX), lastZ = Square(high.z, FirstZ);
    for (int z = Square(low.z, FirstZ); z <= lastZ; ++z)
        for (int x = Square(low.x, FirstX); x <= lastX; ++x) VisitCell(x, z, visit);
}

template <class Visit>
void ColliderGrid::ForEachAlong(Vector3 origin, Vector3 direction, const float& length,
                                float radius, Visit&& visit) {
    float end = std::min(length, WayThroughAll(origin, direction, radius));
    Vector3 last = origin + direction * end;
    if (radius > 0 || !IsInside(origin) || !IsInside(last)) {
        Vector3 low{std::min(origin.x, last.x) - radius, 0, std::min(origin.z, last.z) - radius};
        Vector3 high{std::max(origin.x, last.x) + radius, 0, std::max(origin.z, last.z) + radius};
        return ForEachNear(low, high, visit);
    }
    // From square to square, always over the border that comes first.
    ++visitNumber;
    int x = Square(origin.x, FirstX), z = Square(origin.z, FirstZ);
    int stepX = direction.x < 0 ? -1 : 1, stepZ = direction.z < 0 ? -1 : 1;
    float perX = 1 / std::max(std::abs(direction.x), 1e-9f),
          perZ = 1 / std::max(std::abs(direction.z), 1e-9f);
    auto toBorder = [](float place, int step) {
        return step > 0 ? 1 - (place - std::floor(place)) : place - std::floor(place);
    };
    float nextX = toBorder(origin.x, stepX) * perX, nextZ = toBorder(origin.z, stepZ) * perZ;
    for (float passed = 0;
         passed <= std::min(length, end) && x >= 0 && x < Side && z >= 0 && z < Side;) {
        VisitCell(x, z, visit);
        passed = std::min(nextX, nextZ);
        if (nextX < nextZ)
            x += stepX, nextX += perX;
        else
            z += stepZ, nextZ += perZ;
    }
}
