// The game's clock. Frames and physics always advance by 1/60 s, which keeps the game
// deterministic.
#pragma once

#include <cstdint>

inline constexpr float FixedStep = 1.0f / 60.0f;

float FrameTime();  // game seconds in this frame; in physics and contact hooks, the fixed step
float UnscaledFrameTime();  // seconds in this frame, whatever the time scale
double GameTime();          // game seconds since the start
double UnscaledTime();
int64_t FrameNumber();

float TimeScale();
void SetTimeScale(float scale);  // at least 0; takes effect in the next frame
// Stops game time, whatever the time scale, while the device shows something in front of the game.
void HoldGameTime(bool isHeld);

// Frames drawn per second. The game itself always runs at 60.
int FrameRate();
void SetFrameRate(int framesPerSecond);

class ClockControl {  // for AdvanceFrame and tests
public:
    static void BeginFrame();
    static bool TakePhysicsStep();  // true while a step is still due in this frame
    static void Reset();
};
