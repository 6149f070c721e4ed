#include "game/bosses/jungle/BuzzBossForTutorial.h"
#include "game/enemies/core/WalkTask.h"

class TutorialBossFlight : public EnemyTask<BuzzBossForTutorial> {
    TaskStatus OnTick() override {
        return enemy->IsThere() ? TaskStatus::Success : TaskStatus::Running;
    }
    void OnEnd() override { enemy->StopMove(); }
};

class TutorialBossMoveAction : public TutorialBossFlight {
    void OnStart() override { enemy->SweepToOtherSide(false); }
};

class TutorialBossSlowAttackAction : public TutorialBossFlight {
    void OnStart() override { enemy->SweepToOtherSide(true); }
};

class TutorialBossAttackPositionAction : public TutorialBossFlight {  // above a player
    void OnStart() override {
        SceneObject* target = enemy->FindClosestPlayer();
        enemy->FlyOver(target ? target->Position().x : object->Position().x);
    }
};

class TutorialBossAttackAction : public StrikeTask {};

DESCRIBE(TutorialBossMoveAction, TreeTask)
DESCRIBE(TutorialBossSlowAttackAction, TreeTask)
DESCRIBE(TutorialBossAttackPositionAction, TreeTask)
DESCRIBE(TutorialBossAttackAction, TreeTask)
