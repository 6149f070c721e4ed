#include "game/wheels/WheelSpin.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"

DESCRIBE_ENUM(WheelSpin::Direction, Clockwise, CounterClockwise)

void WheelSpin::Start(float newFrom, float newTo, float newSeconds) {
    from = newFrom;
    to = newTo;
    seconds = newSeconds;
    elapsed = progress = 0;
    isRunning = true;
}

bool WheelSpin::Advance() {
    return Advance(FrameTime());
}
bool WheelSpin::Advance(float time) {
    elapsed += time;
    isRunning = elapsed <= seconds;
    float t = isRunning ? elapsed / seconds : 1;
    progress = t * t * t * (10 + t * (6 * t - 15));
    return isRunning;
}

float WheelSpin::AngleOf(const SceneObject& wheel) {
    return wheel.LocalRotation().EulerAngles().z;
}
void WheelSpin::Turn(SceneObject& wheel, float angle) {
    wheel.SetLocalRotation(Quaternion::Euler(0, 0, angle));
}

void WheelPointer::Begin(const SceneObject& pointer) {
    rest = pointer.LocalPosition();
}

WheelPointer::Turn WheelPointer::Swing(SceneObject& pointer, float wave, float range) {
    pointer.SetLocalPosition(rest + Vector3::Up() * (wave * 0.5f * range));
    bool hasTurned = isRising ? wave < lastWave : wave > lastWave;
    lastWave = wave;
    if (!hasTurned) return Turn::None;
    isRising = !isRising;
    return isRising ? Turn::Up : Turn::Down;
}
