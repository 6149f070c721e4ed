#include "game/onboarding/HoldToSkip.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Input.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "game/stage/CinematicScene.h"
#include "game/stage/GameControl.h"

DESCRIBE(HoldToSkip, Component, _holdToSkipTime, _circleImage, group)

void HoldToSkip::CheckContent(ContentReport& report) const {
    report.Check(_holdToSkipTime > 0, "_holdToSkipTime must be above 0");
}

void HoldToSkip::OnFrame() {
    const Touch* finger = Input::Pointer();
    // Only a new touch counts: the player's thumb may still be steering from the previous room.
    isHeld = finger && !finger->isOver && (isHeld || finger->isNew);
    _elapsedTime = isHeld ? _elapsedTime + FrameTime() : 0;
    _circleImage->fill = _elapsedTime / float(_holdToSkipTime);
    group->opacity = isHeld ? 1 : 0.6f;
    if (_elapsedTime < float(_holdToSkipTime) || !CinematicScene::Instance) return;
    CinematicScene::Instance->End();
    if (GameControl::Instance) GameControl::Instance->GamePause = GamePause::NO;
}
