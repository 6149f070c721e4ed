// Whether something that flies is about to meet a wall, and what it does then.
#pragma once

#include <optional>

#include "engine/physics/Physics.h"
#include "game/combat/Parameters.h"

inline constexpr uint32_t OuterWalls = LayerMask(Parameters::StaticWallLayer);
inline constexpr uint32_t AllWalls = LayerMask(Parameters::StaticWallLayer, Parameters::WallLayer);

std::optional<RayHit> WallAhead(const SceneObject& flyer, float distance,
                                uint32_t walls = OuterWalls);
// These two turn the flyer, and tell whether there was a wall.
bool BounceOff(SceneObject& flyer, float distance, uint32_t walls = OuterWalls);  // like a ball
bool TurnBackAt(SceneObject& flyer, float distance, uint32_t walls = OuterWalls);
