// Vore's sticks of dynamite, his pickaxe and his ice traps.
#pragma once

#include "game/enemies/core/EnemyShot.h"

class BearBoss;

// Lands, lies there while its fuse burns, and blows up. Its only collider is the blast's.
class BearBossTnt : public LobbedShot {
public:
    void SetFuse(float seconds);

protected:
    void OnTriggerEnter(Collider* other) override;
    void Fly() override;
    void Land() override;

private:
    Ref<class Spinning> Child;
};

// Bounces off walls a few times, then flies back into his hand. It hurts players both ways.
class BearPickaxe : public StraightShot {
public:
    BearPickaxe() { InPause = ::InPause::Wait; }

protected:
    void OnTriggerEnter(Collider* other) override;
    void Fly() override;

private:
    float RayDistance = 0.6f;
    int MaxNumOfHits = 2;
};

// Its teeth come up a moment after it is laid. Its Sinking component decides how long it stays.
class BearBossTrap : public Component {
public:
    void SetParameters(BearBoss& bearBoss, float frozeDuration, int frozeTicks);

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void OnDestroy() override;

private:
    Ref<SceneObject> Spikes, Sign;
    float Delay = 0.8f;  // seconds

    Ref<BearBoss> _bearBossSC;
    float _frozeDuration = 0;
    int _frozeTicks = 1, damage = 0;  // damage is per tick
    bool isSet = false;
};
