#include "game/bosses/city/Chapter_04BossTwoShots.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/sound/Sound.h"
#include "game/combat/Steering.h"
#include "game/combat/Walls.h"
#include "game/enemies/core/DangerSign.h"
#include "game/stage/sound/OneTimeSound.h"

DESCRIBE(Ch_04BossTwoSprayedBullet, BurstingShot)
DESCRIBE(Ch_04BossTwoWallBullet, BurstingShot, RayDist)
DESCRIBE(Ch_04BossTwoDropedBullet, LobbedShot, Speed, RotateSpeed, DelayForMove, Track)

// ---- The wall shot ----

float Ch_04BossTwoWallBullet::TimeLeft() {
    constexpr float maxDistance = 10;
    auto wall = WallAhead(*object, maxDistance, AllWalls);
    return ((wall ? wall->distance : maxDistance) - RayDist) / Speed;
}

void Ch_04BossTwoWallBullet::Burst() {
    if (_target)
        object->SetRotation(
            Quaternion::Look(FlatDirection(object->Position(), _target->Position())));
    BurstingShot::Burst();
}

// ---- The rolling ball ----

void Ch_04BossTwoDropedBullet::OnFirstFrame() {
    LobbedShot::OnFirstFrame();
    Speed *= SpeedFactor();
    object->SetRotation(Quaternion::Look(_dir));
    if (DangerSign* track = DangerSign::Lay(Track, GetDestination(), DelayForMove, *object))
        track->object->SetRotation(object->Rotation());
}

void Ch_04BossTwoDropedBullet::Fly() {
    if (!isOnGround) LobbedShot::Fly();
    if ((DelayForMove -= FrameTime()) <= 0) Roll();
}

void Ch_04BossTwoDropedBullet::Land() {
    isOnGround = true;
    object->SetPosition(object->Position().Flat());
    object->Get<Body>()->isKinematic = true;
    BodyToTurn->SetLocalRotation({});
    Sound::Play(LandingSound);
}

void Ch_04BossTwoDropedBullet::Roll() {
    if (!rollingSound)
        rollingSound = OneTimeSound::PlaySingleSound_Looped("BossTwo_DropedBulletMove");
    BodyToTurn->SetLocalRotation(BodyToTurn->LocalRotation() *
                                 Quaternion::Euler(RotateSpeed * FrameTime(), 0, 0));
    object->SetPosition(object->Position() + _dir * (Speed * FrameTime()));
}
