// Enemies that never move, and only turn a part of themselves to their target.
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

// Turns the turret to where the closest player was when the task began. Fails if there is no
// player.
class AimTask : public EnemyTask<Turret> {
public:
    float RotationSpeed = 180;

private:
    void OnStart() override;
    TaskStatus OnTick() override;
    void OnEnd() override { enemy->StopMove(); }

    Ref<SceneObject> target;
};
