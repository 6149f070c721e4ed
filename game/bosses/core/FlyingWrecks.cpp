#include "game/bosses/core/FlyingWrecks.h"

#include "engine/Clock.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "game/enemies/core/Arena.h"
#include "game/enemies/core/Steering.h"

DESCRIBE(FlyingWreck, DestroyedBosses, BodyToRotate, AxisXRotateSpeed, RotateTowardsDirSpeed,
         FlightSpeed, YDownSpeedFactor, StartMoving)
DESCRIBE(BoomerBossDestructed, FlyingWreck, Zepelin)
DESCRIBE(BuzzBossDestructed, FlyingWreck)
DESCRIBE(Chapter_03BomberBossDestructed, FlyingWreck)

void FlyingWreck::OnFirstFrame() {
    DestroyedBosses::OnFirstFrame();
    _landing = ChooseLanding();
    _direction = FlatDirection(object->Position(), _landing);
}

Vector3 FlyingWreck::ChooseLanding() const {
    Area arena = Arena(1);
    bool goesLeft = object->Position().x > (arena.from.x + arena.to.x) / 2;
    return {goesLeft ? arena.from.x : arena.to.x, 0, (arena.from.z + arena.to.z) / 2};
}

void FlyingWreck::Advance() {
    DestroyedBosses::Advance();
    if (!_moving) return;
    if (BodyToRotate)
        BodyToRotate->SetLocalRotation(BodyToRotate->LocalRotation() *
                                       Quaternion::Euler(AxisXRotateSpeed * FrameTime(), 0, 0));
    TurnTowards(*object, _direction, RotateTowardsDirSpeed * FrameTime());
    _landing.y -= YDownSpeedFactor * FrameTime();
    StepTowards(*object, _landing, FlightSpeed * FrameTime());
}

// It burns on the way.
void FlyingWreck::ShowFire() {
    if (SceneObject* fire = EffectAround("BossDeathFireEffect", Middle(), RadiusForFireToSpawn))
        fire->SetParent(object);
}

void FlyingWreck::GatherParts() {
    auto gather = [this](const WreckParts& parts) {
        for (const Ref<SceneObject>& part : parts)
            if (part) part->SetParent(object);
    };
    gather(FirstParts);
    gather(SecondParts);
    for (const WreckBarrel& barrel : Barrels) gather(barrel.Pieces);
}

Vector3 BoomerBossDestructed::Middle() const {
    return Zepelin ? Zepelin->Position() : FlyingWreck::Middle();
}

void BoomerBossDestructed::BigPartsDoAnimations() {
    _moving = FireOn = false;
    for (const Ref<SceneObject>& part : BigParts) {
        float side = Chance().Range(2.0f, std::max(BigPartsForceSide, 2.0f));
        if (part)
            Throw(*part, {_direction.x < 0 ? -side : side, BigPartsForceUp, 0}, Left::Hanging);
    }
    if (Zepelin) Throw(*Zepelin, {}, Left::Hanging);
    GatherParts();
    LetStageEnd();
    Crash();
    SinkAfter(TimeToStayOnGround);
}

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
        if (part) Throw(*part, {0, BigPartsForceUp, BigPartsForceSide}, Left::Hanging);
    GatherParts();
    EndExplosions();
    SinkAfter(TimeToStayOnGround);
}

void Chapter_03BomberBossDestructed::FirstPartsDoAnimations() {
    FlyingWreck::FirstPartsDoAnimations();
    LaunchRider();
}

void Chapter_03BomberBossDestructed::OnFrame() {
    if (object->Position().y <= DestroyHeight) GatherParts();
    FlyingWreck::OnFrame();
}
