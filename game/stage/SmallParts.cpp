#include "game/stage/SmallParts.h"

#include "engine/Scenes.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Rect.h"
#include "engine/rendering/Camera.h"
#include "game/stage/StagePause.h"

DESCRIBE(DestroyObjectOverTime, Component, TimeForDestroy)

void DestroyObjectOverTime::OnFrame() {
    if (IsStagePaused()) return;
    TimeForDestroy -= FrameTime();
    if (TimeForDestroy <= 0) object->Destroy();
}
