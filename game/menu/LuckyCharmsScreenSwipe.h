// Two pages side by side on a strip that can be dragged, and that settles on one of them.
#pragma once

#include <vector>

#include "engine/Component.h"

class Rect;
struct DragGesture;

class LuckyCharmsScreenSwipe : public Component {
public:
    void ResetLuckyScreen();  // to the first page

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void OnDrag(const DragGesture& gesture);
    void ChoosePage(float move);

    std::vector<Ref<Rect>> _screens;
    float _swipeSpeed = 60;  // times the frame time, so that the strip follows the finger
    float _lerpSpeed = 10;   // fraction of the remaining distance per second
    float _screenSwitchMultiplier = 0.5f;  // fraction of a page's width that changes the page

    Ref<Rect> _thisRectTransform;
    float _sizeOfEachScreen = 0;  // not a size: the strip's offset at the second page, so negative
    float _startPositionX = 0;
    bool _lerpScreens = false;
    bool isSecondPage = false;
};
