// A boss that fights through its children. Each child that dies releases the next ones, and any
// health they lose is taken from the boss, who can't be hit himself.
#pragma once

#include "engine/Template.h"
#include "game/combat/DamageControl.h"
#include "game/enemies/jungle/Slime.h"

class EnemyParameters;

struct SplitData {
    int percentage = 100;  // of the boss's health, for the whole wave
    Template<EnemyBehavior> prefab;
    int enemySplitNumber = 1;  // released by each enemy of the previous wave
};

class EnemySpliter : public Component {
public:
    void Split(size_t wave, Vector3 position, float offset);
    void SetParameters(size_t wave, EnemyBehavior& child);
    void Damage(int amount);
    void OnSplitDeath(SceneObject* child);
    void SyncBossHealthBar(int health);

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void SetHealth(int health);

    std::vector<SplitData> SplitDatas;
    Ref<EnemyBehavior> _enemyBehavior;
    std::vector<Ref<SceneObject>> _splitEnemies;  // alive
};

class Doll : public Slime {
protected:
    // After the last wave, too: only the controlling client ends the boss.
    bool SpawnsOnDeath() const override { return true; }
};

// On each child: the boss loses the same health as the child, whose death releases the next wave.
class SplitDamageControl : public DamageControl {
public:
    Ref<EnemySpliter> MainBossSpliter;
    int SplitWave = 0;
    float Offset = 0.8f;  // distance from it at which the next wave appears

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void ReleaseNextWave();

    int _currentHp = 0;
    bool _dead = false;
};
