#include "game/enemies/core/Spinning.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "game/stage/StagePause.h"

DESCRIBE(Spinning, Component, Speed)

void Spinning::OnFrame() {
    if (!IsStagePaused())
        object->SetLocalRotation(object->LocalRotation() * Quaternion::Euler(Speed * FrameTime()));
}
