#include "game/services/Loader.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/CanvasGroup.h"

DESCRIBE(Loader, Component)

void Loader::OnCreate() {
    if (!Instance) Instance = this;
    CanvasGroup = object->Get<class CanvasGroup>();
}

void Loader::EnableLoader() {
    _isTimerOn = true;
    CanvasGroup->Show();
}

void Loader::DisableLoader() {
    _timeout = MaxSeconds;
    _isTimerOn = false;
    CanvasGroup->Hide();
}

void Loader::OnFrame() {
    if (_isTimerOn && (_timeout -= FrameTime()) <= 0) DisableLoader();
}
