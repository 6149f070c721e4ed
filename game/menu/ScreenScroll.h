// The menu's pages: 0 shop, 1 equipment, 2 home, 3 talents, 4 events. They sit side by side on a
// sliding strip. A page is open while its object is active; closed ones take up no space.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"

class CanvasGroup;
class Rect;

class ScreenScroll : public Component {
public:
    static inline Ref<ScreenScroll> Instance;

    SceneObject* GetCurrentlyActiveScreen() const;
    SceneObject* Screen(int index) const;
    bool IsOpen(int index) const;

    void SetupScreens();  // call again when more pages have opened
    void SwipeOnButtonClick(int buttonIndex);
    void SwipeOnButtonClickInstant(int buttonIndex);
    void TurnOnActiveScreen();  // and hides all others

protected:
    void OnCreate() override;
    void OnFirstFrame() override { SetupScreens(); }
    void OnFrame() override;

private:
    void CheckContent(ContentReport& report) const override;
    CanvasGroup& GroupOf(int index) const;
    void MakeCurrent(int index);
    Vector2 StripOffsetFor(int index) const;  // offset of the strip that shows the page
    void Announce();

    Ref<Rect> ScrollableScreenRect;  // the strip
    std::vector<Ref<Rect>> AllScrollableScreens;
    float _lerpSpeed = 9;              // fraction of the remaining distance per second
    float _lerpOffset = 1;             // distance at which the slide ends
    float _lerpProgressOffset = 0.3f;  // fraction of a slide after which the page is announced

    int _currentlyActiveScreen = 2, announcedScreen = 2;
    bool _doLerp = false;
    bool _passedLerpOffset = false;  // this slide has announced its page
    float announceAt = 0;            // fraction of this slide
    Vector2 _startLerpPosition, _targetLerpPosition;
};
