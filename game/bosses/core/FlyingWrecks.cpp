#include "game/bosses/core/FlyingWrecks.h"

#include "engine/Clock.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/combat/Arena.h"
#include "game/combat/Steering.h"
#include "game/stage/GameControl.h"
#include "game/stage/StagePause.h"

DESCRIBE(FlyingWreck, DestroyedBosses, BodyToRotate, AxisXRotateSpeed, RotateTowardsDirSpeed,
         YDownSpeedFactor, GroundSpeed, FireEffectPosition, StartMoving)
DESCRIBE(BoomerBossDestructed, FlyingWreck, BarrelOne, Ballon, Ropes, Zepelin, ZepelinExplosionPos,
         TimeZepelinStayOnGround, TimeForExplosionAroundZepelin)
DESCRIBE(BuzzBossDestructed, FlyingWreck)
DESCRIBE(Chapter_03BomberBossDestructed, FlyingWreck)

void FlyingWreck::OnFirstFrame() {
    DestroyedBosses::OnFirstFrame();
    _landing = ChooseLanding();
}

static bool IsInRightHalf(const SceneObject& wreck) {
    Area arena = Arena();
    return wreck.Position().x > (arena.from.x + arena.to.x) / 2;
}

Vector3 FlyingWreck::ChooseLanding() const {
    Area arena = Arena(1);
    return {IsInRightHalf(*object) ? arena.from.x : arena.to.x, 0, (arena.from.z + arena.to.z) / 2};
}

void FlyingWreck::Advance() {
    DestroyedBosses::Advance();
    if (!_moving) return;
    if (BodyToRotate)
        BodyToRotate->SetLocalRotation(BodyToRotate->LocalRotation() *
                                       Quaternion::Euler(AxisXRotateSpeed * FrameTime(), 0, 0));
    Quaternion ahead = Quaternion::Look(FlatDirection(object->Position(), _landing));
    object->SetRotation(
        RotateTowards(object->Rotation(), ahead, RotateTowardsDirSpeed * FrameTime()));
    StepTowards(*object, _landing, MovementSpeed * FrameTime());
    _landing.y -= YDownSpeedFactor;
}

void FlyingWreck::ShowFire() {
    SceneObject* burning = FireEffectPosition ? FireEffectPosition.Get() : object;
    if (SceneObject* fire = ShowEffectNear("BossDeathFireEffect", Middle(), RadiusForFireToSpawn))
        fire->SetParent(burning);
}

void FlyingWreck::Gather(const WreckParts& parts) const {
    for (const Ref<SceneObject>& part : parts)
        if (part) part->SetParent(object);
}

// ---- Colonel Boomer's ----

void BoomerBossDestructed::OnFirstFrame() {
    FlyingWreck::OnFirstFrame();
    _goLeft = IsInRightHalf(*object);
}

void BoomerBossDestructed::OnFrame() {
    FlyingWreck::OnFrame();
    if (BurstWhenLow(BarrelOne))
        StartRoutine(SinkParts(BarrelOne.Pieces, TimeSecondPartsStayOnGround));
    if (!BurstWhenLow(Ballon)) return;
    if (Zepelin) Throw(*Zepelin, {}, Attachment::Attached);
    SinkAfter(TimeToStayOnGround);
}

void BoomerBossDestructed::BigPartsDoAnimations() {
    _moving = ExplosionOn = FireOn = false;
    for (const Ref<SceneObject>& part : BigParts) {
        float side = Chance().Range(2.0f, std::max(BigPartsForceSide, 2.0f));
        if (part) Throw(*part, {_goLeft ? -side : side, BigPartsForceUp, 0}, Attachment::Attached);
    }
    Ballon.BurstHeight = 100;  // bursts it now, even if it is still high up
    LetStageEnd();
    if (Ropes) Ropes->SetActive(false);
    Gather(FirstParts);
    Crash();
    StartRoutine(SinkZepelin());
}

Routine BoomerBossDestructed::SinkZepelin() {
    co_await StageSeconds(TimeZepelinStayOnGround);
    if (!Zepelin || !Zepelin->body) co_return;
    bool endsWithBoss = GameControl::Instance && GameControl::Instance->EndsWithBoss();
    Sink(*Zepelin, endsWithBoss ? 1 : 10);
    while (Zepelin && Zepelin->Position().y > -5) {
        co_await StageSeconds(TimeForExplosionAroundZepelin);
        ShowEffectNear("BossDeathEffect", ZepelinExplosionPos->Position(),
                       RadiusForExplosionToSpawn);
        Sound::Play("Boss_Body_Small_Explosion");
    }
}

// ---- Private Choppy's ----

Vector3 BuzzBossDestructed::ChooseLanding() const {
    return {5.5f, object->Position().y, object->Position().z - 4};
}

void BuzzBossDestructed::SecondPartsDoAnimations() {
    FlyingWreck::SecondPartsDoAnimations();
    LaunchRider();
}

void BuzzBossDestructed::BigPartsDoAnimations() {
    _moving = false;
    for (const Ref<SceneObject>& part : BigParts)
        if (part) Throw(*part, {0, BigPartsForceUp, BigPartsForceSide}, Attachment::Attached);
    Gather(FirstParts);
    Gather(SecondParts);
    for (const WreckBarrel& barrel : Barrels) Gather(barrel.Pieces);
    EndExplosions();
    SinkAfter(TimeToStayOnGround);
}

// ---- The snow bomber's ----

void Chapter_03BomberBossDestructed::FirstPartsDoAnimations() {
    FlyingWreck::FirstPartsDoAnimations();
    LaunchRider();
}

void Chapter_03BomberBossDestructed::BigPartsDoAnimations() {
    EndExplosions();
    SinkAfter(TimeToStayOnGround);
}

void Chapter_03BomberBossDestructed::OnFrame() {
    if (object->Position().y <= DestroyHeight)
        for (const WreckParts* parts : {&FirstParts, &SecondParts, &BigParts}) Gather(*parts);
    FlyingWreck::OnFrame();
}
