#include "game/enemies/core/ReturningShot.h"

#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/combat/CharacterBehavior.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/Walls.h"

DESCRIBE(ReturningShot, StraightShot, RayDist, CatchDistance, BounceSound)

void ReturningShot::CheckContent(ContentReport& report) const {
    report.Check(BounceSound.empty() || Sound::Exists(BounceSound),
                 Text("there is no sound \"", BounceSound, "\""));
    StraightShot::CheckContent(report);
}

bool TurnToThrower(SceneObject& thrown, const CharacterBehavior& thrower, float catchDistance) {
    Vector3 offset = (thrower.object->Position() - thrown.Position()).Flat();
    if (offset.Length() <= catchDistance) return true;
    thrown.SetRotation(Quaternion::Look(offset));
    return false;
}

void ReturningShot::Fly() {
    if (isReturning && Owner && TurnToThrower(*object, *Owner, CatchDistance))
        return object->Destroy();
    StraightShot::Fly();
    if (WallAhead(*object, RayDist, AllWalls)) TurnBack();
}

void ReturningShot::TurnBack() {
    if (!Owner || std::exchange(isReturning, true)) return;
    if (!BounceSound.empty()) Sound::Play(BounceSound);
}

void ReturningShot::OnTriggerEnter(Collider* other) {
    if (!Owner || OwningPlayer(*other))
        StraightShot::OnTriggerEnter(other);
    else if (IsWallOrDoor(*other))
        TurnBack();  // thrown too close to the wall to detect it ahead
}
