// The wreck of a boss: it breaks apart, burns, sinks and disappears. Animation events throw its
// parts, and one of them lets the stage end. Any part of the model can be thrown: it falls as soon
// as it is detached.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"

class Animator;

// Is thrown out and flies out of the arena, after an invisible target.
class WreckRider : public Component {
public:
    void Launch();

protected:
    void OnFrame() override;

private:
    float MonkeyForceSide = 1.5f, MonkeyForceForward = 2, MonkeyForceUp = 5;  // units a second
    float FollowingSpeed = 7;
    float SmoothnessFollow = 2;  // how fast he turns towards it

    Vector3 _target, _targetSpeed, _monkeyDir;
    bool _follow = false;
};

using WreckParts = std::vector<Ref<SceneObject>>;

struct WreckBarrel {
    Ref<SceneObject> Barrel;  // bursts when it falls to BurstHeight
    float BurstHeight = 0.5f;
    WreckParts Pieces;
    bool SinksWithSecondParts = false;  // otherwise with the first parts
    bool EndsFire = false;
};

class DestroyedBosses : public Component {
public:
    void SetTurretRotation(Quaternion local);  // as the boss last held it

    // Animation events, called once each.
    virtual void FirstPartsDoAnimations();
    virtual void SecondPartsDoAnimations();
    virtual void BigPartsDoAnimations();

    static SceneObject* ShowEffectNear(const char* effect, Vector3 position, float radius);

protected:
    enum class Attachment { Attached, Detached };  // attached to the wreck, or free in the scene

    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;
    virtual void Advance();          // every frame, unless the stage is paused
    virtual Vector3 Middle() const;  // center of its explosions and fires
    virtual void ShowExplosion();
    virtual void ShowFire();
    virtual Attachment PartAttachment() const { return Attachment::Attached; }  // not for BigParts
    virtual Attachment PieceAttachment() const { return PartAttachment(); }     // for barrel pieces
    virtual float SinkSpeed() const { return MovementSpeed; }

    void Throw(const WreckParts& parts);
    void Throw(SceneObject& part, Vector3 impulse, Attachment attachment);
    void ThrowBigParts();
    void EndExplosions();  // and plays the crash sound
    static void Crash();
    void SinkAfter(float seconds) { StartRoutine(SinkWreck(seconds)); }
    void LetStageEnd();
    void LaunchRider() {
        if (Rider) Rider->Launch();
    }
    bool BurstWhenLow(WreckBarrel& barrel);  // true in the frame in which it bursts
    Routine SinkParts(WreckParts parts, float seconds);
    static void Sink(SceneObject& part,
                     float drag);  // through the ground; more drag is slower

    WreckParts FirstParts, SecondParts, BigParts;
    std::vector<WreckBarrel> Barrels;
    Ref<SceneObject> TurretBody;  // keeps the rotation of the boss's turret
    Ref<WreckRider> Rider;
    float PartsForceUp = 5, PartsForceSide = 3.5f;
    float BigPartsForceUp = 0, BigPartsForceSide = 1.5f;
    float BarrelPartsForceUp = 3, BarrelPartsForceSide = 2;
    float PartSize = 0.3f;  // collider radius; a part rests this high above the ground
    float RadiusForExplosionToSpawn = 1, RadiusForFireToSpawn = 0.8f;
    float CentarForRadiusOfExplosion = 1;                // height above the ground
    float TimeForExplosion = 0.35f, TimeForFire = 0.5f;  // seconds between effects
    float TimeToStayOnGround = 2, TimeFirstPartsStayOnGround = 2, TimeSecondPartsStayOnGround = 2;
    float MovementSpeed = 0.8f;  // units a second; downwards, unless it flies
    float DestroyHeight = -2;

    bool ShakeCamera = true, ExplosionOn = true, FireOn = true;

private:
    WreckParts WithPieces(WreckParts parts, bool areSecondParts) const;
    Routine KeepShakingCamera();
    Routine Explode();
    Routine Burn();
    Routine SinkWreck(float seconds);

    Ref<Animator> Anim;
    bool GoDown = false;
};
