#include "game/enemies/core/Markers.h"

#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "game/combat/Arena.h"
#include "game/stage/StagePause.h"

DESCRIBE(EndsAtWall, Component, Longest, KeepsShape)
DESCRIBE(WaitsInPauses, Component)

void EndsAtWall::OnFrame() {
    if (!HasArena()) return;
    constexpr float minLength = 0.01f;
    Vector3 scale = object->LocalScale();
    float distance = Arena().DistanceToBorder(object->Position(), object->Forward());
    scale.z = std::clamp(distance, minLength, Longest);
    if (KeepsShape) scale.x = scale.z;
    object->SetLocalScale(scale);
}

void WaitsInPauses::OnFrame() {
    object->Get<Animator>()->SetEnabled(!IsStagePaused());
}
