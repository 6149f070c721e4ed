#include "game/enemies/core/Leap.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/physics/Body.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/EnemyBehavior.h"
#include "game/enemies/core/Steering.h"
#include "game/level/LevelToMatrix.h"
#include "game/multiplayer/PoseMirror.h"

void Leap::Start(EnemyBehavior& who, Vector3 destination, float height, float gravity,
                 const Template<DangerSign>& landing) {
    leaper = &who;
    flight.Launch(*who.GetBody(), destination.Flat(), height, gravity);
    way = who.GetBody()->velocity.Flat();
    who.object->Get<PoseMirror>()->SetEnabled(false);
    Mark(DangerSign::Lay(landing, destination, flight.TimeLeft(*who.GetBody()), *who.object));
}

void Leap::Mark(DangerSign* landing) {
    sign = landing;
    if (sign && way != Vector3{}) sign->object->SetRotation(Quaternion::Look(way));
}

bool Leap::Fly() {
    SceneObject& object = *leaper->object;
    Body& body = *leaper->GetBody();
    if (leaper->IsHeld()) {
        flight.Hold(body);
        return false;
    }
    FliesOn ? flight.GoOn(body) : flight.Resume(body);
    flight.Steer(body);
    if (sign) sign->SetTimeLeft(flight.TimeLeft(body));  // a pause may have shortened it
    TurnTowards(object, way, 400 * FrameTime());
    bool isDown = object.Position().y < LevelToMatrix::Instance->StartPosition->Position().y;
    if (isDown) Land();
    return isDown;
}

void Leap::Land() {
    SceneObject& object = *leaper->object;
    flight.End();
    object.SetPosition(object.Position().Flat());
    leaper->GetBody()->velocity = {};
    leaper->GetBody()->freezesPosition = {false, true, false};
    object.Get<PoseMirror>()->SetEnabled(true);
    if (sign) sign->End();
}
