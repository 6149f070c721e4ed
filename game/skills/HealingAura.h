// No scene of the game uses this: keeps healing the hero while he is near.
#pragma once

#include "engine/Component.h"

class HealingAura : public Component {
public:
    float Radius = 2;
    float TimeOffset = 1;  // seconds between heals

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void HealHero();

    float _resetTimeOffset = 0;  // until the next heal
};
