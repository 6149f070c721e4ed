#include "game/multiplayer/PoseMirror.h"

#include "engine/SceneObject.h"
#include "game/multiplayer/NetworkView.h"

DESCRIBE(PoseMirror, Component)

static constexpr int BlendFrames = 6;     // a bit longer than the interval, in case a state is late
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
    framesLeft = (targetPosition - object->Position()).Length() > SnapDistance ? 1 : BlendFrames;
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
