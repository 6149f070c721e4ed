#include "game/enemies/core/Leap.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/physics/Body.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/DangerSign.h"
#include "game/multiplayer/PoseMirror.h"
#include "game/stage/LevelToMatrix.h"

void Leap::Start(EnemyBehavior& who, const JumpPath& way) {
    leaper = &who;
    ways.push_back(way);
}

Leap::Moment Leap::Advance() {
    if (!leaper) return Nothing;
    if (leaper->IsDead) {
        if (sign) sign->End();  // a dead enemy does no damage where it comes down
        if (!isInAir) ways.clear();
    }
    if (ways.empty()) return Nothing;
    if (isInAir) return Fly();
    if (!isCrouching) return Crouch();
    if (leaper->IsHeld()) return Nothing;
    Turn();
    timeToCrouch -= FrameTime();
    return timeToCrouch > 0 ? Nothing : TakeOff();
}

Leap::Moment Leap::Crouch() {
    const JumpPath& way = ways.front();
    SceneObject& object = *leaper->object;
    object.Get<PoseMirror>()->SetEnabled(false);
    isCrouching = true;
    timeToCrouch = way.crouch;
    forward = way.facing != Vector3{} ? way.facing : way.destination - object.Position();
    forward = forward.Flat();
    float inAir = 2 * std::sqrt(-2 * way.height / way.gravity);
    sign = DangerSign::Lay(way.landing, way.destination, way.crouch + inAir, object);
    if (sign && forward != Vector3{}) sign->object->SetRotation(Quaternion::Look(forward));
    return way.crouch > 0 ? Crouches : TakeOff();
}

Leap::Moment Leap::TakeOff() {
    const JumpPath& way = ways.front();
    isCrouching = isComingDown = false;
    isInAir = true;
    flight.Launch(*leaper->GetBody(), way.destination.Flat(), way.height, way.gravity);
    return TakesOff;
}

Leap::Moment Leap::Fly() {
    Body& body = *leaper->GetBody();
    if (leaper->IsHeld()) {
        flight.Hold(body);
        return Nothing;
    }
    FliesOn ? flight.GoOn(body) : flight.Resume(body);
    flight.Steer(body);
    if (sign) sign->SetTimeLeft(flight.TimeLeft(body));  // a pause may have shortened the flight
    Turn();
    const SceneObject& object = *leaper->object;
    if (object.Position().y < LevelToMatrix::Instance->StartPosition->Position().y) return Land();
    constexpr float near = 3;
    bool isNear = IsAt(object, ways.front().destination, near);
    return isNear && !std::exchange(isComingDown, true) ? ComesDown : Nothing;
}

Leap::Moment Leap::Land() {
    SceneObject& object = *leaper->object;
    flight.End();
    // Snaps to the exact destination unless something stopped it short, so that shots fired from
    // there look the same to all players.
    constexpr float lastStep = 0.3f;
    Vector3 place = object.Position().Flat(), goal = ways.front().destination.Flat();
    object.SetPosition(Distance(place, goal) < lastStep ? goal : place);
    leaper->GetBody()->velocity = {};
    leaper->GetBody()->freezesPosition = {false, true, false};
    object.Get<PoseMirror>()->SetEnabled(true);
    if (sign) sign->End();
    isInAir = false;
    ways.pop_front();
    return Lands;
}

void Leap::Turn() {
    TurnTowards(*leaper->object, forward, 400 * FrameTime());
}
