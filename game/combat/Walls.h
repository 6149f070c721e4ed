// Obstacle checks for characters that walk and for those that fly.
#pragma once

#include <optional>

#include "engine/physics/Physics.h"
#include "game/combat/Parameters.h"

inline constexpr uint32_t OuterWalls = LayerMask(Parameters::StaticWallLayer);
inline constexpr uint32_t AllWalls = LayerMask(Parameters::StaticWallLayer, Parameters::WallLayer);
inline constexpr uint32_t Obstacles =
    LayerMask(Parameters::WallLayer, Parameters::WaterLayer, Parameters::SpikesLayer);
inline constexpr uint32_t EnemyLayers =
    LayerMask(Parameters::EnemyLayer, Parameters::BossLayer, Parameters::FlyEnemyLayer);

// Checks the straight line to the goal.
bool HasClearPath(const SceneObject& walker, Vector3 goal, uint32_t obstacles = Obstacles);

std::optional<RayHit> WallAhead(const SceneObject& flyer, float distance,
                                uint32_t walls = OuterWalls);
// These two turn a flyer away from a wall ahead, and return whether there was one.
bool BounceOff(SceneObject& flyer, float distance, uint32_t walls = OuterWalls);  // like a ball
bool TurnBackAtWall(SceneObject& flyer, float distance, uint32_t walls = OuterWalls);
