// No scene of the game uses this: pierces enemies, but spares the one that it came out of.
#pragma once

#include "engine/Component.h"

class HolyTouchProjectile : public Component {
public:
    float Speed = 10;  // units per second

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void OnTriggerExit(Collider*) override { _detectCollisions = true; }

private:
    bool _detectCollisions = false;
};
