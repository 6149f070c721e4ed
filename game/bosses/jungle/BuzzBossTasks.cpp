#include "game/bosses/jungle/BuzzBossForTutorial.h"
#include "game/combat/Player.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/WalkTask.h"

// Runs until he has reached his destination.
class TutorialBossFlight : public TimedTask<BuzzBossForTutorial> {
protected:
    void OnStart() override { enemy->AtPosition = false; }
    bool IsDone() override { return enemy->AtPosition; }
};

class TutorialBossMoveAction : public TutorialBossFlight {
    void OnStart() override {
        TutorialBossFlight::OnStart();
        enemy->StartMove();
    }
    void OnEnd() override { enemy->StopMove(); }
};

class TutorialBossSlowAttackAction : public TutorialBossFlight {
    void OnStart() override {
        TutorialBossFlight::OnStart();
        enemy->StartSlowAttack();
    }
    void OnEnd() override { enemy->StopSlowAttack(); }
};

// Flies to a position above the hero, or as close to it as the walls allow.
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
    bool IsDone() override { return IsAt(*object, destination); }
    void OnEnd() override { enemy->StopMovingToAttackPosition(); }

    Vector3 destination;
};

class TutorialBossAttackAction : public AttackTask<BuzzBossForTutorial> {};

DESCRIBE(TutorialBossMoveAction, TreeTask)
DESCRIBE(TutorialBossSlowAttackAction, TreeTask)
DESCRIBE(TutorialBossAttackPositionAction, TreeTask, Timer)
DESCRIBE(TutorialBossAttackAction, TreeTask)
