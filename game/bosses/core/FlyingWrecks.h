// Wrecks of flying bosses: they fly on for a while, spinning and losing height, before they crash.
#pragma once

#include "game/bosses/core/DestroyedBosses.h"

class FlyingWreck : public DestroyedBosses {
public:
    void StartMoving() { _moving = true; }  // animation event

protected:
    void OnFirstFrame() override;
    void Advance() override;
    void ShowFire() override;
    virtual Vector3 ChooseLanding() const;  // on the far side of the arena
    Attachment PartAttachment() const override { return Attachment::Detached; }
    float SinkSpeed() const override { return GroundSpeed; }
    void Gather(const WreckParts& parts) const;  // so that loose parts sink with the wreck

    bool _moving = false;

private:
    Ref<SceneObject> BodyToRotate;  // spins in flight
    float AxisXRotateSpeed = 90;    // degrees a second
    float RotateTowardsDirSpeed = 90;
    float YDownSpeedFactor = 0.02f;       // how far the target height drops per frame
    float GroundSpeed = 0.8f;             // sinking speed, in units a second
    Ref<SceneObject> FireEffectPosition;  // fires are attached to it

    Vector3 _landing;
};

// Hangs from a balloon. Once that has burst, it falls on its own and keeps exploding.
class BoomerBossDestructed : public FlyingWreck {
public:
    void SecondPartsDoAnimations() override {}
    void BigPartsDoAnimations() override;  // lets the stage end

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    Attachment PieceAttachment() const override { return Attachment::Attached; }

private:
    Routine SinkZepelin();

    WreckBarrel BarrelOne, Ballon;
    Ref<SceneObject> Ropes, Zepelin, ZepelinExplosionPos;
    float TimeZepelinStayOnGround = 1;           // seconds
    float TimeForExplosionAroundZepelin = 0.4f;  // seconds between explosions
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
