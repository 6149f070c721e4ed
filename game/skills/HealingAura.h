// No scene of the game uses this: heals the hero again and again while it stands near.
#pragma once

#include "engine/Component.h"

class HealingAura : public Component {
public:
    float Radius = 2;
    float TimeOffset = 1;  // seconds between two healings

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void HealHero();

    float _resetTimeOffset = 0;  // until the next one
};
