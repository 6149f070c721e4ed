#include "game/enemies/core/BurstingShot.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/Text.h"
#include "engine/sound/Sound.h"
#include "game/enemies/core/Spinning.h"
#include "game/enemies/core/WarnBot.h"
#include "game/services/ParticleManager.h"

DESCRIBE(BurstingShot, StraightShot, TimeLimit, Ring, Piece, SpawnPositions, PieceHaste,
         PieceThreat, SplitSound)

void BurstingShot::CheckContent(ContentReport& report) const {
    report.Check(Sound::Exists(SplitSound), Text("there is no sound \"", SplitSound, "\""));
    StraightShot::CheckContent(report);
}

float BurstingShot::TimeLeft() {
    return TimeLimit -= FrameTime();
}

void BurstingShot::Fly() {
    constexpr float warningTime = 0.3f;  // seconds
    StraightShot::Fly();
    float timeLeft = TimeLeft();
    if (timeLeft <= warningTime && !std::exchange(hasWarned, true)) Ring->Speed *= 2;
    if (timeLeft <= 0) Burst();
}

void BurstingShot::Burst() {
    Sound::Play(SplitSound);
    ParticleManager::ShowAt("ZudedSplitBulletEffect", object->Position());
    for (Projectile* piece : BurstInto(Piece, SpawnPositions)) {
        WarnBot(*piece->object, PieceThreat);
        if (auto* straight = dynamic_cast<StraightShot*>(piece)) straight->Speed *= PieceHaste;
    }
    object->Destroy();
}
