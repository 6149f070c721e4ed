#include "game/bosses/jungle/HopperBossForTrailer.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "game/bosses/core/DestroyedBosses.h"
#include "game/bosses/jungle/GrasshopperBoss.h"
#include "game/combat/Player.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/Remains.h"

DESCRIBE(HopperBossForTrailer, MatrixMovingEnemies, _childBody, _rotateSpeed, _resetTimeToShoot,
         _shootEffectSpawnPos, _randomSpawnPositions, _destroyedVersion, GrasshopperBossBullet)

void HopperBossForTrailer::CheckContent(ContentReport& report) const {
    report.Check(!_randomSpawnPositions.empty(), "_randomSpawnPositions needs at least one entry");
}

void HopperBossForTrailer::OnFrame() {
    MatrixMovingEnemies::OnFrame();
    if (!IsAlive() || IsHeld() || !Player::Instance) return;
    Vector3 hero = Player::Instance->object->Position();
    TurnTowards(*_childBody, FlatDirection(object->Position(), hero), _rotateSpeed * FrameTime());
    constexpr float loading = 0.6f;  // seconds
    float before = std::exchange(_timeToShoot, _timeToShoot - FrameTime());
    if (before > loading && _timeToShoot <= loading) animator->Play("Load");
    if (_timeToShoot > 0) return;
    _timeToShoot = _resetTimeToShoot;
    int muzzle = Chance().Range(0, int(_randomSpawnPositions.size()));
    FireFromDrum(*this, GrasshopperBossBullet, _randomSpawnPositions[size_t(muzzle)],
                 *_shootEffectSpawnPos);
}

void HopperBossForTrailer::DoOnDeath() {
    LeaveHopperWreck(*this, _destroyedVersion, *_childBody);
    MatrixMovingEnemies::DoOnDeath();
}
