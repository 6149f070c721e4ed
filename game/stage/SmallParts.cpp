#include "game/stage/SmallParts.h"

#include "engine/Scenes.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Rect.h"
#include "engine/picture/Camera.h"
#include "game/stage/StagePause.h"

DESCRIBE(OverlayUICamera, Component)
DESCRIBE(ScalerModifier, Component)
DESCRIBE(DestroyObjectOverTime, Component, TimeForDestroy)

void OverlayUICamera::OnEnable() {
    Scenes::loaded.Add(this, &OverlayUICamera::OnSceneLoaded);
}
void OverlayUICamera::OnDisable() {
    Scenes::loaded.Remove(this, &OverlayUICamera::OnSceneLoaded);
}

void OverlayUICamera::OnSceneLoaded(const std::string&) {
    if (Camera* main = Camera::Main()) main->stack.push_back(object->Get<Camera>());
}

void ScalerModifier::OnFrame() {
    constexpr float referenceRatio = 0.55803573f;
    Vector2 size = Rect::Of(*object)->Size();
    float match = size.x / size.y < referenceRatio ? 0.0f : 1.0f;
    Canvas* canvas = object->Get<Canvas>();
    if (canvas && canvas->Match() != match) canvas->SetMatch(match);
}

void DestroyObjectOverTime::OnFrame() {
    if (IsStagePaused()) return;
    TimeForDestroy -= FrameTime();
    if (TimeForDestroy <= 0) object->Destroy();
}
