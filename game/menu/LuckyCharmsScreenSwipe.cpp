#include "game/menu/LuckyCharmsScreenSwipe.h"

#include <cmath>

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Recognizers.h"
#include "engine/canvas/Rect.h"
#include "game/menu/HelpPopups.h"
#include "game/services/ScreenControl.h"

DESCRIBE(LuckyCharmsScreenSwipe, Component, _screens, _swipeSpeed, _lerpSpeed,
         _screenSwitchMultiplier)

void LuckyCharmsScreenSwipe::OnFirstFrame() {
    _thisRectTransform = Rect::Of(*object);
    for (auto& screen : _screens) _sizeOfEachScreen -= screen->Width() / float(_screens.size());
    object->Get<DragRecognizer>()->dragged.Add(this, &LuckyCharmsScreenSwipe::OnDrag);
    LuckyCharmPopup::Instance->object->Get<CustomScreen>()->shown.Add(
        this, &LuckyCharmsScreenSwipe::ResetLuckyScreen);
}

void LuckyCharmsScreenSwipe::OnDrag(const DragGesture& gesture) {
    if (!LuckyCharmPopup::Instance->IsScreenActive()) return;
    float x = _thisRectTransform->Offset().x;
    if (gesture.phase == DragPhase::Started) {
        _startPositionX = x;
        _lerpScreens = false;
    }
    if (gesture.phase == DragPhase::Ended) return ChoosePage(x - _startPositionX);
    bool isWithinReach = x >= _sizeOfEachScreen * (1 + _screenSwitchMultiplier) &&
                         x < std::abs(_sizeOfEachScreen * _screenSwitchMultiplier);
    if (isWithinReach)
        _thisRectTransform->SetOffset({x + _swipeSpeed * gesture.move.x * FrameTime(), 0});
}

// A short swipe to the left doesn't change the page.
void LuckyCharmsScreenSwipe::ChoosePage(float move) {
    if (move >= 0) isSecondPage = false;
    if (move <= _sizeOfEachScreen * _screenSwitchMultiplier) isSecondPage = true;
    _lerpScreens = true;
}

void LuckyCharmsScreenSwipe::OnFrame() {
    if (!_lerpScreens) return;
    Vector2 target{isSecondPage ? _sizeOfEachScreen : 0, 0};
    Vector2 offset = Lerp(_thisRectTransform->Offset(), target, _lerpSpeed * FrameTime());
    _lerpScreens = Distance(offset, target) >= 2;
    _thisRectTransform->SetOffset(_lerpScreens ? offset : target);
    if (_lerpScreens) return;
    LuckyCharmPopup& popup = *LuckyCharmPopup::Instance;
    isSecondPage ? popup.SecondScreenActive() : popup.FirstScreenActive();
}

void LuckyCharmsScreenSwipe::ResetLuckyScreen() {
    isSecondPage = _lerpScreens = false;
    _thisRectTransform->SetOffset({});
    LuckyCharmPopup::Instance->FirstScreenActive();
}
