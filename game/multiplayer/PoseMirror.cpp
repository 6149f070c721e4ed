#include "game/multiplayer/PoseMirror.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "game/multiplayer/NetworkView.h"

DESCRIBE(PoseMirror, Component)

static constexpr float SnapDistance = 3;  // a longer step is a jump, not a walk

void PoseMirror::OnCreate() {
    view = object->Get<NetworkView>();
}

void PoseMirror::WriteState(Values& state) const {
    state = {object->Position(), object->Rotation()};
}

void PoseMirror::ReadState(const Values& state) {
    targetPosition = *state[0].As<Vector3>();
    targetRotation = *state[1].As<Quaternion>();
    AdaptToConnection();
    bool isJump = (targetPosition - object->Position()).Length() > SnapDistance;
    framesLeft = isJump ? 1 : RoundToInt(blendFrames);
}

// On a long way, states arrive at uneven intervals. Each movement lasts a bit longer than the
// longest recent one, or the object would keep stopping to wait for the next state.
void PoseMirror::AdaptToConnection() {
    constexpr float shortest = 6, extra = 2, decline = 0.1f;  // frames
    constexpr int64_t interruption = 17;  // says nothing about the next interval
    int64_t now = FrameNumber(), interval = now - std::exchange(lastStateFrame, now);
    if (interval >= interruption) interval = 0;
    blendFrames = std::max({shortest, float(interval) + extra, blendFrames - decline});
}

void PoseMirror::JumpTo(Vector3 destination) {
    object->SetPosition(destination);
    framesLeft = 0;
}

void PoseMirror::OnFrame() {
    if (framesLeft == 0) return;
    if (view && view->IsMine()) return void(framesLeft = 0);
    float fraction = 1.0f / float(framesLeft--);
    object->SetPosition(Lerp(object->Position(), targetPosition, fraction));
    object->SetRotation(Slerp(object->Rotation(), targetRotation, fraction));
}

bool PoseMirror::OnRootMotion(const Vector3&) {
    return view && !view->IsMine();
}
