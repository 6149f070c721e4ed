#include "game/modes/cart/CartParts.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Image.h"
#include "engine/physics/Body.h"
#include "engine/rendering/Figure.h"
#include "engine/sound/Sound.h"
#include "game/level/PathBuilders.h"
#include "game/modes/cart/Cart.h"
#include "game/services/ParticleManager.h"
#include "game/stage/DeathScreen.h"
#include "game/stage/RoomPlan.h"
#include "game/stage/StagePause.h"

DESCRIBE(CartAnimations, Component, _drillCart, _cartOnly, _rotationOffsetXMin, _rotationOffsetXMax,
         _movementOffsetYMin, _movementOffsetYMax, _movementOffsetZMin, _movementOffsetZMax,
         _bumpTimeMin, _bumpTimeMax, _drillTimeMin, _drillTimeMax, _bumpSpeed, _drillBumpSpeed)
DESCRIBE(BlueCircleCartDefence, Component, figure, _alphaMin, _alphaMax, _pulseSpeed)
DESCRIBE(CartDestructed, Component, _crystals, _wheels, _drill, _cart, _crystalsForceMin,
         _crystalsForceMax, _wheelsForceMin, _wheelsForceMax, _drillForceMin, _drillForceMax,
         _cartForceMin, _cartForceMax)
DESCRIBE(CartRoad, Component, corners, rail, bend, end)
DESCRIBE(CartWay, Component, fill)

// ---- Motions ----

bool CartAnimations::Switch(Motion& motion, bool isOn, const char* sound) {
    if (std::exchange(motion.isOn, isOn) == isOn) return false;
    StopRoutine(motion.routine);
    motion.sound.Stop();
    if (isOn) motion.sound = Sound::PlayOn(sound, object);
    return isOn;
}
void CartAnimations::SetMoving(bool isOn) {
    if (Switch(moving, isOn, "Cart_Rolls")) moving.routine = StartRoutine(Bump());
}
void CartAnimations::SetDrilling(bool isOn) {
    if (Switch(drilling, isOn, "Cart_Drills")) drilling.routine = StartRoutine(Drill());
}

// Rises from 0 to 1 and falls back to 0 while `part` goes from 0 to 2.
static float PingPong(float part) {
    return 1 - std::abs(1 - std::min(part, 2.0f));
}

Routine CartAnimations::Bump() {
    co_await Seconds(Chance().Range(_bumpTimeMin, _bumpTimeMax));
    for (;;) {
        float angle = Chance().Range(_rotationOffsetXMin, _rotationOffsetXMax);
        for (float part = 0; part < 2;) {
            part += _bumpSpeed * FrameTime();
            _drillCart->SetLocalRotation(Quaternion::Euler(angle * PingPong(part), 0, 0));
            co_await NextFrame();
        }
        co_await Seconds(Chance().Range(_bumpTimeMin, _bumpTimeMax));
    }
}

Routine CartAnimations::Drill() {
    for (;;) {
        Vector3 offset{0, Chance().Range(_movementOffsetYMin, _movementOffsetYMax),
                       Chance().Range(_movementOffsetZMin, _movementOffsetZMax)};
        for (float part = 0; part < 2;) {
            part += _drillBumpSpeed * FrameTime();
            _cartOnly->SetLocalPosition(offset * PingPong(part));
            co_await NextFrame();
        }
        co_await Seconds(Chance().Range(_drillTimeMin, _drillTimeMax));
    }
}

// ---- The circle ----

void BlueCircleCartDefence::SetPulse(bool isOn) {
    if (std::exchange(Pulse, isOn) != isOn) time = 0;
}

void BlueCircleCartDefence::Turn(float degrees) {
    object->SetRotation(Quaternion::Euler(0, degrees, 0) * object->Rotation());
}

void BlueCircleCartDefence::OnFrame() {
    if (Cart::Instance)
        object->SetPosition(Cart::Instance->object->Position() + Vector3{0, 0.1f, 0});
    time += FrameTime();
    float part = Pulse ? PingPong(std::fmod(time * _pulseSpeed, 2.0f)) : 1;
    figure->material.color.a = Cart::Instance ? Lerp(_alphaMin, _alphaMax, part) : 0;
}

// ---- The wreck ----

void CartDestructed::Throw(const Ref<Body>& part, Vector3 impulse) {
    if (!part) return;
    part->isKinematic = false;
    part->AddImpulse(impulse);
}

void CartDestructed::OnFirstFrame() {
    Random& chance = Chance();
    auto any = [&] { return chance.Range(_crystalsForceMin, _crystalsForceMax); };
    for (const Ref<Body>& crystal : _crystals) Throw(crystal, {any(), std::abs(any()) + 2, any()});
    for (size_t i = 0; i < _wheels.size(); ++i) {
        Vector3 way = _wheels[i]->object->Forward() * (i <= _wheels.size() / 2 ? -1.0f : 1.0f);
        Throw(_wheels[i], way * chance.Range(_wheelsForceMin, _wheelsForceMax));
    }
    Throw(_drill, _drill->object->Forward() * chance.Range(_drillForceMin, _drillForceMax));
    float back = chance.Range(0, 3) > 0 ? -1.0f : 1.0f;
    Throw(_cart, _cart->object->Forward() * (back * chance.Range(_cartForceMin, _cartForceMax)));
    StartRoutine(ShowDeathScreen());
}

Routine CartDestructed::ShowDeathScreen() {
    Sound::Play("Cart_Destroyed");
    ParticleManager::ShowAt("QuarnPlaneDeathExplosion", object->Position());
    if (ParticleManager::Instance) ParticleManager::Instance->ActivateCameraShake();
    co_await StageSeconds(1.2f);
    DeathScreen::Open();
}

// ---- Rails ----

void CartRoad::OnCreate() {
    std::vector<Vector3> way;
    for (Vector2 corner : corners)
        way.push_back({corner.x + 0.5f, 0, float(RoomPlan::Height) / 2 - 0.5f - corner.y});
    for (size_t i = 1; i < way.size(); ++i) LayRails(way[i - 1], way[i]);
    if (way.size() < 2) return;
    Create(end, way.back(), Quaternion::Look(way.back() - way[way.size() - 2]), object);
    LinearPathCreator::AddPath(way);
}

void CartRoad::LayRails(Vector3 from, Vector3 to) const {
    Quaternion along = Quaternion::Look(to - from);
    Create(bend, from, {}, object);
    for (float at = 0; at < Distance(from, to) - 0.5f; ++at)
        Create(rail, from + along * Vector3{0, 0, at}, along, object);
}

void CartWay::OnFrame() {
    if (Cart::Instance) fill->fill = Cart::Instance->PathProgress();
}
