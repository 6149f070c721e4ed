// Mines that wait for somebody to step on them.
#pragma once

#include "engine/Math.h"
#include "engine/Template.h"
#include "game/enemies/core/PatientShot.h"
#include "game/level/traps/Trap.h"

class Mine : public Component {  // goes off at once, and hurts only who touched it
public:
    int Damage = 60;

protected:
    void OnTriggerEnter(Collider* other) override;
};

// Blinks faster and faster once somebody has touched it, and goes off after a time, also when he
// has left.
class FusedMine : public Trap {
public:
    float TimeToExplode = 1;       // seconds
    Ref<SceneObject> BlinkSphere;  // hidden until then
    Ref<SceneObject> sign;         // on the ground, as long
    float MinScale = 1, MaxScale = 1.6f;
    float BlinkingFactor = 0.02f;          // change of the scale, a frame
    float SpeedUpBlinkingFactor = 0.015f;  // more with each turn
    float MaxBlinkingFactor = 0.1f;

    void Arm();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void CheckContent(ContentReport& report) const override;
    virtual void GoOff() = 0;  // it is taken away afterwards

private:
    void Blink();
    void GoIfWithin(Vector3 place, float radius);
    bool isArmed = false, isGrowing = true;
    float _scaleSize = 1;
};

class MineBlastSC : public FusedMine {  // hurts everybody around, the far ones half as much
protected:
    void OnFirstFrame() override;
    void GoOff() override;

private:
    int DamageAt(Vector3 place) const;
    float _distance = 2;  // its reach
};

class MineShrapnelSC : public FusedMine {  // sends pieces in all directions
public:
    Template<class ShrapnelSC> Shrapnel;
    Muzzles SpawnPos;

protected:
    void GoOff() override;
};

class ShrapnelSC : public PatientShot {
protected:
    void Hit(PlayerBehavior& player) override;
};
