// Enemies that run after somebody wherever he goes, round whatever is in the way.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"

class PursuingEnemy : public MatrixMovingEnemies {
public:
    std::string ThreatKey;  // by which the bot partner knows it

    void SetTarget(SceneObject* target);
    SceneObject* GetTarget() const { return _target.Get(); }

    void Move() override;

protected:
    Ref<SceneObject> _target;
};
