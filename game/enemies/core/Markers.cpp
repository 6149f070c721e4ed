#include "game/enemies/core/Markers.h"

#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "game/combat/Arena.h"
#include "game/stage/StagePause.h"

DESCRIBE(EndsAtWall, Component, Longest, KeepsShape)
DESCRIBE(WaitsInPauses, Component)

void EndsAtWall::OnFrame() {
    if (!HasArena()) return;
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
