#include "game/bosses/core/DestroyedBosses.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Layers.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/sound/Sound.h"
#include "game/level/CoinFountain.h"
#include "game/level/Turning.h"
#include "game/services/ParticleManager.h"
#include "game/stage/Roster.h"
#include "game/stage/StagePause.h"

DESCRIBE(WreckBarrel, void, Barrel, BurstHeight, Pieces, SinksWithSecondParts, EndsFire)
DESCRIBE(DestroyedBosses, Component, FirstParts, SecondParts, BigParts, Barrels, TurretBody, Rider,
         PartsForceUp, PartsForceSide, BigPartsForceUp, BigPartsForceSide, BarrelPartsForceUp,
         BarrelPartsForceSide, PartSize, RadiusForExplosionToSpawn, RadiusForFireToSpawn,
         CentarForRadiusOfExplosion, TimeForExplosion, TimeForFire, TimeToStayOnGround,
         TimeFirstPartsStayOnGround, TimeSecondPartsStayOnGround, MovementSpeed, DestroyHeight,
         FirstPartsDoAnimations, SecondPartsDoAnimations, BigPartsDoAnimations)
DESCRIBE(WreckRider, Component, MonkeyForceSide, MonkeyForceForward, MonkeyForceUp, FollowingSpeed,
         SmoothnessFollow)

static float Sideways(float maxForce) {
    return Chance().Range(-maxForce, maxForce);
}

void DestroyedBosses::CheckContent(ContentReport& report) const {
    report.Check(MovementSpeed > 0, "MovementSpeed must be above 0, or the wreck never disappears");
    report.Check(object->Get<Animator>(),
                 "needs an Animator that ends the stage, such as BossWreck");
}

void DestroyedBosses::SetTurretRotation(Quaternion local) {
    if (TurretBody) TurretBody->SetLocalRotation(local);
}

void DestroyedBosses::OnFirstFrame() {
    Anim = object->Get<Animator>();
    // The boss may have died in a jump. Later jumps of other enemies need their own gravity.
    Physics::SetGravity(Physics::DefaultGravity);
    StartRoutine(KeepShakingCamera());
    StartRoutine(Explode());
    StartRoutine(Burn());
}

void DestroyedBosses::OnFrame() {
    if (object->Position().y <= DestroyHeight) return object->Destroy();
    Anim->SetEnabled(!IsStagePaused());
    if (!IsStagePaused()) Advance();
    for (WreckBarrel& barrel : Barrels) BurstWhenLow(barrel);
}

void DestroyedBosses::Advance() {
    if (GoDown)
        object->SetPosition(object->Position() - object->Up() * (SinkSpeed() * FrameTime()));
}

// ---- Noise and fire ----

Routine DestroyedBosses::KeepShakingCamera() {
    constexpr CameraShakeSettings soft{0.05f, 5};
    while (ShakeCamera) {
        if (ParticleManager::Instance) ParticleManager::Instance->ActivateCameraShake(soft);
        co_await Seconds(0.7f);
    }
}

SceneObject* DestroyedBosses::ShowEffectNear(const char* effect, Vector3 position, float radius) {
    return ParticleManager::ShowAt(effect, position + Chance().OnUnitSphere() * radius);
}

Routine DestroyedBosses::Explode() {
    while (ExplosionOn) {
        co_await StageSeconds(TimeForExplosion);
        if (ExplosionOn) ShowExplosion();
    }
}
Vector3 DestroyedBosses::Middle() const {
    return object->Position() + Vector3{0, CentarForRadiusOfExplosion, 0};
}
void DestroyedBosses::ShowExplosion() {
    ShowEffectNear("BossDeathEffect", Middle(), RadiusForExplosionToSpawn);
    Sound::Play("Boss_Body_Small_Explosion");
}

Routine DestroyedBosses::Burn() {
    while (FireOn) {
        co_await StageSeconds(TimeForFire);
        if (FireOn) ShowFire();
    }
}
void DestroyedBosses::ShowFire() {
    ShowEffectNear("BossDeathFireEffect", Middle(), RadiusForFireToSpawn);
}

void DestroyedBosses::Crash() {
    Sound::Play("Boss_Body_Crash");
}

// ---- Breaking apart ----

void DestroyedBosses::Throw(SceneObject& part, Vector3 impulse, Attachment attachment) {
    part.SetParent(attachment == Attachment::Detached ? nullptr : object);
    part.layer = LayerNamed("Debris");
    if (!part.Get<Body>()) {
        part.Add<SphereCollider>()->SetRadius(PartSize);
        Body* body = part.Add<Body>();
        body->drag = 0.8f;
        part.Add<RotateDestoyedPices>();
    }
    part.Get<Body>()->AddImpulse(impulse);
}

// Every second part burns.
void DestroyedBosses::Throw(const WreckParts& parts) {
    bool burns = true;
    for (const Ref<SceneObject>& part : parts) {
        if (!part) continue;
        if (burns) ParticleManager::ShowOn("BossDeathFireEffect", *part, 3);
        burns = !burns;
        float up = Chance().Range(PartsForceUp, 2 * PartsForceUp);
        Throw(*part, {Sideways(PartsForceSide), up, Sideways(PartsForceSide)}, PartAttachment());
    }
}

void DestroyedBosses::FirstPartsDoAnimations() {
    Throw(FirstParts);
    StartRoutine(SinkParts(WithPieces(FirstParts, false), TimeFirstPartsStayOnGround));
    Crash();
}

void DestroyedBosses::SecondPartsDoAnimations() {
    Throw(SecondParts);
    StartRoutine(SinkParts(WithPieces(SecondParts, true), TimeSecondPartsStayOnGround));
    LetStageEnd();
    Crash();
}

void DestroyedBosses::LetStageEnd() {
    ShakeCamera = false;
    if (Roster::Present) Roster::Present->BossAlive = false;
    if (CoinFountain::Instance) CoinFountain::Instance->ActivateEffect(object->Position());
}

void DestroyedBosses::ThrowBigParts() {
    for (const Ref<SceneObject>& part : BigParts)
        if (part)
            Throw(*part, {Sideways(BigPartsForceSide), 0, Sideways(BigPartsForceSide)},
                  Attachment::Attached);
    EndExplosions();
}

void DestroyedBosses::EndExplosions() {
    ExplosionOn = false;
    Crash();
}

void DestroyedBosses::BigPartsDoAnimations() {
    ThrowBigParts();
    SinkAfter(TimeToStayOnGround);
}

// Adds the pieces of the barrels that sink with these parts.
WreckParts DestroyedBosses::WithPieces(WreckParts parts, bool areSecondParts) const {
    for (const WreckBarrel& barrel : Barrels)
        if (barrel.SinksWithSecondParts == areSecondParts)
            parts.insert(parts.end(), barrel.Pieces.begin(), barrel.Pieces.end());
    return parts;
}

bool DestroyedBosses::BurstWhenLow(WreckBarrel& barrel) {
    if (!barrel.Barrel || barrel.Barrel->Position().y > barrel.BurstHeight) return false;
    if (Collider* barrelCollider = barrel.Barrel->Get<Collider>())
        barrelCollider->SetEnabled(false);
    barrel.Barrel = nullptr;
    if (barrel.EndsFire) FireOn = false;
    for (const Ref<SceneObject>& piece : barrel.Pieces) {
        float up = Chance().Range(BarrelPartsForceUp, 2 * BarrelPartsForceUp);
        if (piece)
            Throw(*piece, {Sideways(BarrelPartsForceSide), up, Sideways(BarrelPartsForceSide)},
                  PieceAttachment());
    }
    return true;
}

// ---- Sinking ----

Routine DestroyedBosses::SinkParts(WreckParts parts, float seconds) {
    co_await StageSeconds(seconds);
    for (const Ref<SceneObject>& part : parts) {
        if (!part || !part->body) continue;
        Sink(*part, 35);
        part->DestroyAfter(10);
    }
}

void DestroyedBosses::Sink(SceneObject& part, float drag) {
    part.body->drag = drag;
    for (Collider* collider : part.colliders) collider->isTrigger = true;
}

Routine DestroyedBosses::SinkWreck(float seconds) {
    co_await StageSeconds(seconds);
    for (Collider* collider : object->GetAllInChildren<Collider>()) collider->isTrigger = true;
    for (Body* body : object->GetAllInChildren<Body>()) body->isKinematic = true;
    GoDown = true;
}

// ---- The rider ----

void WreckRider::Launch() {
    _target = object->Position();
    _targetSpeed = {Chance().Range(MonkeyForceSide, 2 * MonkeyForceSide), MonkeyForceUp,
                    Chance().Range(MonkeyForceForward, 2 * MonkeyForceForward)};
    _monkeyDir = Vector3::Up();
    _follow = true;
    object->SetParent(nullptr);
}

void WreckRider::OnFrame() {
    if (!_follow) return;
    _target += _targetSpeed * FrameTime();
    Vector3 direction = (_target - object->Position()).Normalized();
    _monkeyDir = Lerp(_monkeyDir, direction, Clamp01(SmoothnessFollow * FrameTime()));
    object->SetPosition(object->Position() + _monkeyDir * (FollowingSpeed * FrameTime()));
    object->SetRotation(Quaternion::Look(_monkeyDir));
}
