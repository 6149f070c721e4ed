#include "game/multiplayer/AnimatorMirror.h"

#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"

DESCRIBE(AnimatorMirror, Component)

void AnimatorMirror::OnCreate() {
    animator = object->Get<Animator>();
    file = animator ? AnimatorFile::Get(animator->file) : nullptr;
}

void AnimatorMirror::WriteState(Values& state) const {
    if (!file || !animator) return;
    for (const AnimatorFile::Parameter& parameter : file->parameters)
        if (parameter.kind != AnimatorFile::Kind::Trigger)
            state.push_back(animator->GetFloat(parameter.name));
}

void AnimatorMirror::ReadState(const Values& state) {
    if (!file || !animator) return;
    size_t next = 0;
    for (const AnimatorFile::Parameter& parameter : file->parameters)
        if (parameter.kind != AnimatorFile::Kind::Trigger)
            animator->SetFloat(parameter.name, float(*state[next++].As<double>()));
}
