#include "game/enemies/core/Markers.h"

#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/picture/Drawn.h"
#include "game/enemies/core/Arena.h"
#include "game/stage/StagePause.h"

DESCRIBE(LandingMarker, Component, EndsAt)
DESCRIBE(EndsAtWall, Component)
DESCRIBE(WaitsInPauses, Component)
DESCRIBE(RedCircle, Component)

LandingMarker* MarkLanding(const Template<>& marker, Vector3 place, SceneObject* coming) {
    SceneObject* made = Create(marker, place.Flat() + Vector3{0, 0.1f, 0});
    LandingMarker* mark = made ? made->Get<LandingMarker>() : nullptr;
    if (mark) mark->Follow(coming);
    return mark;
}

void LandingMarker::Follow(SceneObject* what) {
    coming = what;
    start = WayLeft();
}

float LandingMarker::WayLeft() const {
    return (coming->Position() - object->Position()).Flat().Length();
}

void LandingMarker::OnFrame() {
    if (!coming) return object->Destroy();
    float part = start > 0 ? WayLeft() / start : 0;
    if (EndsAt > 0 && part <= EndsAt) return object->Destroy();
    for (Drawn* shown : object->GetAllInChildren<Drawn>())
        shown->material.color.a = Clamp01(1 - part);
}

void EndsAtWall::OnFrame() {
    constexpr float nothing = 0.01f;
    Vector3 scale = object->LocalScale();
    scale.z = std::max(Arena().WayOut(object->Position(), object->Forward()), nothing);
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
