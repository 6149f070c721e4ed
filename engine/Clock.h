// The game's time. Frames and physics always advance by 1/60 s, so that a run is the same each
// time.
#pragma once

#include <cstdint>

inline constexpr float FixedStep = 1.0f / 60.0f;

float FrameTime();  // seconds of game time in this frame; in physics and contact hooks, the step
float UnscaledFrameTime();  // the same without the time scale
double GameTime();          // since the start
double UnscaledTime();
int64_t FrameNumber();

float TimeScale();
void SetTimeScale(float scale);  // from 0; the next frame uses it
// Game time stands still, whatever its scale: the device shows something in front of the game.
void HoldGameTime(bool isHeld);

// How often a picture is drawn a second. The game itself keeps its 60 frames.
int PictureRate();
void SetPictureRate(int pictures);

class ClockControl {  // for the frame function and tests
public:
    static void BeginFrame();
    static bool TakePhysicsStep();  // true while this frame still owes one
    static void Reset();
};
