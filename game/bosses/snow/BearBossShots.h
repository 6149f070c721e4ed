// What Vore throws and lays.
#pragma once

#include "game/enemies/core/EnemyShot.h"

class BearBoss;

// Comes down, lies there while its fuse burns, and blows up. Its only collider is the blast's.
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

// Bounces off some walls and flies back into his hand. It hurts whoever it meets on either way.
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

// Its teeth come up a moment after it has been laid. It stays as long as its Sinking says.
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
    int _frozeTicks = 1, damage = 0;  // of each tick
    bool isSet = false;
};
