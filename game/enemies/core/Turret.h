// Enemies that never leave their place, and turn a part of themselves to whom they fire at.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/EnemyTask.h"

class Turret : public NonMatrixMovingEnemies {
public:
    void SetRotationSpeed(float speed) { _rotationSpeed = speed; }
    bool IsAimed() const;

    void Move() override;

protected:
    virtual SceneObject& TurningPart() const = 0;

    Vector3 _targetDirection{0, 0, 1};
    float _rotationSpeed = 180;  // degrees a second
};

// Turns it to where the closest player stood when it began. Fails when there is none.
class AimTask : public EnemyTask<Turret> {
public:
    float RotationSpeed = 180;

private:
    void OnStart() override;
    TaskStatus OnTick() override;
    void OnEnd() override { enemy->StopMove(); }

    Ref<SceneObject> target;
};
