#include "game/enemies/city/Chapter_04EnemyEight.h"

#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/combat/Parameters.h"
#include "game/combat/Walls.h"

DESCRIBE(Chapter_04EnemyEight, ChasingEnemy, HitObject, ColliderOn, ColliderOff)

void Chapter_04EnemyEight::ColliderOn() {
    HitObject->SetActive(true);
    Sound::PlayOn("CH_04Frog01_Attack", object);
}

void Chapter_04EnemyEight::ColliderOff() {
    StopAttack();
}

void Chapter_04EnemyEight::StopAttack() {
    ChasingEnemy::StopAttack();
    HitObject->SetActive(false);
}

class Ch_04EnemyEightFindTargetAction : public FindTargetTask {};

// Its tongue reaches over water, but not through walls.
class Ch_04EnemyEightMoveAction : public ChaseTask {
    bool HasCaught(const SceneObject& target) const override {
        return ChaseTask::HasCaught(target) &&
               HasClearPath(*object, target.Position(), LayerMask(Parameters::WallLayer));
    }
};

class Ch_04EnemyEightRotateAction : public FaceCaughtTask {};

class Ch_04EnemyEightAttackAction : public AttackTask<Chapter_04EnemyEight> {};

DESCRIBE(Ch_04EnemyEightFindTargetAction, TreeTask)
DESCRIBE(Ch_04EnemyEightMoveAction, ChaseTask)
DESCRIBE(Ch_04EnemyEightRotateAction, TurnTask)
DESCRIBE(Ch_04EnemyEightAttackAction, TreeTask)
