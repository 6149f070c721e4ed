// Makes the animator on the same object follow the parameters that it has on the owner's client.
// Triggers are left out: attacks are started by remote calls. A flag that is only briefly true is
// sent for long enough to arrive.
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
    void OnLateFrame() override;  // after the animator has processed the parameters

private:
    struct Flag {
        bool isUp = false;
        int64_t raisedAt = 0;  // frame number
    };
    Ref<Animator> animator;
    std::shared_ptr<const AnimatorFile> file;
    std::vector<Flag> flags;  // one per parameter
};
