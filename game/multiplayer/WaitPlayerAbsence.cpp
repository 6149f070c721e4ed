#include "game/multiplayer/WaitPlayerAbsence.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/Text.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"

DESCRIBE(WaitPlayerAbsence, Component, SecondToWait, CountText)

bool WaitPlayerAbsence::IsShown() {
    return Instance && Instance->CanvasGroup->opacity > 0;
}

void WaitPlayerAbsence::OnCreate() {
    Instance = this;
    CanvasGroup = object->Get<class CanvasGroup>();
}

void WaitPlayerAbsence::OnFrame() {
    if (CanvasGroup->opacity < 1)
        _currentSeconds = SecondToWait;
    else if ((_currentSeconds -= UnscaledFrameTime()) <= 0 && GameManagerForMultiplayer::Instance)
        GameManagerForMultiplayer::Instance->PartWays();
    CountText->SetText(Text(RoundToInt(std::max(_currentSeconds, 0.0f))));
}
