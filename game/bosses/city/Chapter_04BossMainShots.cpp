#include "game/bosses/city/Chapter_04BossMainShots.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/combat/Arena.h"
#include "game/combat/CharacterBehavior.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/Walls.h"
#include "game/enemies/core/Spinning.h"
#include "game/enemies/core/WarnBot.h"

DESCRIBE(Ch_04BossMainSplitBullet, StraightShot, Piece, RayDist, _spawnPos, _speedUpInPercent,
         _scaleInPercent, Ring)
DESCRIBE(Ch_04BossMainAxeBullet, ReturningShot, _timerToShoot, _spawnPos,
         Ch_04BossMainAxeSprayedBullet)

// ---- The ball ----

void Ch_04BossMainSplitBullet::CheckContent(ContentReport& report) const {
    report.Check(_scaleInPercent < 100, "_scaleInPercent must be below 100");
    StraightShot::CheckContent(report);
}

void Ch_04BossMainSplitBullet::Fly() {
    constexpr float warningTime = 0.3f;  // seconds
    auto wall = WallAhead(*object, RayDist + Speed * warningTime);
    if (wall && !std::exchange(hasWarned, true)) Ring->Speed *= 2;
    float step = Speed * FrameTime();  // must not carry it through the wall
    if (wall && wall->distance <= std::max(RayDist, step)) return SplitBall();
    StraightShot::Fly();
}

// Turns away from the wall first, so that the pieces fly back.
void Ch_04BossMainSplitBullet::SplitBall() {
    constexpr int maxSplits = 2;
    object->SetRotation(Quaternion::Look(-object->Forward()));
    if (SplitNum < maxSplits) {
        float size = 1 - _scaleInPercent / 100;
        for (Projectile* made : BurstInto(Piece, _spawnPos)) {
            auto& piece = static_cast<Ch_04BossMainSplitBullet&>(*made);
            piece.SplitNum = SplitNum + 1;
            piece.RayDist = RayDist * size;
            piece.Speed = Speed * (1 + _speedUpInPercent / 100);
            piece.object->SetLocalScale(object->LocalScale() * size);
            // After a glancing hit, the outer piece could otherwise start behind the wall.
            piece.object->SetPosition(Arena(0.1f).Clamp(piece.object->Position()));
            WarnBot(*piece.object, "Shot");
        }
    }
    Sound::Play("BossMain_BulletSplit");
    ExplosionEffectForBullet();
    object->Destroy();
}

// Ignores walls, which Fly() handles.
void Ch_04BossMainSplitBullet::OnTriggerEnter(Collider* other) {
    if (OwningPlayer(*other)) StraightShot::OnTriggerEnter(other);
}

// ---- The axe ----

void Ch_04BossMainAxeBullet::CheckContent(ContentReport& report) const {
    report.Check(_timerToShoot > 0, "_timerToShoot must be above 0");
    ReturningShot::CheckContent(report);
}

void Ch_04BossMainAxeBullet::OnFirstFrame() {
    ReturningShot::OnFirstFrame();
    _timeToShoot = _timerToShoot;
}

void Ch_04BossMainAxeBullet::Fly() {
    ReturningShot::Fly();
    if (!IsAlive() || !Owner || (_timeToShoot -= FrameTime()) > 0) return;
    _timeToShoot = _timerToShoot;
    for (Projectile* piece : BurstInto(Ch_04BossMainAxeSprayedBullet, _spawnPos))
        WarnBot(*piece->object, "Shot");
}
