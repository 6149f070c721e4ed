// What the hero wears while a timed power-up runs, where it is more than a ring and sparks.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"

class ParticleEffect;
class Trail;

// Lets the hero grow, and the ground shake under his steps.
class GiantEffect : public Component {
public:
    void Activate();
    void Deactivate();  // he shrinks, and the rest goes after a last burst

protected:
    void CheckContent(ContentReport& report) const override;

private:
    Routine Grow();
    Routine ShakeCamera();
    Routine Puff();

    Ref<ParticleEffect> effect;  // at each change of his size
    float timeDelay = 0.1f;      // seconds before he grows
    float Speed = 3;             // 1: within a second
    float sizeFactor = 1.6f;
    float shakeDelay = 0.35f, walkPuffDelay = 0.25f;  // seconds from one to the next
};

class HasteEffect : public Component {
protected:
    void OnFrame() override;

private:
    Ref<Trail> trail;  // behind him while he runs, and not from the last room into the next
};
