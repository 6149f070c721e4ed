// A coin to run for in a bonus room. Unlike those that fly to the hero it counts when he touches
// it.
#pragma once

#include "engine/Component.h"

class BonusCoins : public Component {
protected:
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;

private:
    float RotationSpeed = 3;  // degrees a frame
    int AmmountOfGoldToGive = 1;
};
