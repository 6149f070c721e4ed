#include "game/enemies/core/ChasingEnemy.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "game/combat/Arena.h"
#include "game/combat/Steering.h"
#include "game/combat/Walls.h"

DESCRIBE(ChasingEnemy, MatrixMovingEnemies, FasterTime, SlowerTime, TimeIfStuckSomewhere)
DESCRIBE(ChaseTask, TreeTask, DistanceFromTarget, RotationSpeed)

void ChasingEnemy::OnFrame() {
    MatrixMovingEnemies::OnFrame();
    if (IsAlive()) DetectContact();
}

void ChasingEnemy::BeginMoving(SceneObject& target) {
    _target = &target;
    PlanPath();
    if (Vector3 direction = FlatDirection(object->Position(), Destination); direction != Vector3{})
        object->SetRotation(Quaternion::Look(direction));
}

// Plans to walk straight ahead from its position, as far as possible along the row or column that
// leads to the target.
void ChasingEnemy::PlanPath() {
    Vector2 step = CalculateDirectionNormal(*_target, OverObstacleMove::No);
    _destination = CalculateDestination(step, OverObstacleMove::No);
    Vector3 position = object->Position();
    Destination = step.x != 0 ? Vector3{position.x, 0, _destination.z}
                              : Vector3{_destination.x, 0, position.z};
    _timer = SlowerTime;
    if (!std::exchange(_readyToTest, !_readyToTest)) return;
    if (std::exchange(_prevDestination, Destination) == Destination) _timer = FasterTime;
}

void ChasingEnemy::Move() {
    if (!_target) return;
    _timer -= FrameTime();
    if (_timer <= 0 || IsAt(*object, _destination, 0.4f)) PlanPath();
    TurnTowards(*object, FlatDirection(object->Position(), Destination),
                _rotationSpeed * FrameTime());
    KeepApart();
    Vector3 goal = _stuck ? Arena(0.5f).Clamp(_newPos) : Destination;
    if (!WalkTowards(goal)) WalkTowards(TileCenter());  // gets around a corner
    if (!_stuck) return;
    sidestepTime += FrameTime();
    if (IsAt(*object, goal) || sidestepTime >= TimeIfStuckSomewhere) _stuck = false;
}

// Never enters water or blocks, however hard the others push. Returns whether it makes progress.
bool ChasingEnemy::WalkTowards(Vector3 goal) {
    Vector3 position = object->Position(), next = MoveTowards(position, goal, StepLength());
    object->SetPosition(Navigation::Slide(position, next));
    return Distance(object->Position(), next) <= StepLength() / 2;
}

Vector3 ChasingEnemy::TileCenter() const {
    const LevelToMatrix& grid = *LevelToMatrix::Instance;
    Tile own = grid.TileAt(object->Position());
    return grid.GetMatrixTransformation(own.row, own.col);
}

// Two rays at its front detect contact; if that lasts too long, it sidesteps away.
void ChasingEnemy::DetectContact() {
    constexpr float maxContactTime = 0.5f;
    float yaw = object->Rotation().EulerAngles().y, straight = 90 * std::nearbyint(yaw / 90);
    if (std::abs(yaw - straight) < 5) heading = straight;
    auto touches = [this](float side) {
        Vector3 from = object->Position() + object->Right() * side + Vector3{0, 0.035f, 0};
        return Physics::Raycast(from, object->Forward(), 0.7f,
                                Obstacles | LayerMask(Parameters::EnemyLayer));
    };
    bool isRight = touches(0.3f).has_value();
    bool isTouching = isRight || touches(-0.3f);
    _stuckTimer = isTouching ? _stuckTimer + FrameTime() : 0;
    if (_stuckTimer < maxContactTime) return;
    if (!std::exchange(_stuck, true)) sidestepTime = 0;
    _newPos = object->Position() +
              Quaternion::Euler(0, heading, 0) * Vector3{isRight ? -0.5f : 0.5f, 0, 0};
}

void FindTargetTask::OnStart() {
    target = enemy->FindClosestVisiblePlayer();
    enemy->SetTarget(target.Get());
}

void ChaseTask::OnStart() {
    enemy->SetRotationSpeed(RotationSpeed);
    enemy->StartMove();
}

TaskStatus ChaseTask::OnTick() {
    SceneObject* target = enemy->GetClossestPlayer();
    if (!target) return TaskStatus::Failure;
    if (HasCaught(*target)) enemy->StopMove();
    return TaskStatus::Success;
}

bool ChaseTask::HasCaught(const SceneObject& target) const {
    return IsAt(*object, target.Position(), DistanceFromTarget);
}
