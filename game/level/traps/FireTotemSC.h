// A totem that breathes fire to up to four sides: small flames as a warning, big ones that set
// alight whoever they touch, then a rest.
#pragma once

#include <array>

#include "engine/Component.h"
#include "engine/Object.h"
#include "game/Enumerations.h"

class ParticleEffect;

struct FlameStruct {
    Ref<SceneObject> ColiderObject;  // is there while it burns
    Ref<ParticleEffect> FlameParticle;
};

class FireTotemSC : public Component {
public:
    Ref<SceneObject> BodyToRotate;
    FireTotemAttackState AttackState = FireTotemAttackState::TimeInterval;
    FlameStruct Front, Back, Right, Left;
    FlameStruct LittleFront, LittleBack, LittleRight, LittleLeft;
    bool FrontFire = false, BackFire = false, RightFire = false, LeftFire = false;
    // In seconds: the big flames and the rest after them, always or while somebody is near.
    float TimeForFireIntervalAttack = 1.6f, TimeWithoutFireIntervalAttack = 1.8f;
    float TimeForFireOnDistanceAttack = 1.6f, TimeWithuotFireOnDistanceAttack = 0.6f;
    float TimeForLittleFire = 0.8f;
    float RotationSpeed = 45;  // degrees a second
    bool Rotate = false;
    bool AllTimeFire = false;  // big flames without a rest
    bool InRange = false;      // somebody is near

    bool IsFiring() const { return _firing; }
    void SetFire();
    void SetSmallFire();
    void StopBigFire();
    void StopSmallFire();
    void StartAllParticles();  // of all sides

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    struct Side {
        bool burns;
        FlameStruct &big, &little;
    };
    std::array<Side, 4> Sides();
    void CheckIfFiring();
    void Rest();

    bool _firing = false;  // small or big flames burn
    bool _startBigFire = false;
    float fireTime = 0, restTime = 0;  // the mode's own
    float _timeForFire = 0, _timeWithoutFire = 0, littleFireLeft = 0;
};

// On the volume of a flame.
class FireTotemCollisionDetection : public Component {
protected:
    void OnTriggerEnter(Collider* other) override;
};

// On the volume in which somebody is near.
class FireTotemRangeDetetction : public Component {
protected:
    void OnFirstFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void OnTriggerExit(Collider* other) override;

private:
    Ref<FireTotemSC> _fireTotemSC;
};
