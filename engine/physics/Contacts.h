// Finds out which colliders touch, and notifies their objects.
#pragma once

#include "engine/Steps.h"
#include "engine/physics/Collider.h"

class Contacts {
public:
    // Finds the pairs of this step, pushes solid ones apart and notifies both sides.
    static void Update();
    static void Reset() { touching.clear(); }

private:
    struct Pair {
        uint32_t first, second;  // numbers of the colliders, the older one first
        Collider *a, *b;
        bool isSolid;
        SolidGap gap;
        bool IsBefore(const Pair& other) const {
            return first != other.first ? first < other.first : second < other.second;
        }
        bool IsSame(const Pair& other) const {
            return first == other.first && second == other.second;
        }
    };

    struct NearPair {
        uint64_t order;  // sorts by the number of `a`, the older collider, then by that of `b`
        Collider *a, *b;
    };
    struct Extent;

    static void ForgetRemoved();
    static std::vector<Extent> SortedExtents();
    static std::vector<NearPair> FindNear();
    static std::vector<Pair> FindTouching();
    static bool WereTouching(const Pair& pair);
    static void Notify(const Pair& pair, Steps::ContactMoment moment);
    static void NotifySide(const Pair& pair, Steps::ContactMoment moment, bool isSecond);

    static inline std::vector<Pair> touching;  // sorted
};
