#include "game/bosses/jungle/BuzzBossForTutorial.h"
#include "game/combat/Player.h"
#include "game/enemies/core/Steering.h"
#include "game/enemies/core/WalkTask.h"

// Until he is there.
class TutorialBossFlight : public EnemyTask<BuzzBossForTutorial> {
protected:
    void OnStart() override { enemy->AtPosition = false; }
    TaskStatus OnTick() override {
        return enemy->AtPosition ? TaskStatus::Success : TaskStatus::Running;
    }
};

class TutorialBossMoveAction : public TutorialBossFlight {
    void OnStart() override {
        TutorialBossFlight::OnStart();
        enemy->StartMove();
    }
    void OnResume() override { enemy->StartMove(); }
    void OnEnd() override { enemy->StopMove(); }
};

class TutorialBossSlowAttackAction : public TutorialBossFlight {
    void OnStart() override {
        TutorialBossFlight::OnStart();
        enemy->StartSlowAttack();
    }
    void OnEnd() override { enemy->StopSlowAttack(); }
};

// Above the hero, or as near as the walls let him.
class TutorialBossAttackPositionAction : public TutorialBossFlight {
public:
    float Timer = 2;  // seconds at most

private:
    void OnStart() override {
        TutorialBossFlight::OnStart();
        timeLeft = Timer;
        destination = object->Position();
        if (Player::Instance) destination.x = Player::Instance->object->Position().x;
        enemy->SetDestinationForAttackPosition(destination);
        enemy->StartMovingToAttackposition();
    }
    TaskStatus OnTick() override {
        timeLeft -= TickInterval();
        bool isOver = timeLeft <= 0 || IsAt(*object, destination);
        return isOver ? TaskStatus::Success : TaskStatus::Running;
    }
    void OnPause() override { enemy->StopMovingToAttackPosition(); }
    void OnResume() override { enemy->StartMovingToAttackposition(); }
    void OnEnd() override { enemy->StopMovingToAttackPosition(); }

    Vector3 destination;
    float timeLeft = 0;
};

class TutorialBossAttackAction : public StrikeTask {};

DESCRIBE(TutorialBossMoveAction, TreeTask)
DESCRIBE(TutorialBossSlowAttackAction, TreeTask)
DESCRIBE(TutorialBossAttackPositionAction, TreeTask, Timer)
DESCRIBE(TutorialBossAttackAction, TreeTask)
