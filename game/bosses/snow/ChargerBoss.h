// Big Charger attacks with its body alone: it charges past a player several times, bounces through
// the arena, or leaps. Its spikes show which: they are out, half in, or in.
#pragma once

#include <deque>

#include "game/Enumerations.h"
#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/Leap.h"
#include "game/stage/sound/SoundLoop.h"

class ParticleEffect;
class Trail;

class ChargerBoss : public NonMatrixMovingEnemies {
public:
    // Its appearance on both clients. Each client moves its own copy while it charges or bounces,
    // because it is too fast for position updates.
    enum class Look {
        Waits,
        Strolls,
        WarnsOfCharges,
        WarnsOfBounces,
        WindsUp,
        Charges,
        Bounces,
        Leaps
    };

    ChargerBossAttackTypes AttackType = ChargerBossAttackTypes::ChargeAttack;
    bool AttackFinished = false;
    bool AtDestination = false;    // of its stroll
    int NumberOfChargesReset = 0;  // still to come

    void SetTarget(SceneObject* target) override;
    void Aim(float maxDegrees);  // turns to where the target is now
    void StartStroll(Vector3 place);
    void WarnOfCharges();
    void WarnOfBounces(float seconds);  // and plans their path

    void Move() override;
    void StartAttack() override;
    void Attack() override;
    void DoOnDeath() override;

    // Remote calls from the master client.
    void SyncChargerBossEffects(int newLook, float seconds, Vector3 goal, Vector3 from);
    void SyncChargerBossIndicatorMove(Vector3 place);  // leaps there

protected:
    void OnFrame() override;
    void TakeOver() override;
    void CheckContent(ContentReport& report) const override;

private:
    void Show(Look newLook, float seconds = 0, Vector3 goal = {});
    void TurnParts();
    void EndAttack();
    bool IsRushing() const { return look == Look::Charges || look == Look::Bounces; }
    void Rush();
    void Charge();
    void WindUp();
    void ChooseBounces(Vector3 from, Vector3 direction);
    void MarkBounces(float seconds);
    void Jump();
    Vector3 ChooseLanding();
    void UpdateLeap();

    Template<> DestroyedVersion;
    Ref<SceneObject> ChildTransform;      // its spikes
    Ref<SceneObject> MetalOne, MetalTwo;  // rings that spin as a warning
    Ref<SceneObject> Haste;               // shown while it rushes
    Ref<ParticleEffect> Sparks;
    Ref<class Trail> Trail;
    Ref<DangerSign> Way;                   // marks the path of a charge
    Template<DangerSign> Dash, Indicator;  // mark a piece of its bouncing path, and a landing
    float RotationSpeed = 500;             // degrees a second
    float ChildRotateSpeed = 500;          // about each axis
    float RotateMetalSpeedLineAttack = 500, RotateMetalSpeedBouncyAttack = 700;
    float ChargeDelay = 0.35f;          // seconds after each charge
    float TimeForChargeAttack = 0.35f;  // seconds on the spot before each charge
    int BouncyCount = 7;                // wall hits in one attack
    int MaxNumberOfJumps = 3;
    float DelayFirstJumpTime = 0.6f;  // seconds before the first leap ...
    float JumpTimer = 0.25f;          // ... and between two
    float Gravity = -20, Height = 2;

    Look look = Look::Waits;
    Ref<SceneObject> _target;
    Vector3 _newPosition;         // of its stroll
    std::deque<Vector3> corners;  // of its rush; the last one is where it ends
    float timeToGo = 0;           // until the next step of an attack
    int _numberOfJumps = 0;       // still to come
    Leap leap;
    SoundLoop rollingSound;
};
