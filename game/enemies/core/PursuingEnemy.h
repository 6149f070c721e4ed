// Enemies that pursue a player anywhere, around all obstacles.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"

class PursuingEnemy : public MatrixMovingEnemies {
public:
    std::string ThreatKey;  // tells the bot partner what kind of threat it is

    void SetTarget(SceneObject* target);
    SceneObject* GetTarget() const { return _target.Get(); }

    void Move() override;

protected:
    Ref<SceneObject> _target;
};
