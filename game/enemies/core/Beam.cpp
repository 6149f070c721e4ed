#include "game/enemies/core/Beam.h"

#include "engine/SceneObject.h"
#include "game/combat/Walls.h"

DESCRIBE(Beam, Component)

float Beam::Reach() {
    constexpr float farthest = 100;
    uint32_t ends = AllWalls | LayerMask(Parameters::LevelGateLighting, LayerNamed("LevelGround"));
    Vector3 scale = object->LocalScale();
    if (auto end = Physics::Raycast(object->Position(), object->Forward(), farthest, ends))
        scale.z = end->distance;
    object->SetLocalScale(scale);
    return scale.z;
}
