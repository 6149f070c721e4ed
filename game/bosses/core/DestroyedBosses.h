// What is left of a boss. It breaks apart, burns, sinks and is gone. Events of its clip throw the
// parts, and one of them lets the stage end. Any part of the figure can be thrown: it falls as soon
// as it is loose.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"

class Animator;

// Is thrown out and flies after something that only he sees, out of the arena.
class WreckRider : public Component {
public:
    void Launch();

protected:
    void OnFrame() override;

private:
    float MonkeyForceSide = 1.5f, MonkeyForceForward = 2, MonkeyForceUp = 5;  // units a second
    float FollowingSpeed = 7;
    float SmoothnessFollow = 2;  // turns a second

    Vector3 _target, _targetSpeed, _monkeyDir;
    bool _follow = false;
};

using WreckParts = std::vector<Ref<SceneObject>>;

struct WreckBarrel {
    Ref<SceneObject> Barrel;  // bursts when it comes down to that height
    float BurstHeight = 0.5f;
    WreckParts Pieces;
    bool SinksWithSecondParts = false;  // else with the first ones
    bool EndsFire = false;
};

class DestroyedBosses : public Component {
public:
    void SetTurretRotation(Quaternion local);  // as the boss last held it

    // Told by the clip, once each.
    virtual void FirstPartsDoAnimations();
    virtual void SecondPartsDoAnimations();
    virtual void BigPartsDoAnimations();

    static SceneObject* EffectAround(const char* effect, Vector3 place, float radius);

protected:
    enum class Left { Hanging, Loose };  // below the wreck, or in the scene

    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;
    virtual void Advance();          // in each frame in which the stage runs
    virtual Vector3 Middle() const;  // of its explosions and fires
    virtual void ShowExplosion();
    virtual void ShowFire();
    virtual Left PartsGo() const { return Left::Hanging; }  // the first and second ones
    virtual Left PiecesGo() const { return PartsGo(); }     // those of barrels
    virtual float SinkSpeed() const { return MovementSpeed; }

    void Throw(const WreckParts& parts);
    void Throw(SceneObject& part, Vector3 impulse, Left left);
    void ThrowBigParts();
    void EndExplosions();  // with a crash
    static void Crash();
    void SinkAfter(float seconds) { StartRoutine(SinkWhole(seconds)); }
    void LetStageEnd();
    void LaunchRider() {
        if (Rider) Rider->Launch();
    }
    bool BurstWhenLow(WreckBarrel& barrel);  // true in the frame in which it does
    Routine SinkParts(WreckParts parts, float seconds);
    static void Sink(SceneObject& part,
                     float drag);  // through the ground, the slower the more drag

    WreckParts FirstParts, SecondParts, BigParts;
    std::vector<WreckBarrel> Barrels;
    Ref<SceneObject> TurretBody;  // turns like the boss's
    Ref<WreckRider> Rider;
    float PartsForceUp = 5, PartsForceSide = 3.5f;
    float BigPartsForceUp = 0, BigPartsForceSide = 1.5f;
    float BarrelPartsForceUp = 3, BarrelPartsForceSide = 2;
    float PartSize = 0.3f;  // half of it; how high it lies on the ground
    float RadiusForExplosionToSpawn = 1, RadiusForFireToSpawn = 0.8f;
    float CentarForRadiusOfExplosion = 1;                // above the ground
    float TimeForExplosion = 0.35f, TimeForFire = 0.5f;  // seconds between two
    float TimeToStayOnGround = 2, TimeFirstPartsStayOnGround = 2, TimeSecondPartsStayOnGround = 2;
    float MovementSpeed = 0.8f;  // units a second, down unless it flies
    float DestroyHeight = -2;

    bool ShakeCamera = true, ExplosionOn = true, FireOn = true;

private:
    WreckParts WithPieces(WreckParts parts, bool areSecondParts) const;
    Routine ShakeAll();
    Routine Explode();
    Routine Burn();
    Routine SinkWhole(float seconds);

    Ref<Animator> Anim;
    bool GoDown = false;
};
