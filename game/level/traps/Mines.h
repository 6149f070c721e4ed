// Mines that go off when a player steps on them.
#pragma once

#include "engine/Math.h"
#include "engine/Template.h"
#include "game/enemies/core/PatientShot.h"
#include "game/level/traps/Trap.h"

class Mine : public Component {  // explodes at once, and only hurts the player who touched it
public:
    int Damage = 60;

protected:
    void OnTriggerEnter(Collider* other) override;
};

// Once touched, it blinks faster and faster, and explodes after a while even if the player has
// left.
class FusedMine : public Trap {
public:
    float TimeToExplode = 1;       // seconds
    Ref<SceneObject> BlinkSphere;  // hidden until it is touched
    Ref<SceneObject> sign;         // shown on the ground until it explodes
    float MinScale = 1, MaxScale = 1.6f;
    float BlinkingFactor = 0.02f;          // change of scale per frame
    float SpeedUpBlinkingFactor = 0.015f;  // added each time the scale changes direction
    float MaxBlinkingFactor = 0.1f;

    void Arm();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void CheckContent(ContentReport& report) const override;
    virtual void GoOff() = 0;  // the mine is destroyed afterwards

private:
    void Blink();
    void RemoveIfWithin(Vector3 position, float radius);
    bool isArmed = false, isGrowing = true;
    float _scaleSize = 1;
};

class MineBlastSC : public FusedMine {  // hurts all players in range, distant ones half as much
protected:
    void OnFirstFrame() override;
    void GoOff() override;

private:
    int DamageAt(Vector3 position) const;
    float _distance = 2;  // blast radius
};

class MineShrapnelSC : public FusedMine {  // sends shrapnel in all directions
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
