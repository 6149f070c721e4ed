#include "game/enemies/core/Leap.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/physics/Body.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/DangerSign.h"
#include "game/multiplayer/PoseMirror.h"
#include "game/stage/LevelToMatrix.h"

void Leap::Start(EnemyBehavior& enemy, const JumpPath& path) {
    leaper = &enemy;
    paths.push_back(path);
}

Leap::Moment Leap::Advance() {
    if (!leaper) return Nothing;
    if (leaper->IsDead) {
        if (sign) sign->End();  // a dead enemy does no damage where it comes down
        if (!isInAir) paths.clear();
    }
    if (paths.empty()) return Nothing;
    if (isInAir) return Fly();
    if (!isCrouching) return Crouch();
    if (leaper->IsHeld()) return Nothing;
    Turn();
    timeToCrouch -= FrameTime();
    return timeToCrouch > 0 ? Nothing : TakeOff();
}

Leap::Moment Leap::Crouch() {
    const JumpPath& path = paths.front();
    SceneObject& object = *leaper->object;
    object.Get<PoseMirror>()->SetEnabled(false);
    isCrouching = true;
    timeToCrouch = path.crouch;
    forward = path.facing != Vector3{} ? path.facing : path.destination - object.Position();
    forward = forward.Flat();
    float flightTime = 2 * std::sqrt(-2 * path.height / path.gravity);
    sign = DangerSign::Lay(path.landingSign, path.destination, path.crouch + flightTime, object);
    if (sign && forward != Vector3{}) sign->object->SetRotation(Quaternion::Look(forward));
    return path.crouch > 0 ? Crouches : TakeOff();
}

Leap::Moment Leap::TakeOff() {
    const JumpPath& path = paths.front();
    isCrouching = isComingDown = false;
    isInAir = true;
    flight.Launch(*leaper->GetBody(), path.destination.Flat(), path.height, path.gravity);
    return TakesOff;
}

Leap::Moment Leap::Fly() {
    Body& body = *leaper->GetBody();
    if (leaper->IsHeld()) {
        flight.Hold(body);
        return Nothing;
    }
    FliesOn ? flight.GoOn(body) : flight.FallToDestination(body);
    flight.Steer(body);
    if (sign) sign->SetTimeLeft(flight.TimeLeft(body));  // a pause may have shortened the flight
    Turn();
    const SceneObject& object = *leaper->object;
    if (object.Position().y < LevelToMatrix::Instance->StartPosition->Position().y) return Land();
    constexpr float near = 3;
    bool isNear = IsAt(object, paths.front().destination, near);
    return isNear && !std::exchange(isComingDown, true) ? ComesDown : Nothing;
}

Leap::Moment Leap::Land() {
    SceneObject& object = *leaper->object;
    flight.End();
    // Snaps to the exact destination unless something stopped it short, so that shots fired from
    // there look the same to all players.
    constexpr float snapDistance = 0.3f;
    Vector3 position = object.Position().Flat(), goal = paths.front().destination.Flat();
    object.SetPosition(Distance(position, goal) < snapDistance ? goal : position);
    leaper->GetBody()->velocity = {};
    leaper->GetBody()->freezesPosition = {false, true, false};
    object.Get<PoseMirror>()->SetEnabled(true);
    if (sign) sign->End();
    isInAir = false;
    paths.pop_front();
    return Lands;
}

void Leap::Turn() {
    TurnTowards(*leaper->object, forward, 400 * FrameTime());
}
