#include "game/level/SceneParts.h"

#include "engine/Scenes.h"
#include "engine/physics/Body.h"
#include "engine/rendering/ParticleEffect.h"

DESCRIBE(InstantiateDropsOnWater, Component, rainDripsPrefab)
DESCRIBE(ShatterSphere, Component, rigidBodies, explosionForce, moveForce, startDirection)

void InstantiateDropsOnWater::OnFirstFrame() {
    for (SceneObject* water : Scenes::FindAllByTag("Water"))
        if (ParticleEffect* drops = Create(rainDripsPrefab, water))
            drops->object->SetLocalPosition({});
}

void ShatterSphere::OnFirstFrame() {
    float radius = object->LocalScale().x;
    for (auto& piece : rigidBodies) {
        if (!piece) continue;
        Vector3 away = piece->object->Position() - object->Position();
        float nearness = Clamp01(1 - away.Length() / radius);
        piece->AddForce(away.Normalized() * (explosionForce * nearness));
        piece->AddImpulse(startDirection * moveForce);
    }
}
