#include "game/combat/Sight.h"

#include <algorithm>

#include "engine/SceneObject.h"
#include "game/combat/MatrixMovingEnemies.h"
#include "game/combat/Walls.h"
#include "game/stage/Roster.h"

bool EnemiesInSight::Sees(const SceneObject& enemy) const {
    return std::ranges::find(visible, &enemy) != visible.end();
}

SceneObject* EnemiesInSight::Nearest(Vector3 position) const {
    auto distance = [&](SceneObject* enemy) {
        return (enemy->Position() - position).SquaredLength();
    };
    const std::vector<SceneObject*>& found = visible.empty() ? hidden : visible;
    auto nearest = std::ranges::min_element(found, {}, distance);
    return nearest != found.end() ? *nearest : nullptr;
}

// The cast is as wide as a shot: an enemy that no shot can reach doesn't count as visible.
EnemiesInSight LookForEnemies(Vector3 from) {
    constexpr float radius = 0.18f, touch = 1;
    constexpr uint32_t castLayers = EnemyLayers | LayerMask(Parameters::WallLayer);
    EnemiesInSight result;
    for (auto& [found, enemy] : Roster::Present->EnemyDictionary) {
        if (!found || !enemy || !found->IsActive() || found->tag != "Enemy" || enemy->IsHidden)
            continue;
        if (IsExactly<EmptyEnemyBehaviour>(*enemy)) continue;
        Vector3 toEnemy = (found->Position() - from).Flat();
        auto hit =
            Physics::SphereCast(from + Vector3{0, 0.5f, 0}, radius, toEnemy, FarAway, castLayers);
        bool isTouching = !hit && toEnemy.Length() < touch;  // casts miss colliders they start in
        if (!hit && !isTouching) continue;
        bool isVisible = isTouching || LayerMask(hit->collider->object->layer) & EnemyLayers;
        (isVisible ? result.visible : result.hidden).push_back(found.Get());
    }
    return result;
}
