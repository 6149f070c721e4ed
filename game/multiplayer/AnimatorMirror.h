// Lets the animator beside it follow the parameters that it has on its owner's client. Triggers are
// not among them: what starts an attack is told by a call.
#pragma once

#include <memory>

#include "engine/Component.h"
#include "game/multiplayer/Observed.h"

class Animator;
struct AnimatorFile;

class AnimatorMirror : public Component, public Observed {
public:
    void WriteState(Values& state) const override;
    void ReadState(const Values& state) override;

protected:
    void OnCreate() override;

private:
    Ref<Animator> animator;
    std::shared_ptr<const AnimatorFile> file;
};
