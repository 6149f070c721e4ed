#include "game/enemies/core/ReturningShot.h"

#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/combat/CharacterBehavior.h"
#include "game/combat/PlayerBehind.h"
#include "game/enemies/core/Walls.h"

DESCRIBE(ReturningShot, StraightShot, RayDist, CatchDistance, BounceSound)

void ReturningShot::CheckContent(ContentReport& report) const {
    report.Check(BounceSound.empty() || Sound::Exists(BounceSound),
                 Text("there is no sound \"", BounceSound, "\""));
    StraightShot::CheckContent(report);
}

void ReturningShot::Fly() {
    if (isReturning && Owner) {
        Vector3 way = (Owner->object->Position() - object->Position()).Flat();
        if (way.Length() <= CatchDistance) return object->Destroy();
        object->SetRotation(Quaternion::Look(way));
    }
    StraightShot::Fly();
    if (WallAhead(*object, RayDist, AllWalls)) TurnBack();
}

void ReturningShot::TurnBack() {
    if (!Owner || std::exchange(isReturning, true)) return;
    if (!BounceSound.empty()) Sound::Play(BounceSound);
}

void ReturningShot::OnTriggerEnter(Collider* other) {
    if (!Owner || PlayerBehind(*other))
        StraightShot::OnTriggerEnter(other);
    else if (IsWallOrDoor(*other))
        TurnBack();  // thrown so close to it that there was none ahead
}
