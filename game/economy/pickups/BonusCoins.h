// A coin to collect in a bonus room. Unlike coins that fly to the hero, it counts on touch.
#pragma once

#include "engine/Component.h"

class BonusCoins : public Component {
protected:
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;

private:
    float RotationSpeed = 3;  // degrees per frame
    int AmmountOfGoldToGive = 1;
};
