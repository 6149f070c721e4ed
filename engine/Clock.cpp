#include "engine/Clock.h"

#include <algorithm>

static struct {
    float frame = FixedStep, scale = 1;
    bool isHeld = false;
    double game = 0, unscaled = 0;
    double physicsDue = 0;
    int64_t number = 0;
    int pictures = 60;
} now;

float FrameTime() {
    return now.frame;
}
float UnscaledFrameTime() {
    return FixedStep;
}
double GameTime() {
    return now.game;
}
double UnscaledTime() {
    return now.unscaled;
}
int64_t FrameNumber() {
    return now.number;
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
    return now.pictures;
}
void SetFrameRate(int pictures) {
    now.pictures = std::clamp(pictures, 1, 240);
}

static float ScaledStep() {
    return now.isHeld ? 0 : FixedStep * now.scale;
}

void ClockControl::BeginFrame() {
    ++now.number;
    now.frame = ScaledStep();
    now.game += now.frame;
    now.unscaled += FixedStep;
    now.physicsDue += now.frame;
}

bool ClockControl::TakePhysicsStep() {
    bool isDue = now.physicsDue > FixedStep * 0.999;
    if (isDue) now.physicsDue -= FixedStep;
    now.frame = isDue ? FixedStep : ScaledStep();
    return isDue;
}

void ClockControl::Reset() {
    now = {};
}
