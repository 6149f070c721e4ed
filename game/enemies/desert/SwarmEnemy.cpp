#include "game/enemies/desert/SwarmEnemy.h"

#include "engine/Clock.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/combat/Arena.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Steering.h"
#include "game/combat/Walls.h"
#include "game/enemies/core/EnemyTask.h"
#include "game/enemies/core/WarnBot.h"

DESCRIBE(SwarmEnemy, NonMatrixMovingEnemies, SmoothRotation, RotateAngleSpeed, MaxAngleMin,
         MaxAngleMax, TimeForNewAngle, TimeToStartFollow, CatapultSpeed)

void SwarmEnemy::OnFirstFrame() {
    NonMatrixMovingEnemies::OnFirstFrame();
    _beeDirection = object->Forward();
    _startWaitingPos = object->Position();
    ChooseAngle();
}

void SwarmEnemy::SetTarget(SceneObject* target) {
    _target = target;
    WarnBot(*object, "Veze", target);
}

void SwarmEnemy::Move() {
    if (_waiting)
        Hover();
    else if (_catapult)
        FlyStraight();
    else
        Follow();
    object->SetPosition(Arena().Clamp(object->Position()));
}

void SwarmEnemy::Hover() {
    if (!_waitingPos)
        _waitingPos = Arena().Clamp(_startWaitingPos + Chance().OnUnitSphere() * 1.5f).Flat();
    TurnTowards(*object, FlatDirection(object->Position(), *_waitingPos), 200 * FrameTime());
    object->SetPosition(object->Position() + object->Forward() * StepLength());
    if (IsAt(*object, *_waitingPos, 0.65f)) _waitingPos.reset();
    if (_target && IsAt(*object, _target->Position(), 5)) _waiting = false;
}

void SwarmEnemy::FlyStraight() {
    object->SetPosition(object->Position() + object->Forward() * (CatapultSpeed * FrameTime()));
    TimeToStartFollow -= FrameTime();
    if (TimeToStartFollow <= 0) _catapult = false;
}

void SwarmEnemy::OnTriggerEnter(Collider* other) {
    if (LayerMask(other->object->layer) & AllWalls) _catapult = false;
}

void SwarmEnemy::ChooseAngle() {
    _maxAngle = Chance().Range(MaxAngleMin, MaxAngleMax);
    _timeForNewAngle = TimeForNewAngle;
}

void SwarmEnemy::Follow() {
    constexpr float minSwingDistance = 3, arrivalDistance = 0.3f;
    _timeForNewAngle -= FrameTime();
    if (_timeForNewAngle <= 0) ChooseAngle();
    if (!_target || IsAt(*object, _target->Position(), arrivalDistance)) return;
    Vector3 direction = FlatDirection(object->Position(), _target->Position());
    if (!IsAt(*object, _target->Position(), minSwingDistance)) {
        // Swings back and forth between -0.5 and 0.5.
        float swing = float(std::abs(std::fmod(GameTime() * RotateAngleSpeed, 2) - 1)) - 0.5f;
        direction = Quaternion::Euler(0, swing * _maxAngle, 0) * direction;
    }
    _beeDirection = Lerp(_beeDirection, direction, Clamp01(SmoothRotation * FrameTime()));
    object->SetPosition(object->Position() + _beeDirection * StepLength());
    object->SetRotation(Quaternion::Look(_beeDirection));
    KeepApart();
}

class SwarmEnemyMoveAction : public EnemyTask<SwarmEnemy> {
    void OnStart() override { LookForTarget(); }
    TaskStatus OnTick() override {
        if (!target) LookForTarget();
        return target ? TaskStatus::Running : TaskStatus::Failure;
    }
    void LookForTarget() {
        target = enemy->FindClosestPlayer();
        if (!target) return;
        enemy->SetTarget(target.Get());
        enemy->StartMove();
    }

    Ref<SceneObject> target;
};

DESCRIBE(SwarmEnemyMoveAction, TreeTask)
