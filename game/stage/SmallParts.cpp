#include "game/stage/SmallParts.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "game/stage/StagePause.h"

DESCRIBE(DestroyObjectOverTime, Component, TimeForDestroy)

void DestroyObjectOverTime::OnFrame() {
    if (IsStagePaused()) return;
    TimeForDestroy -= FrameTime();
    if (TimeForDestroy <= 0) object->Destroy();
}
