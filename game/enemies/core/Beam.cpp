#include "game/enemies/core/Beam.h"

#include "engine/SceneObject.h"
#include "game/combat/Walls.h"

DESCRIBE(Beam, Component)

float Beam::UpdateLength() {
    constexpr float maxLength = 100;
    uint32_t blockingLayers =
        AllWalls | LayerMask(Parameters::LevelGateLighting, LayerNamed("LevelGround"));
    Vector3 scale = object->LocalScale();
    if (auto hit =
            Physics::Raycast(object->Position(), object->Forward(), maxLength, blockingLayers))
        scale.z = hit->distance;
    object->SetLocalScale(scale);
    return scale.z;
}
