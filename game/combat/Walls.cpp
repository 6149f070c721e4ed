#include "game/combat/Walls.h"

#include "engine/SceneObject.h"

bool HasClearPath(const SceneObject& walker, Vector3 goal, uint32_t obstacles) {
    Vector3 from = walker.Position() + Vector3{0, 0.1f, 0}, toGoal = (goal - from).Flat();
    // The ray detects an obstacle the walker is touching; the wide cast would start inside it and
    // miss it.
    return !Physics::Raycast(from, toGoal, toGoal.Length(), obstacles) &&
           !Physics::SphereCast(from, 0.4f, toGoal, toGoal.Length(), obstacles);
}

std::optional<RayHit> WallAhead(const SceneObject& flyer, float distance, uint32_t walls) {
    return Physics::Raycast(flyer.Position(), flyer.Forward(), distance, walls);
}

bool BounceOff(SceneObject& flyer, float distance, uint32_t walls) {
    auto wall = WallAhead(flyer, distance, walls);
    if (wall) flyer.SetRotation(Quaternion::Look(Reflect(flyer.Forward(), wall->normal)));
    return wall.has_value();
}

bool TurnBackAtWall(SceneObject& flyer, float distance, uint32_t walls) {
    bool hasWall = WallAhead(flyer, distance, walls).has_value();
    if (hasWall) flyer.SetRotation(Quaternion::Look(-flyer.Forward()));
    return hasWall;
}
