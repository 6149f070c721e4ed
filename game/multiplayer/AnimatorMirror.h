// Lets the animator beside it follow the parameters that it has on its owner's client. Triggers are
// not among them: what starts an attack is told by a call. A flag that is up for a moment only is
// told for long enough to be heard.
#pragma once

#include <memory>
#include <vector>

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
    void OnLateFrame() override;  // when the animator has seen them

private:
    struct Flag {
        bool isUp = false;
        int64_t raisedAt = 0;  // frame
    };
    Ref<Animator> animator;
    std::shared_ptr<const AnimatorFile> file;
    std::vector<Flag> flags;  // by parameter
};
