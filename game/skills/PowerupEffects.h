// Effects on the hero for timed power-ups that need more than a ring and sparks.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"

class ParticleEffect;
class Trail;

// Makes the hero grow, and the ground shake under his steps.
class GiantEffect : public Component {
public:
    void Activate();
    void Deactivate();  // shrinks him, and removes the effect after a last burst

protected:
    void CheckContent(ContentReport& report) const override;

private:
    Routine Grow();
    Routine ShakeCamera();
    Routine Puff();

    Ref<ParticleEffect> effect;  // plays at each change of his size
    float timeDelay = 0.1f;      // seconds before he grows
    float Speed = 3;             // 1: fully grown after a second
    float sizeFactor = 1.6f;
    float shakeDelay = 0.35f, walkPuffDelay = 0.25f;  // seconds between shakes, and between puffs
};

class HasteEffect : public Component {
protected:
    void OnFrame() override;

private:
    Ref<Trail> trail;  // emits only while the hero runs, so it doesn't stretch from room to room
};
