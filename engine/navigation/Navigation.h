// Pathfinding. The ground is flat, at height 0. Surfaces define where it is. Solid colliders
// without a body, obstacles and a margin as wide as the walkers' radius are cut out of it. Areas
// make parts of it slow to cross.
#pragma once

#include <array>
#include <optional>

#include "engine/Component.h"
#include "engine/Math.h"

// What each kind of ground costs an agent, which takes the cheapest path. Plain ground costs 1.
struct AreaCosts {
    std::array<float, 16> areas;
    AreaCosts() { areas.fill(1); }
};

struct NavPath {
    enum class Kind { None, Partial, Complete };  // Partial: ends as close to the goal as possible
    Kind kind = Kind::None;
    std::vector<Vector3> corners;  // from the start to the end

    float Length() const;
    explicit operator bool() const { return kind != Kind::None; }
};

class Navigation {
public:
    static bool HasGround();  // there is walkable ground
    static NavPath Find(Vector3 from, Vector3 to, const AreaCosts& costs = {});
    // Returns the nearest point on the ground, or on its edge, within `reach`.
    static std::optional<Vector3> NearestPoint(Vector3 place, float reach = 2);
    static std::optional<Vector3> NearestEdge(Vector3 place, float reach = 20);
    // Returns how far a move from a point on the ground gets, sliding along the edge.
    static Vector3 Slide(Vector3 from, Vector3 to);

    static void Invalidate();        // call when anything that shapes the ground changes
    static void RebuildIfChanged();  // once per frame, and after a scene has been built
    static int Version();            // changes each time the ground is rebuilt
};

// A rectangle of ground around its object. Disabling the object removes the ground.
class NavSurface : public Component {
public:
    Vector2 size{1, 1};        // along x and z
    float walkerWidth = 0.3f;  // the walkers' radius

private:
    void OnEnable() override { Navigation::Invalidate(); }
    void OnDisable() override { Navigation::Invalidate(); }
};

// A temporary obstacle, such as a gate, a bridge or a cart. It may move.
class NavObstacle : public Component {
public:
    Vector3 center;
    Vector3 size = Vector3::One();

private:
    void OnEnable() override;
    void OnDisable() override { Navigation::Invalidate(); }
    void OnFrame() override;
    Vector3 lastPosition;
    Quaternion lastRotation;
};

// Ground of a special kind, such as spikes, numbered 1 to 15.
class NavArea : public Component {
public:
    Vector2 size{1, 1};
    int area = 1;

private:
    void OnEnable() override { Navigation::Invalidate(); }
    void OnDisable() override { Navigation::Invalidate(); }
};
