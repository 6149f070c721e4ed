// Makes an object follow the position and rotation that it has on its owner's client.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "game/multiplayer/Observed.h"

class NetworkView;

class PoseMirror : public Component, public Observed {
public:
    void JumpTo(Vector3 destination);  // moves there at once, and stops following the last state
    void WriteState(Values& state) const override;
    void ReadState(const Values& state) override;

protected:
    void OnCreate() override;
    void OnFrame() override;
    bool OnRootMotion(const Vector3&) override;  // keeps root motion from moving a follower

private:
    void AdaptToConnection();

    Ref<NetworkView> view;
    Vector3 targetPosition;
    Quaternion targetRotation;
    int framesLeft = 0;             // until the target pose is reached
    float blendFrames = 0;          // from one pose to the next
    int64_t lastStateFrame = -100;  // long ago
};
