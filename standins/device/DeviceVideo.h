// Stands in for a rewarded video: covers every scene for a few seconds, and pauses the game. If
// closed early, it doesn't count as watched.
#pragma once

#include <functional>

#include "engine/Component.h"

class CanvasMotion;
class Image;
class Label;

class DeviceVideo : public Component {
public:
    using Ended = std::function<void(bool wasWatched)>;
    static DeviceVideo* Play(Ended ended);

    void Close();
    void AutoClose(bool wasWatched, float seconds);

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    int Order() const override { return -2000; }  // runs first, so that nothing else gets its keys
    Routine CloseLater(bool wasWatched, float seconds);
    void ShowTime();

    Ended ended;
    float length = 6;  // seconds
    float watched = 0;

    Ref<Image> bar, ring;
    Ref<Label> countdown;
    Ref<SceneObject> check;
    Ref<CanvasMotion> closeMotion;
};
