#include "game/enemies/core/PursuingEnemy.h"

#include "engine/SceneObject.h"
#include "engine/navigation/Agent.h"
#include "game/enemies/core/WarnBot.h"

DESCRIBE(PursuingEnemy, MatrixMovingEnemies, ThreatKey)

void PursuingEnemy::SetTarget(SceneObject* target) {
    _target = target;
    if (target) WarnBot(*object, ThreatKey, target);
}

void PursuingEnemy::Move() {
    if (!_target) SetTarget(FindClosestPlayer());
    if (_target) agent->SetDestination(_target->Position());
    KeepApart();
}
