#include "game/multiplayer/bot/PlayerCoopFake.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/Agent.h"
#include "game/combat/HealthUI.h"
#include "game/combat/MatrixMovingEnemies.h"
#include "game/combat/Sight.h"
#include "game/combat/Walls.h"
#include "game/level/traps/FireTotemSC.h"
#include "game/level/traps/Spikes.h"
#include "game/stage/GameControl.h"
#include "game/stage/LevelToMatrix.h"
#include "game/stage/PrefabManager.h"

DESCRIBE(OlderPartner, Component)
DESCRIBE(PlayerCoopFake, BotPartner, DetectBulletTime, DetectEnemyTime, RadiusOfBulletDetect,
         RadiusOfEnemyDetect, MoveMinMaxTime, AttackMinMaxTime)

using State = FakeCoopPlayerState;

static float PickDuration(Vector2 seconds) {
    return Chance().Range(seconds.x, seconds.y);
}

void PlayerCoopFake::OnCreate() {
    if (!Instance) Instance = this;
    BotPartner::OnCreate();
}

void PlayerCoopFake::OnStageStart() {
    BotPartner::OnStageStart();
    StopAndEnter(State::Idle);
}

void PlayerCoopFake::OnPauseChanged(bool isPaused) {
    _waitTime = Chance().Range(0.3f, 0.5f);
    Agent->isHeld = true;
    if (isPaused) AnimationControler->SetBool("Run", false);
}

void PlayerCoopFake::OnDowned() {
    StopAndEnter(State::Idle);
    AnimationControler->SetBool("DeathBool", true);
}
void PlayerCoopFake::OnRevived() {
    AnimationControler->SetBool("DeathBool", false);
    if (!HasEnemies()) BeginMoving();  // resumes its walk
}

void OlderPartner::OnCreate() {
    HealthUI::SetBotUsername();
    PrefabManager::Instance->InstantiateCoopFake();
}

// ---- What it does ----

void PlayerCoopFake::Act() {
    _currentDetectBulletTime -= FrameTime();
    _currentDetectEnemyTime -= FrameTime();
    if (HasEnemies() && !_enemyLayerTrigger) {
        _enemyLayerTrigger = _currentDetectBulletTime <= 0 && StepOutOfShot();
        if (!_enemyLayerTrigger && _currentDetectEnemyTime <= 0) StepAwayFromEnemy();
    }
    if (_currentState == State::Move) return Walk();
    if (!HasEnemies()) return;
    if (_currentState == State::Idle) {
        FindClosestEnemy();
        if (ClossestEnemy) StopAndEnter(State::Attack);
    } else {
        Fight();
    }
}

void PlayerCoopFake::Walk() {
    constexpr float near = 0.3f;
    if (IsTrapAhead()) _waitTime = Chance().Range(0.1f, 0.3f);
    bool isWaiting = (_waitTime -= FrameTime()) > 0;
    Agent->isHeld = isWaiting;
    AnimationControler->SetBool("Run", !isWaiting);
    if (isWaiting) {
        LookAtEnemy();
        return Attack();
    }
    bool hasArrived = Distance(object->Position(), DestinationToMove) < near;
    if (!HasEnemies()) {
        if (hasArrived) StopAndEnter(State::Idle);
        return;
    }
    bool isLooking = ClossestEnemyVisibility == EnemyVisibility::Unvisible;
    if (isLooking) FindClosestEnemy();
    bool hasFound = isLooking && ClossestEnemyVisibility == EnemyVisibility::Visible;
    if ((_moveRandomTime -= FrameTime()) <= 0 || hasArrived || hasFound)
        StopAndEnter(State::Attack);
}

void PlayerCoopFake::Fight() {
    if (!ClossestEnemy) FindClosestEnemy();
    if (!ClossestEnemy) return StopAndEnter(State::Idle);
    if (ClossestEnemyVisibility == EnemyVisibility::Unvisible && MoveToLineOfSight(*ClossestEnemy))
        return;
    LookAtEnemy();
    Attack();
    if (!ClossestEnemy || (_attackRandomTime -= FrameTime()) > 0) return;
    _attackRandomTime = PickDuration(AttackMinMaxTime);
    StepTo(CalculateDestination(2, 3, object->Position(), Condition::Nearest,
                                ClossestEnemy->Position(), {0, 1, 2, 3}));
}

void PlayerCoopFake::StopAndEnter(State state) {
    _currentState = state;
    _enemyLayerTrigger = false;
    Agent->isStopped = true;
    AnimationControler->SetBool("Run", false);
    ChargeSpecialAttack = false;
    if (state == State::Attack) FindClosestEnemy();
}

void PlayerCoopFake::BeginMoving() {
    _currentState = State::Move;
    _moveRandomTime = PickDuration(MoveMinMaxTime);
    Agent->isStopped = Agent->isHeld = false;
    Agent->SetDestination(DestinationToMove);
    ChargeSpecialAttack = true;
}

void PlayerCoopFake::Rest() {
    StopAndEnter(State::Idle);
}

// ---- Where it goes ----

bool PlayerCoopFake::StepTo(Vector3 position) {
    constexpr float least = 0.5f;
    if (Distance(position, object->Position().Flat()) < least || !GoTo(position)) return false;
    ClossestEnemyVisibility = EnemyVisibility::NoEnemy;  // doesn't look for enemies meanwhile
    BeginMoving();
    return true;
}

// Looks a random number of tiles ahead in each direction, and returns the centre of the best free
// one.
Vector3 PlayerCoopFake::CalculateDestination(int shortest, int longest, Vector3 from,
                                             Condition condition, Vector3 reference,
                                             Directions directions) const {
    const LevelToMatrix& arena = *LevelToMatrix::Instance;
    Tile start = arena.TileAt(from);
    Vector3 best = object->Position().Flat();
    std::pair least{std::numeric_limits<float>::max(), 0.0f};
    for (int direction : directions) {
        Vector2 step = EnumToMovementDirectionCovertor::GetMovementDirection(direction);
        int tiles = Chance().Range(shortest, longest) + 1;
        for (int i = 1; i <= tiles; ++i) {
            int row = start.row + i * int(step.x), column = start.col + i * int(step.y);
            if (!arena.CheckIfTileAvailable(row, column, OverObstacleMove::No)) continue;
            Vector3 middle = arena.GetMatrixTransformation(row, column);
            float distance = Distance(middle, reference.Flat());
            std::pair cost{0.0f, condition == Condition::Nearest ? distance : -distance};
            if (condition == Condition::EnemyCount)
                cost.first = float(Physics::OverlapSphere(middle, 2.5f, EnemyLayers).size());
            if (cost >= least) continue;
            least = cost;
            best = middle;
        }
    }
    return best;
}

// Index into the lists of directions below. The first list is for danger from ahead on the right.
static size_t QuadrantOf(Vector3 position, Vector3 from) {
    bool isRight = position.x >= from.x, isAhead = position.z >= from.z;
    return isAhead ? (isRight ? 0 : 1) : (isRight ? 2 : 3);
}

bool PlayerCoopFake::StepOutOfShot() {
    static constexpr Directions escapeDirections[] = {
        {5, 6, 0, 2}, {4, 7, 3, 0}, {4, 7, 1, 2}, {5, 6, 3, 1}};
    Vector3 position = object->Position();
    for (Collider* found : Physics::OverlapSphere(position + Vector3::Up(), RadiusOfBulletDetect)) {
        const SceneObject& bullet = *found->object;
        if (bullet.tag != "Bullet" || bullet.layer == object->layer) continue;
        _currentDetectBulletTime = DetectBulletTime;
        Vector3 from = bullet.Position();
        return StepTo(CalculateDestination(2, 3, position, Condition::Farrest, from,
                                           escapeDirections[QuadrantOf(from, position)]));
    }
    return false;
}

bool PlayerCoopFake::StepAwayFromEnemy() {
    static constexpr Directions escapeDirections[] = {
        {0, 2, 5, 6, 3, 1, 7}, {1, 3, 6, 4, 7, 2, 0}, {4, 5, 7, 2, 3, 1, 0}, {0, 2, 5, 4, 6, 1, 2}};
    Vector3 position = object->Position();
    auto near = Physics::OverlapSphere(position + Vector3::Up(), RadiusOfEnemyDetect, EnemyLayers);
    if (near.empty()) return false;
    _currentDetectEnemyTime = DetectEnemyTime;
    const SceneObject& enemy = *near.front()->object;
    bool isBoss = enemy.layer == Parameters::BossLayer;
    return StepTo(CalculateDestination(isBoss ? 4 : 3, isBoss ? 6 : 4, position,
                                       Condition::EnemyCount, enemy.Position(),
                                       escapeDirections[QuadrantOf(enemy.Position(), position)]));
}

// Looks for a spot with a view of the enemy: first nearby, then halfway, then beside the enemy. If
// it can't go there, it goes to the enemy itself.
bool PlayerCoopFake::MoveToLineOfSight(const SceneObject& enemy) {
    Vector3 position = object->Position(), goal = enemy.Position();
    auto find = [&](int longest, Vector3 from) {
        return CalculateDestination(3, longest, from, Condition::Farrest, goal,
                                    {0, 1, 2, 3, 4, 5, 6, 7});
    };
    auto sees = [&](Vector3 from) { return LookForEnemies(from).Sees(enemy); };
    Vector3 there = find(4, position);
    if (!sees(there)) there = find(5, (position + goal) / 2);
    Directions behind{0, 2, 3, 4, 5}, inFront{1, 2, 3, 6, 7};
    if (!sees(there))
        there = CalculateDestination(2, 4, goal, Condition::Nearest, position,
                                     goal.z >= position.z ? behind : inFront);
    if (!StepTo(there) && !StepTo(goal)) return false;
    ClossestEnemyVisibility = EnemyVisibility::Unvisible;
    return true;
}

// Whether raised spikes or a totem's fire are just ahead. A trap that the bot already stands in
// doesn't count.
bool PlayerCoopFake::IsTrapAhead() const {
    constexpr float step = 1.2f;
    Vector3 heading = Agent->velocity.Flat().Normalized();
    if (heading == Vector3{}) return false;
    for (float height : {0.1f, 0.5f})
        for (const RayHit& hit :
             Physics::RaycastAll(object->Position() + Vector3{0, height, 0}, heading, step, ~0u))
            if (hit.collider->object->GetInParents<SpikeMoving>() ||
                hit.collider->object->Get<FireTotemCollisionDetection>())
                return true;
    return false;
}
