#include "game/bosses/city/Chapter_04EnemySmallRatForMainBoss.h"

#include "engine/Clock.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "game/combat/Arena.h"
#include "game/combat/Steering.h"
#include "game/combat/Walls.h"
#include "game/enemies/core/EnemyTask.h"

DESCRIBE(Chapter_04EnemySmallRatForMainBoss, NonMatrixMovingEnemies, _rotationSpeed, TimeToAim)

void Chapter_04EnemySmallRatForMainBoss::SetNewPos(Vector3 target, bool isAttack) {
    _dir = FlatDirection(object->Position(), target);
    aimTimeLeft = isAttack ? TimeToAim : 0;
    animator->SetBool("Charge", isAttack);
    StartMove();
}

bool Chapter_04EnemySmallRatForMainBoss::HasClearPath() const {
    Vector3 next = object->Position() + object->Forward() * 0.6f;
    return Arena(0.4f).Has(next) && ::HasClearPath(*object, next);
}

bool Chapter_04EnemySmallRatForMainBoss::IsStuck() const {
    return Faces(*object, _dir, 1) && !HasClearPath();
}

void Chapter_04EnemySmallRatForMainBoss::Move() {
    TurnTowards(*object, _dir, _rotationSpeed * FrameTime());
    KeepApart();
    aimTimeLeft -= FrameTime();
    if (aimTimeLeft > 0 || !HasClearPath()) return;
    object->SetPosition(object->Position() + object->Forward() * StepLength());
}

class RatRunAction : public TimedTask<Chapter_04EnemySmallRatForMainBoss> {
public:
    float Timer = 1.2f;        // seconds until it changes direction; sooner if it is blocked
    float ChaseChance = 0.3f;  // of running at the closest player

private:
    void OnStart() override {
        timeLeft = Timer;
        SceneObject* player = enemy->FindClosestPlayer();
        bool isAttack = player && Chance().Range(0.0f, 1.0f) < ChaseChance;
        enemy->SetNewPos(isAttack ? player->Position() : Spot(Arena(2)).Choose(), isAttack);
    }
    bool IsDone() override { return enemy->IsStuck(); }
};

DESCRIBE(RatRunAction, TreeTask, Timer, ChaseChance)
