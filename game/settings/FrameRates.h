// The frame rate that the player really sees.
#pragma once

#include "engine/Component.h"

class Label;

// Measures the frame rate in fights, and reports it once per player, after their first chapter.
class FPSCounter : public Component {
protected:
    void OnFrame() override;

private:
    void Report();

    int lastFrameCount = 0;  // to count each frame in the window only once
    int _fpsCounter = 0;     // frames with enemies in them ...
    double _fpsSum = 0;      // ... and their duration in seconds
};

// For developers.
class FpsDisplay : public Component {
protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Ref<Label> _fpsText, _milisecondsText;
    int lastFrameCount = 0;
    double deltaTime = 0;
};
