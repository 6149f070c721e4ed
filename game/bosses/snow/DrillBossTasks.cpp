#include "game/bosses/core/BossTasks.h"
#include "game/bosses/snow/DrillBossEnemy.h"
#include "game/enemies/snow/DiggingTasks.h"

// Fails if no player is alive, or if a restarted tree finds the boss below the ground.
class DrillBossSetTargetAction : public EnemyTask<DrillBossEnemy> {
    void OnStart() override {
        SceneObject* target = enemy->FindClosestPlayer();
        if (!target || enemy->IsDigging()) return Refuse();
        enemy->StopLaserAttack();
        enemy->SetTarget(target);
    }
    TaskStatus OnTick() override { return TaskStatus::Success; }
};

class DrillBossRotateAction : public EnemyTask<DrillBossEnemy> {
    void OnStart() override { enemy->StartRotate(); }
    TaskStatus OnTick() override {
        return enemy->IsAimed() ? TaskStatus::Success : TaskStatus::Running;
    }
};

class DrillBossRotateTowardsBack : public EnemyTask<DrillBossEnemy> {
    void OnStart() override { enemy->StartRotateBack(); }
    TaskStatus OnTick() override {
        return enemy->IsAligned() ? TaskStatus::Success : TaskStatus::Running;
    }
};

class DrillBossLaserCharger : public TimedTask<DrillBossEnemy> {
public:
    float TimeForCharging = 1;  // seconds

private:
    void OnStart() override {
        timeLeft = TimeForCharging;
        enemy->Share("SyncDrillBossChargerLaser", {TimeForCharging});
    }
    bool MustResume() const override { return true; }
};

class DrillBossShootAction : public LaserTask<DrillBossEnemy> {
public:
    DrillBossShootAction() { AttackType = DrillBossAttackTypes::ShootAttack; }
};

class DrillBossRotateUpperBodyBack : public EnemyTask<DrillBossEnemy> {
    TaskStatus OnTick() override {
        return enemy->IsAligned() ? TaskStatus::Success : TaskStatus::Running;
    }
};

class DrillBossStartDrilling : public DigTask<DrillBossEnemy> {};

class DrillBossHideAction : public HideTask {};

// Comes up even if no player is alive.
class DrillBossMoveAction : public EnemyTask<DrillBossEnemy> {
    void OnStart() override {
        enemy->AtPosition = false;
        if (SceneObject* target = enemy->FindClosestPlayer()) enemy->SetTarget(target);
        enemy->StartMove();
    }
    TaskStatus OnTick() override {
        return enemy->AtPosition ? TaskStatus::Success : TaskStatus::Running;
    }
    bool MustResume() const override { return true; }
};

class DrillBossIndicatorForSpawnAction : public TimedTask<DrillBossEnemy> {
public:
    float Timer = 1;  // seconds

private:
    void OnStart() override {
        timeLeft = Timer;
        if (!enemy->StartIndicator(Timer)) Refuse();
    }
    bool MustResume() const override { return true; }
};

class DrillBossSpawnAttack : public AttackTask<DrillBossEnemy> {
public:
    DrillBossAttackTypes AttackType = DrillBossAttackTypes::SpawnAttack;

private:
    void OnStart() override {
        Choose(AttackType);
        AttackTask::OnStart();
    }
};

class DrillBossDrillAttackAction : public DrillBossSpawnAttack {
public:
    DrillBossDrillAttackAction() { AttackType = DrillBossAttackTypes::DrillAttack; }
};

DESCRIBE(DrillBossSetTargetAction, TreeTask)
DESCRIBE(DrillBossRotateAction, TreeTask)
DESCRIBE(DrillBossRotateTowardsBack, TreeTask)
DESCRIBE(DrillBossLaserCharger, TreeTask, TimeForCharging)
DESCRIBE(LaserTask<DrillBossEnemy>, TreeTask, AttackType, TimeForAttack)
DESCRIBE(DrillBossShootAction, LaserTask<DrillBossEnemy>)
DESCRIBE(DrillBossRotateUpperBodyBack, TreeTask)
DESCRIBE(DrillBossStartDrilling, TreeTask)
DESCRIBE(DrillBossHideAction, HideTask)
DESCRIBE(DrillBossMoveAction, TreeTask)
DESCRIBE(DrillBossIndicatorForSpawnAction, TreeTask, Timer)
DESCRIBE(DrillBossSpawnAttack, TreeTask, AttackType)
DESCRIBE(DrillBossDrillAttackAction, DrillBossSpawnAttack)
