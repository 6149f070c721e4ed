// Two pages side by side on a strip that the finger moves; it comes to rest on one of them.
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
    float _swipeSpeed = 60;  // times a frame's length: the strip keeps up with the finger
    float _lerpSpeed = 10;   // part of the way that is left, a second
    float _screenSwitchMultiplier = 0.5f;  // of a page's width, from which on the other one comes

    Ref<Rect> _thisRectTransform;
    float _sizeOfEachScreen = 0;  // below 0: the second page is seen there
    float _startPositionX = 0;
    bool _lerpScreens = false;
    bool isSecond = false;
};
