#include "game/enemies/core/Markers.h"

#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "game/enemies/core/Arena.h"
#include "game/stage/StagePause.h"

DESCRIBE(EndsAtWall, Component, Longest, KeepsShape)
DESCRIBE(WaitsInPauses, Component)
DESCRIBE(RedCircle, Component)

void EndsAtWall::OnFrame() {
    constexpr float nothing = 0.01f;
    Vector3 scale = object->LocalScale();
    float way = Arena().WayOut(object->Position(), object->Forward());
    scale.z = std::clamp(way, nothing, Longest);
    if (KeepsShape) scale.x = scale.z;
    object->SetLocalScale(scale);
}

void WaitsInPauses::OnFrame() {
    object->Get<Animator>()->SetEnabled(!IsStagePaused());
}

void RedCircle::OnCreate() {
    if (Instance) return;
    Instance = this;
    object->KeepAcrossScenes();
}

void RedCircle::OnFirstFrame() {
    if (!_enemyTransformPosition) object->SetActive(false);
}

void RedCircle::SetEnemyTransform(SceneObject* enemy) {
    _enemyTransformPosition = enemy;
    object->SetActive(true);
}

void RedCircle::OnFrame() {
    if (!_enemyTransformPosition) return object->SetActive(false);
    object->SetPosition(_enemyTransformPosition->Position().Flat() + Vector3{0, 0.5f, 0});
}
