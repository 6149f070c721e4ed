// A totem that breathes fire on up to four sides: first small flames as a warning, then big ones
// that set players alight, then a rest.
#pragma once

#include <array>

#include "engine/Component.h"
#include "engine/Object.h"
#include "game/Enumerations.h"

class ParticleEffect;

struct FlameStruct {
    Ref<SceneObject> ColiderObject;  // active while it burns
    Ref<ParticleEffect> FlameParticle;
};

class FireTotemSC : public Component {
public:
    Ref<SceneObject> BodyToRotate;
    FireTotemAttackState AttackState = FireTotemAttackState::TimeInterval;
    FlameStruct Front, Back, Right, Left;
    FlameStruct LittleFront, LittleBack, LittleRight, LittleLeft;
    bool FrontFire = false, BackFire = false, RightFire = false, LeftFire = false;
    // Seconds of big flames, and of rest after them. OnDistance only fires while a player is near.
    float TimeForFireIntervalAttack = 1.6f, TimeWithoutFireIntervalAttack = 1.8f;
    float TimeForFireOnDistanceAttack = 1.6f, TimeWithuotFireOnDistanceAttack = 0.6f;
    float TimeForLittleFire = 0.8f;
    float RotationSpeed = 45;  // degrees per second
    bool Rotate = false;
    bool AllTimeFire = false;  // big flames without a rest
    bool InRange = false;      // a player is near

    bool IsFiring() const { return _firing; }
    void SetFire();
    void SetSmallFire();
    void StopBigFire();
    void StopSmallFire();
    void StartAllParticles();  // on all sides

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

    bool _firing = false;  // small or big flames are burning
    bool _startBigFire = false;
    float fireTime = 0, restTime = 0;  // for the current AttackState
    float _timeForFire = 0, _timeWithoutFire = 0, littleFireLeft = 0;
};

// On the collider of a flame.
class FireTotemCollisionDetection : public Component {
protected:
    void OnTriggerEnter(Collider* other) override;
};

// On the collider that detects players nearby.
class FireTotemRangeDetetction : public Component {
protected:
    void OnFirstFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void OnTriggerExit(Collider* other) override;

private:
    Ref<FireTotemSC> _fireTotemSC;
};
