// No scene of the game uses this: flies on through enemies, and spares the one out of whom it came.
#pragma once

#include "engine/Component.h"

class HolyTouchProjectile : public Component {
public:
    float Speed = 10;  // units a second

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void OnTriggerExit(Collider*) override { _detectCollisions = true; }

private:
    bool _detectCollisions = false;
};
