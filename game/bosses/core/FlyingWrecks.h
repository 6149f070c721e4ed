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
    float SinkSpeed() const override { return GroundSpeed; }
    void Gather(const WreckParts& parts) const;  // what lies about sinks with it

    bool _moving = false;

private:
    Ref<SceneObject> BodyToRotate;  // spins meanwhile
    float AxisXRotateSpeed = 90;    // degrees a second
    float RotateTowardsDirSpeed = 90;
    float YDownSpeedFactor = 0.02f;       // a frame, of the height to which it flies
    float GroundSpeed = 0.8f;             // down, units a second
    Ref<SceneObject> FireEffectPosition;  // burns on the way

    Vector3 _landing;
};

// Hangs from a balloon. When that has burst it falls by itself, and goes on exploding.
class BoomerBossDestructed : public FlyingWreck {
public:
    void SecondPartsDoAnimations() override {}
    void BigPartsDoAnimations() override;  // this lets its stage end

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    Left PiecesGo() const override { return Left::Hanging; }

private:
    Routine SinkZepelin();

    WreckBarrel BarrelOne, Ballon;
    Ref<SceneObject> Ropes, Zepelin, ZepelinExplosionPos;
    float TimeZepelinStayOnGround = 1;           // seconds
    float TimeForExplosionAroundZepelin = 0.4f;  // seconds between two
    bool _goLeft = false;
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
    void BigPartsDoAnimations() override;

protected:
    void OnFrame() override;
    void ShowFire() override {}
};
