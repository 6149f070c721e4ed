#include "game/enemies/snow/YetiEnemy.h"

#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/enemies/core/Breath.h"
#include "game/enemies/core/DangerSign.h"

DESCRIBE(YetiEnemy, MatrixMovingEnemies, FrozeCollider, Strip, YetiMoveSound, AttackSound,
         StartSneezing, StopSneezing)

void YetiEnemy::SetTarget(SceneObject* target) {
    Strip->Target = target;
}

void YetiEnemy::YetiMoveSound() {
    Sound::PlayOn("Yeti_Move", object);
}

void YetiEnemy::AttackSound() {
    Sound::PlayOn("Yeti_Attack", object);
}

void YetiEnemy::StartSneezing() {
    FrozeCollider->Begin();
}

void YetiEnemy::StopSneezing() {
    FrozeCollider->End();
    AttackFinished = true;
}

void YetiEnemy::StopAttack() {
    MatrixMovingEnemies::StopAttack();
    FrozeCollider->End();
}
