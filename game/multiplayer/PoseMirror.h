// Lets an object follow the place and turn that it has on its owner's client.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "game/multiplayer/Observed.h"

class NetworkView;

class PoseMirror : public Component, public Observed {
public:
    void JumpTo(Vector3 place);  // not on the way that it was following
    void WriteState(Values& state) const override;
    void ReadState(const Values& state) override;

protected:
    void OnCreate() override;
    void OnFrame() override;
    bool OnRootMotion(const Vector3&) override;  // its clips do not move a follower

private:
    Ref<NetworkView> view;
    Vector3 position;  // where it is to be ...
    Quaternion rotation;
    int framesLeft = 0;  // ... after this many frames
};
