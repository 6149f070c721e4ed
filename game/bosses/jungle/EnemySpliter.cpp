#include "game/bosses/jungle/EnemySpliter.h"

#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/Scenes.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/SpawnedEnemies.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/stage/Roster.h"

DESCRIBE(SplitData, void, percentage, prefab, enemySplitNumber)
DESCRIBE(EnemySpliter, Component, SplitDatas)
MASTER_CALLS(EnemySpliter, SyncBossHealthBar)
DESCRIBE(Doll, Slime)
DESCRIBE(SplitDamageControl, DamageControl, SplitWave, Offset)

void EnemySpliter::CheckContent(ContentReport& report) const {
    for (size_t wave = 0; wave < SplitDatas.size(); ++wave) {
        const EnemyBehavior* child = Original(SplitDatas[wave].prefab);
        auto* split = child ? child->object->Get<SplitDamageControl>() : nullptr;
        report.Check(split && split->SplitWave == int(wave),
                     "each wave's prefab needs a SplitDamageControl with that wave as SplitWave");
    }
}

// Set early, since on the other client the children may have their first frame before the boss.
void EnemySpliter::OnCreate() {
    _enemyBehavior = object->Get<EnemyBehavior>();
}

void EnemySpliter::OnFirstFrame() {
    _enemyBehavior->IsHidden = true;
    if (Roster::Present) Roster::Present->BossAlive = false;  // an empty roster ends the stage
    Split(0, object->Position(), 0);
}

void EnemySpliter::Split(size_t wave, Vector3 position, float offset) {
    if (wave >= SplitDatas.size() || !PhotonNetworkExtension::ControlsEnemies()) return;
    for (int i = 0; i < SplitDatas[wave].enemySplitNumber; ++i) {
        Quaternion rotation = Quaternion::Euler(0, float(Chance().Range(0, 360)), 0);
        EnemyBehavior* child =
            CreateEnemy(SplitDatas[wave].prefab, position + rotation * Vector3::Forward() * offset);
        if (child) SetParameters(wave, *child);
    }
}

void EnemySpliter::SetParameters(size_t wave, EnemyBehavior& child) {
    if (wave >= SplitDatas.size()) return LogError("SplitDatas has no wave ", wave);
    child.object->Get<SplitDamageControl>()->MainBossSpliter = this;
    int siblings = 1;
    for (size_t i = 0; i <= wave; ++i) siblings *= SplitDatas[i].enemySplitNumber;
    const EnemyParameters& boss = *_enemyBehavior->Stats();
    EnemyParameters& stats = *child.Stats();
    stats.MaxHealth = stats.CurrentHP =
        int(float(SplitDatas[wave].percentage) / 100 * float(boss.MaxHealth) / float(siblings));
    JoinFight(child);
    _splitEnemies.push_back(child.object);
}

void EnemySpliter::SetHealth(int health) {
    SyncBossHealthBar(health);
    _enemyBehavior->SendToOthers("SyncBossHealthBar", {health});
}

void EnemySpliter::SyncBossHealthBar(int health) {
    if (_enemyBehavior) _enemyBehavior->Stats()->CurrentHP = health;
}

void EnemySpliter::Damage(int amount) {
    if (amount != 0) SetHealth(_enemyBehavior->Stats()->CurrentHP - amount);
}

void EnemySpliter::OnSplitDeath(SceneObject* child) {
    std::erase_if(_splitEnemies, [&](auto& other) { return !other || other == child; });
    if (!_splitEnemies.empty()) return;
    object->SetPosition(child->Position());  // where its coins appear
    SetHealth(0);
}

// ---- Each child ----

void SplitDamageControl::OnFirstFrame() {
    auto* self = object->Get<EnemyBehavior>();
    if (!PhotonNetworkExtension::ControlsEnemies()) {
        if (!MainBossSpliter) MainBossSpliter = Scenes::FindFirst<EnemySpliter>();
        if (MainBossSpliter) MainBossSpliter->SetParameters(size_t(SplitWave), *self);
    }
    _currentHp = self->Stats()->MaxHealth;
}

void SplitDamageControl::OnFrame() {
    DamageControl::OnFrame();
    int health = std::max(Owner->CharacterParameters->CurrentHP, 0);
    int lost = std::max(std::exchange(_currentHp, health) - health, 0);
    if (!MainBossSpliter || !PhotonNetworkExtension::ControlsEnemies() || _dead) return;
    MainBossSpliter->Damage(lost);
    if (health <= 0) ReleaseNextWave();
}

void SplitDamageControl::ReleaseNextWave() {
    _dead = true;
    MainBossSpliter->Split(size_t(SplitWave) + 1, object->Position(), Offset);
    MainBossSpliter->OnSplitDeath(object);
}

// A child that is removed without having been killed splits, too. At the end of the scene none
// does, because the boss is gone by then.
void SplitDamageControl::OnDestroy() {
    if (MainBossSpliter && !_dead && PhotonNetworkExtension::ControlsEnemies()) ReleaseNextWave();
}
