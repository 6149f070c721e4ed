#include "game/bosses/city/Chapter_04BossMain.h"

#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/bosses/city/Chapter_04EnemySmallRatForMainBoss.h"
#include "game/bosses/core/DeathPortal.h"
#include "game/combat/Arena.h"
#include "game/combat/SpawnedEnemies.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/Shooting.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/services/ParticleManager.h"

DESCRIBE(Chapter_04BossMain, GlidingEnemy, AttackType, Ch_04BossMainSplitBullet,
         Ch_04BossMainRegularBullet, Ch_04BossMainAxeBullet, _smallRat, VizuPortal, Marker,
         _spawnPosition, _boomerangSpawnPos, Axe, _firstLineSpawnPos, _secondLineSpawnPos,
         _thirdLineSpawnpos, _delayForGunAttackTime, TimeToWhistle)
DESCRIBE_MORE(Chapter_04BossMain, GunAttack_AnimEvent, BoomerangAttack_AnimEvent,
              WhistleAttack_AnimEvent, AttackStopAnim, MoveSoundEvent)
MASTER_CALLS(Chapter_04BossMain, SyncAttack)

using enum Ch_04BossMainAttackTypes;

// His rats appear in the corners and in the middle of both sides.
void Chapter_04BossMain::OnFirstFrame() {
    GlidingEnemy::OnFirstFrame();
    auto [from, to] = Arena(1.5f);
    for (float z : {from.z, to.z, (from.z + to.z) / 2})
        for (float x : {from.x, to.x}) _posForSmallEnemies.push_back({x, 0, z});
}

void Chapter_04BossMain::OnFrame() {
    GlidingEnemy::OnFrame();
    Axe->SetActive(HasAxe());
}

void Chapter_04BossMain::MoveSoundEvent() {
    Sound::Play("BossMain_Move");
}

// ---- Attacks ----

void Chapter_04BossMain::Attack() {
    StopAttack();
    Share("SyncAttack", {int(AttackType)});
}

void Chapter_04BossMain::SyncAttack(int attack) {
    static constexpr const char* gestures[]{"Split", "Boomerang", "Gun", "Whistle"};
    if (attack < 0 || size_t(attack) >= std::size(gestures))
        return LogError("Chief Hydrant has no attack ", attack);
    AttackType = Ch_04BossMainAttackTypes(attack);
    animator->SetTrigger(gestures[attack]);
    if (AttackType != WhistleAttack) return;
    for (Vector3 position : _posForSmallEnemies)
        DangerSign::Lay(Marker, position, TimeToWhistle, *object);
}

void Chapter_04BossMain::GunAttack_AnimEvent() {
    if (AttackType != GunAttack)
        return Fire(Ch_04BossMainSplitBullet, {_spawnPosition}, "BossMain_SplitAttack");
    Fire(Ch_04BossMainRegularBullet, _thirdLineSpawnpos, "BossMain_GunAttack");
    StartRoutine(DelayForGunAttack());
}

Routine Chapter_04BossMain::DelayForGunAttack() {
    for (const Muzzles* line : {&_secondLineSpawnPos, &_firstLineSpawnPos}) {
        co_await ActiveSeconds(_delayForGunAttackTime);
        if (IsDead) co_return;
        Fire(Ch_04BossMainRegularBullet, *line, "BossMain_GunAttack");
    }
}

void Chapter_04BossMain::Fire(const Template<Projectile>& shot, const Muzzles& muzzles,
                              const char* sound) {
    Vector3 behind = _spawnPosition->Position() - _spawnPosition->Forward() * 0.3f;
    if (SceneObject* flash = ParticleManager::ShowAt("MortarShoot", behind))
        flash->SetRotation(_spawnPosition->Rotation());
    Shoot(*this, shot, muzzles, {.sound = sound});
}

void Chapter_04BossMain::BoomerangAttack_AnimEvent() {
    thrownAxe = Shoot(*this, Ch_04BossMainAxeBullet, _boomerangSpawnPos->Position(),
                      _boomerangSpawnPos->Rotation(), {.sound = "BossMain_BoomerangAttack"});
}

bool Chapter_04BossMain::HasRats() const {
    return Scenes::FindAll<Chapter_04EnemySmallRatForMainBoss>().size() >=
           _posForSmallEnemies.size() / 2;
}

void Chapter_04BossMain::WhistleAttack_AnimEvent() {
    Sound::Play("BossMain_WhistleAttack");
    for (Vector3 position : _posForSmallEnemies) {
        ParticleManager::ShowAt("BallPuff", position);
        if (!IsOwner()) continue;
        if (EnemyBehavior* rat = CreateEnemy(_smallRat, position)) JoinFight(*rat, "JoinRemote");
    }
}

// ---- His end ----

void Chapter_04BossMain::DieAnimation() {
    OpenDeathPortal(VizuPortal, *object, object->Position());
}
