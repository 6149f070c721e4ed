// Where one can walk. The ground is flat, at height 0: surfaces say where it is, solid colliders
// without a body, obstacles and the walkers' width are cut out of it, areas make parts of it slow
// to cross.
#pragma once

#include <array>
#include <optional>

#include "engine/Component.h"
#include "engine/Math.h"

// How an agent rates the kinds of ground; the cheapest way is taken. 1 is a plain one.
struct WayCosts {
    std::array<float, 16> areas;
    WayCosts() { areas.fill(1); }
};

struct Way {
    enum class Kind { None, Partial, Complete };  // partial: as near as one can get
    Kind kind = Kind::None;
    std::vector<Vector3> corners;  // the start first

    float Length() const;
    explicit operator bool() const { return kind != Kind::None; }
};

class Ways {
public:
    static bool Exist();  // some ground can be walked
    static Way Find(Vector3 from, Vector3 to, const WayCosts& costs = {});
    // The nearest place on the ground, or on its border, no further away than `reach`.
    static std::optional<Vector3> NearestPoint(Vector3 place, float reach = 2);
    static std::optional<Vector3> NearestEdge(Vector3 place, float reach = 20);
    // From a place on the ground as far as it goes, sliding along its border.
    static Vector3 Slide(Vector3 from, Vector3 to);

    static void Change();         // something that shapes the ground is different
    static void BringUpToDate();  // once a frame, and when a scene has been built
    static int Version();         // another one after each change
};

// A piece of ground: a rectangle around its object. Switching the object switches the ground.
class WaySurface : public Component {
public:
    Vector2 size{1, 1};        // along x and z
    float walkerWidth = 0.3f;  // from their middle to their side

private:
    void OnEnable() override { Ways::Change(); }
    void OnDisable() override { Ways::Change(); }
};

// What is in the way only for a time: gates, bridges, carts. It may move.
class WayObstacle : public Component {
public:
    Vector3 center;
    Vector3 size = Vector3::One();

private:
    void OnEnable() override;
    void OnDisable() override { Ways::Change(); }
    void OnFrame() override;
    Vector3 lastPosition;
    Quaternion lastRotation;
};

// Ground of another kind, such as spikes: 1 to 15.
class WayArea : public Component {
public:
    Vector2 size{1, 1};
    int area = 1;

private:
    void OnEnable() override { Ways::Change(); }
    void OnDisable() override { Ways::Change(); }
};
