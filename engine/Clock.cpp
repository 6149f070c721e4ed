#include "engine/Clock.h"

#include <algorithm>

static struct {
    float frameTime = FixedStep, scale = 1;
    bool isHeld = false;
    double gameTime = 0, unscaled = 0;
    double physicsDue = 0;
    int64_t frameNumber = 0;
    int framesPerSecond = 60;
} now;

float FrameTime() {
    return now.frameTime;
}
float UnscaledFrameTime() {
    return FixedStep;
}
double GameTime() {
    return now.gameTime;
}
double UnscaledTime() {
    return now.unscaled;
}
int64_t FrameNumber() {
    return now.frameNumber;
}
float TimeScale() {
    return now.scale;
}
void SetTimeScale(float scale) {
    now.scale = std::max(scale, 0.0f);
}
void HoldGameTime(bool isHeld) {
    now.isHeld = isHeld;
}
int FrameRate() {
    return now.framesPerSecond;
}
void SetFrameRate(int framesPerSecond) {
    now.framesPerSecond = std::clamp(framesPerSecond, 1, 240);
}

static float ScaledStep() {
    return now.isHeld ? 0 : FixedStep * now.scale;
}

void ClockControl::BeginFrame() {
    ++now.frameNumber;
    now.frameTime = ScaledStep();
    now.gameTime += now.frameTime;
    now.unscaled += FixedStep;
    now.physicsDue += now.frameTime;
}

bool ClockControl::TakePhysicsStep() {
    bool isDue = now.physicsDue > FixedStep * 0.999;
    if (isDue) now.physicsDue -= FixedStep;
    now.frameTime = isDue ? FixedStep : ScaledStep();
    return isDue;
}

void ClockControl::Reset() {
    now = {};
}
