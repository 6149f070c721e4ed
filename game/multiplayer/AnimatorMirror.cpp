#include "game/multiplayer/AnimatorMirror.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "game/GameSettings.h"

DESCRIBE(AnimatorMirror, Component)

void AnimatorMirror::OnCreate() {
    animator = object->Get<Animator>();
    file = animator ? AnimatorFile::Get(animator->file) : nullptr;
    if (file) flags.resize(file->parameters.size());
}

void AnimatorMirror::OnLateFrame() {
    if (!animator || GameSettings::IsSinglePlayer()) return;
    for (size_t i = 0; i < flags.size(); ++i) {
        bool isUp = animator->GetBool(file->parameters[i].name);
        if (std::exchange(flags[i].isUp, isUp) < isUp) flags[i].raisedAt = FrameNumber();
    }
}

void AnimatorMirror::WriteState(Values& state) const {
    if (!file || !animator) return;
    constexpr int64_t framesToSend = 9;  // long enough for two updates, since one may get lost
    for (size_t i = 0; i < flags.size(); ++i) {
        const AnimatorFile::Parameter& parameter = file->parameters[i];
        if (parameter.kind == AnimatorFile::Kind::Trigger) continue;
        bool wasJustRaised = parameter.kind == AnimatorFile::Kind::Bool && flags[i].raisedAt > 0 &&
                             FrameNumber() - flags[i].raisedAt < framesToSend;
        state.push_back(wasJustRaised ? 1 : animator->GetFloat(parameter.name));
    }
}

void AnimatorMirror::ReadState(const Values& state) {
    if (!file || !animator) return;
    size_t next = 0;
    for (const AnimatorFile::Parameter& parameter : file->parameters)
        if (parameter.kind != AnimatorFile::Kind::Trigger)
            animator->SetFloat(parameter.name, float(*state[next++].As<double>()));
}
