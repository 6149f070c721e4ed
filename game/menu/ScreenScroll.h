// The menu's pages: 0 shop, 1 equipment, 2 home, 3 talents, 4 events. They stand side by side on a
// strip that slides. A page is open while its object is active; closed ones take no place.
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

    void SetupScreens();  // whenever pages have opened
    void SwipeOnButtonClick(int buttonIndex);
    void SwipeOnButtonClickInstant(int buttonIndex);
    void TurnOnActiveScreen();  // and off all others

protected:
    void OnCreate() override;
    void OnFirstFrame() override { SetupScreens(); }
    void OnFrame() override;

private:
    void CheckContent(ContentReport& report) const override;
    CanvasGroup& GroupOf(int index) const;
    void MakeCurrent(int index);
    Vector2 PlaceFor(int index) const;  // of the strip, to show that page
    void Announce();

    Ref<Rect> ScrollableScreenRect;  // the strip
    std::vector<Ref<Rect>> AllScrollableScreens;
    float _lerpSpeed = 9;              // parts of what is left, a second
    float _lerpOffset = 1;             // from here on it has arrived
    float _lerpProgressOffset = 0.3f;  // the part of a slide after which the page is announced

    int _currentlyActiveScreen = 2, announcedScreen = 2;
    bool _doLerp = false;
    bool _passedLerpOffset = false;  // this slide has announced its page
    float announceAt = 0;            // the part of this slide
    Vector2 _startLerpPosition, _targetLerpPosition;
};
