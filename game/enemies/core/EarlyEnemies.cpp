#include "game/enemies/core/EarlyEnemies.h"

#include "engine/Random.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/Agent.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/trees/BehaviourTree.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/Player.h"
#include "game/combat/Projectile.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/EnemyTask.h"
#include "game/stage/PrefabManager.h"

DESCRIBE(SelfDriven, NonMatrixMovingEnemies)
DESCRIBE(AirEnemy, SelfDriven, SmoothnessRotationToPlayer, StartHowering, HowerTime, HoverDuration,
         DamageTimer, Marker)
DESCRIBE(AirEnemyHelicopter, SelfDriven, RandomXMin, RandomXMax, RandomYMin, RandomYMax,
         RotateSpeed, TimeForNewPosition, TimeWhenToStartAttacking, AttackDuration,
         BulletSpawnPosition, TankBulletPrefab)
DESCRIBE(Buggy, NonMatrixMovingEnemies, DistanceBeforeAttack)
DESCRIBE(BuggyEnemyOld, SelfDriven, Distance)

static void StandStill(SceneObject& object, Agent* agent) {
    if (object.body) object.body->velocity = {};
    if (!agent) return;
    agent->isStopped = true;
    agent->velocity = {};
}

static bool MustStandStill(const EnemyBehavior& enemy) {
    return enemy.IsDead || enemy.IsHeld();
}

static bool IsHeroTouched(const Collider& other) {
    return other.object->tag == "Player" && Player::Instance &&
           !Player::Instance->CollisionResistance;
}

void SelfDriven::OnFirstFrame() {
    NonMatrixMovingEnemies::OnFirstFrame();
    agent = object->Get<Agent>();
}

void SelfDriven::OnFrame() {
    NonMatrixMovingEnemies::OnFrame();
    if (!IsAlive() || !Player::Instance) return;
    if (MustStandStill(*this)) return StandStill(*object, agent.Get());
    if (!IsOwner()) return;
    Move();
    Attack();
}

void AirEnemy::OnFirstFrame() {
    SelfDriven::OnFirstFrame();
    EnemyParameters& stats = *Stats();
    stats.State = CharacterState::Move;
    _startHoweringReset = StartHowering;
    _resetHowerTime = HowerTime;
    _resetAttackingDuration = HoverDuration;
    _damageTimerReset = DamageTimer;
    _resetSpeed = stats.MovementSpeed;
    int resistance = Player::Instance ? Player::Instance->CollisionDamageResistance : 0;
    _damage = std::max(stats.CollisionDamage - resistance, 1);
}

void AirEnemy::Approach(Vector3 position, Vector3 direction) {
    TurnTowards(*object, direction, SmoothnessRotationToPlayer * FrameTime());
    StepTowards(*object, position, StepLength());
}

void AirEnemy::Move() {
    if (Stats()->State != CharacterState::Move) return;
    if (HoverDuration < _resetAttackingDuration) EndSwoop();  // a freeze has cut it short
    StartHowering -= FrameTime();
    if (StartHowering > 0) return;
    HowerTime -= FrameTime();
    if (HowerTime > 0) {
        Vector3 hero = Player::Instance->object->Position();
        return Approach(hero, FlatDirection(object->Position(), hero));
    }
    Stats()->State = CharacterState::Hover;
    _attack = true;
    HowerTime = _resetHowerTime;
    StartHowering = _startHoweringReset;
}

void AirEnemy::Attack() {
    if (Stats()->State == CharacterState::Hover)
        Swoop();
    else if (Stats()->State == CharacterState::Attack)
        Bite();
}

void AirEnemy::Swoop() {
    HoverDuration -= FrameTime();
    if (std::exchange(_attack, false)) {
        _targetPositionWhenAttacking = Player::Instance->object->Position();
        _targetRotationWhenAttacking =
            FlatDirection(object->Position(), _targetPositionWhenAttacking);
        Stats()->MovementSpeed += Stats()->AttackSpeed;
        marker = DangerSign::Lay(Marker, _targetPositionWhenAttacking, HoverDuration, *object);
    }
    Approach(_targetPositionWhenAttacking, _targetRotationWhenAttacking);
    if (HoverDuration > 0) return;
    Stats()->State = CharacterState::Move;
    EndSwoop();
}

void AirEnemy::EndSwoop() {
    Stats()->MovementSpeed = _resetSpeed;
    HoverDuration = _resetAttackingDuration;
    if (marker) marker->End();
}

void AirEnemy::Bite() {
    DamageTimer -= FrameTime();
    if (DamageTimer > 0) return;
    Player::Instance->OnTakeDamage(std::make_shared<RangedDamage>(_damage, this), this, true);
    Player::Instance->CollisionResistance = true;
    EndSwoop();
    DamageTimer = _damageTimerReset;
}

void AirEnemy::OnTriggerEnter(Collider* other) {
    if (!IsHeroTouched(*other)) return;
    Stats()->State = CharacterState::Attack;
    DamageTimer = 0;
}

void AirEnemy::OnTriggerExit(Collider* other) {
    if (other->object->tag == "Player" && Stats()->State == CharacterState::Attack)
        Stats()->State = CharacterState::Move;
}

void AirEnemyHelicopter::OnFirstFrame() {
    SelfDriven::OnFirstFrame();
    _resetTimeForNewPos = TimeForNewPosition;
    _resetTimeWhenToStartAttacking = TimeWhenToStartAttacking;
    _resetAttackDuration = AttackDuration;
    _timeBetweenEachBulletReset = 1 / std::max(Stats()->AttackSpeed, 0.01f);
    _timeBetweenEachBullet = _timeBetweenEachBulletReset;
}

void AirEnemyHelicopter::Move() {
    if (Stats()->State != CharacterState::Move) return;
    TimeForNewPosition -= FrameTime();
    if (TimeForNewPosition <= 0 && !_canMove) {
        float x = Chance().Range(RandomXMin, RandomXMax),
              z = Chance().Range(RandomYMin, RandomYMax);
        _newPosition = {x, 0, z};
        _newRotatePosition = FlatDirection(object->Position(), _newPosition);
        _canMove = true;
        TimeForNewPosition = _resetTimeForNewPos;
    }
    if (!_canMove) return;
    TurnTowards(*object, _newRotatePosition, RotateSpeed * FrameTime());
    StepTowards(*object, _newPosition, StepLength());
    if (!IsAt(*object, _newPosition)) return;
    Stats()->State = CharacterState::Attack;
    _canMove = false;
}

void AirEnemyHelicopter::Attack() {
    if (Stats()->State != CharacterState::Attack) return;
    Vector3 hero = Player::Instance->object->Position();
    TimeWhenToStartAttacking -= FrameTime();
    if (TimeWhenToStartAttacking <= 0 && !_canRotate) {
        _newRotateTowardsPlayerPosition = FlatDirection(object->Position(), hero);
        _canRotate = true;
        _setTargetDir = false;
        TimeWhenToStartAttacking = _resetTimeWhenToStartAttacking;
    }
    if (!_canRotate) return;
    TurnTowards(*object, _newRotateTowardsPlayerPosition, RotateSpeed * FrameTime());
    if (!Faces(*object, _newRotateTowardsPlayerPosition, 0.7f)) return;
    if (!std::exchange(_setTargetDir, true))
        _targetDirection = FlatDirection(object->Position(), hero);
    constexpr float windUpTime = 0.4f;  // seconds
    float before = std::exchange(_timeBetweenEachBullet, _timeBetweenEachBullet - FrameTime());
    if (before > windUpTime && _timeBetweenEachBullet <= windUpTime) animator->Play("Attack");
    if (_timeBetweenEachBullet <= 0) Shoot();
    AttackDuration -= FrameTime();
    if (AttackDuration > 0) return;
    _canRotate = false;
    Stats()->State = CharacterState::Move;
    AttackDuration = _resetAttackDuration;
    _timeBetweenEachBullet = _timeBetweenEachBulletReset;
}

void AirEnemyHelicopter::Shoot() {
    _timeBetweenEachBullet = _timeBetweenEachBulletReset;
    if (BulletSpawnPosition)
        PrefabManager::InstantiateProjectile(TankBulletPrefab, BulletSpawnPosition->Position(),
                                             Quaternion::Look(_targetDirection), this);
}

Vector3 RightAngleChase::Next(Vector3 from, Vector3 target) {
    constexpr float tolerance = 0.5f;
    if (std::abs(target.x - from.x) <= tolerance)
        isVertical = true;
    else if (std::abs(target.z - from.z) <= tolerance)
        isVertical = false;
    return isVertical ? Vector3{from.x, from.y, target.z} : Vector3{target.x, from.y, from.z};
}

static void Chase(const EnemyBehavior& enemy, Agent* agent, RightAngleChase& chase,
                  Vector3 target) {
    if (!agent) return;
    agent->speed = enemy.Stats()->MovementSpeed;  // less while something slows it down
    agent->isStopped = false;
    agent->SetDestination(chase.Next(enemy.object->Position(), target));
}

static void TurnTo(SceneObject& object, Vector3 target, const EnemyParameters& stats) {
    float turnSpeed = stats.MovementSpeed * float(stats.Knockback) * RadiansToDegrees;
    TurnTowards(object, FlatDirection(object.Position(), target), turnSpeed * FrameTime());
}

void Buggy::OnFirstFrame() {
    NonMatrixMovingEnemies::OnFirstFrame();
    agent = object->Get<Agent>();
    if (BehaviourTree) BehaviourTree->SetVariable("DistanceBeforeAttack", DistanceBeforeAttack);
}

void Buggy::OnFrame() {
    if (MustStandStill(*this)) StandStill(*object, agent.Get());
    NonMatrixMovingEnemies::OnFrame();
}

void Buggy::Move() {
    if (_target) Chase(*this, agent.Get(), chase, _target->Position());
}

void Buggy::Attack() {
    StandStill(*object, agent.Get());
    if (_target) TurnTo(*object, _target->Position(), *Stats());
}

void BuggyEnemyOld::Move() {
    if (Stats()->State != CharacterState::Move) return;
    Vector3 hero = Player::Instance->object->Position();
    Chase(*this, agent.Get(), chase, hero);
    if (::Distance(object->Position(), hero) <= Distance) Stats()->State = CharacterState::Attack;
}

void BuggyEnemyOld::Attack() {
    if (Stats()->State != CharacterState::Attack) return;
    Vector3 hero = Player::Instance->object->Position();
    StandStill(*object, agent.Get());
    TurnTo(*object, hero, *Stats());
    if (::Distance(object->Position(), hero) > Distance) Stats()->State = CharacterState::Move;
}

// Chases the closest player until it is within attack range.
class BuggyMoveAction : public EnemyTask<Buggy> {
public:
    float ChooseTargetTimer = 0.5f;

private:
    void ChooseTarget() {
        _target = enemy->FindClosestVisiblePlayer();
        enemy->SetTarget(_target.Get());
        _target ? enemy->StartMove() : enemy->StopMove();
        timeLeft = ChooseTargetTimer;
    }
    void OnStart() override { ChooseTarget(); }
    TaskStatus OnTick() override {
        timeLeft -= TickInterval();
        if (_target && timeLeft <= 0) ChooseTarget();
        if (!_target) return TaskStatus::Failure;
        float distance = tree->GetVariable("DistanceBeforeAttack");
        if (Distance(object->Position(), _target->Position()) >= distance)
            return TaskStatus::Running;
        enemy->StopMove();
        enemy->StartAttack();
        return TaskStatus::Success;
    }

    Ref<SceneObject> _target;
    float timeLeft = 0;
};

class BuggyAttackAction : public EnemyTask<Buggy> {
    TaskStatus OnTick() override {
        SceneObject* target = enemy->GetClossestPlayer();
        float distance = tree->GetVariable("DistanceBeforeAttack");
        if (target && Distance(object->Position(), target->Position()) <= distance)
            return TaskStatus::Running;
        enemy->StopAttack();
        enemy->StartMove();
        return TaskStatus::Success;
    }
};

DESCRIBE(BuggyMoveAction, TreeTask, ChooseTargetTimer)
DESCRIBE(BuggyAttackAction, TreeTask)
