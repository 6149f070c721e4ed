// Turns a wheel smoothly from rest to rest, and moves the pointer that swings meanwhile.
#pragma once

#include "engine/Math.h"

class SceneObject;

class WheelSpin {
public:
    enum class Direction { Clockwise = 0, CounterClockwise = 1 };

    void Start(float from, float to, float seconds);  // in degrees; positive is counterclockwise
    bool Advance();                                   // false in the frame in which it ends
    bool Advance(float time);
    bool IsRunning() const { return isRunning; }
    float Progress() const { return progress; }  // 0 to 1
    float Angle() const { return Lerp(from, to, progress); }

    // Whole degrees, even if that leaves a gap.
    static int FieldAngle(int fields) { return 360 / fields; }
    static float Signed(Direction direction, float angle) {
        return direction == Direction::Clockwise ? -angle : angle;
    }
    static float AngleOf(const SceneObject& wheel);
    static void Turn(SceneObject& wheel, float angle);

private:
    float from = 0, to = 0, seconds = 0;
    float elapsed = 0, progress = 0;
    bool isRunning = false;
};

// Moves up and down during a spin.
class WheelPointer {
public:
    enum class Turn { None, Down, Up };

    void Begin(const SceneObject& pointer);  // stores the rest position
    Turn Swing(SceneObject& pointer, float wave, float range);

private:
    Vector3 rest;
    float lastWave = 0;
    bool isRising = true;
};
