// Wrecks of those who fly: they go on for a while, spinning and losing height, before they crash.
#pragma once

#include "game/bosses/core/DestroyedBosses.h"

class FlyingWreck : public DestroyedBosses {
public:
    void StartMoving() { _moving = true; }  // told by the clip

protected:
    void OnFirstFrame() override;
    void Advance() override;
    void ShowFire() override;
    virtual Vector3 ChooseLanding() const;  // at the side of the arena that is farther off
    Left PartsGo() const override { return Left::Loose; }
    void GatherParts();  // what lies about sinks with it

    Vector3 _direction;  // flat
    bool _moving = false;

private:
    Ref<SceneObject> BodyToRotate;  // spins meanwhile
    float AxisXRotateSpeed = 90;    // degrees a second
    float RotateTowardsDirSpeed = 90;
    float FlightSpeed = 3, YDownSpeedFactor = 1;  // units a second

    Vector3 _landing;
};

class BoomerBossDestructed : public FlyingWreck {
public:
    void SecondPartsDoAnimations() override {}
    void BigPartsDoAnimations() override;  // this lets its stage end

protected:
    Vector3 Middle() const override;

private:
    Ref<SceneObject> Zepelin;  // comes down by itself, and goes on exploding
};

class BuzzBossDestructed : public FlyingWreck {
public:
    void SecondPartsDoAnimations() override;
    void BigPartsDoAnimations() override;

protected:
    Vector3 ChooseLanding() const override;
};

class Chapter_03BomberBossDestructed : public FlyingWreck {  // flies on until it is gone
public:
    void FirstPartsDoAnimations() override;

protected:
    void OnFrame() override;
    void ShowFire() override {}
};
