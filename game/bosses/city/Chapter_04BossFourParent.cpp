#include "game/bosses/city/Chapter_04BossFourParent.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/trees/BehaviourTree.h"
#include "game/bosses/city/Chapter_04BossFourPlanes.h"
#include "game/combat/Arena.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Steering.h"

DESCRIBE(Chapter_04BossFourParent, NonMatrixMovingEnemies, AttackType, _planeOneSc, _planeTwoSc,
         TimeToLight, PlaneMoveSpeedToCorners, PlaneMoveSpeedAtCorners,
         _timeToSpawnCornerBulletsMin, _timeToSpawnCornerBulletsMax)
DESCRIBE_MORE(Chapter_04BossFourParent, _delayForSecondCornerbulletMin,
              _delayForSecondCornerbulletMax, WallHitNum, PlaneMoveSpeedToStartPos, _timeToFollow,
              _planesParentSpeedForRotate, _planesParentSpeedForMove)

using enum Ch_04BossFourAttackTypes;

void Chapter_04BossFourParent::CheckContent(ContentReport& report) const {
    report.Check(WallHitNum >= 1, "WallHitNum must be at least 1");
    report.Check(_delayForSecondCornerbulletMax < _timeToSpawnCornerBulletsMin,
                 "_delayForSecondCornerbulletMax must be below _timeToSpawnCornerBulletsMin");
}

void Chapter_04BossFourParent::OnFirstFrame() {
    NonMatrixMovingEnemies::OnFirstFrame();
    _planeOneStartPos = _planeOneSc->object->Position();
    _planeTwoStartPos = _planeTwoSc->object->Position();
}

std::array<Chapter_04BossFourPlane*, 2> Chapter_04BossFourParent::Planes() const {
    return {_planeOneSc.Get(), _planeTwoSc.Get()};
}

void Chapter_04BossFourParent::StartAttack() {
    NonMatrixMovingEnemies::StartAttack();
    if (AttackType == CornerAttack) flight = StartRoutine(MovePlanesOnCorners());
    if (AttackType == SeparatelyAttack) flight = StartRoutine(MovePlanesSeparately());
    if (AttackType == CircleAttack) flight = StartRoutine(MovePlanesInCircle());
}

void Chapter_04BossFourParent::StopAttack() {
    NonMatrixMovingEnemies::StopAttack();
    StopRoutine(flight);
    StopRoutine(shooting);
    for (Chapter_04BossFourPlane* plane : Planes()) plane->Rest();
}

void Chapter_04BossFourParent::Attack() {
    if (AttackType == SeparatelyAttack) _planeOneSc->Wander();
}

// The planes leave the loot, so this doesn't call the base class.
void Chapter_04BossFourParent::DoOnDeath() {
    IsDead = true;
    BehaviourTree->SetEnabled(false);
    StopAttack();
    for (Chapter_04BossFourPlane* plane : Planes()) plane->Stats()->CurrentHP = 0;
}

// ---- Along the edges ----

// The planes fly to opposite corners, then along the edges to the next corner and back. The loops
// use | instead of || so that both planes move in every frame.
Routine Chapter_04BossFourParent::MovePlanesOnCorners() {
    Area edges = Arena(0.5f);
    Vector3 farStart{edges.from.x, 0, edges.to.z}, nearStart{edges.to.x, 0, edges.from.z};
    auto distanceToFarStart = [&](const Chapter_04BossFourPlane& plane) {
        return (plane.object->Position() - farStart).Flat().Length();
    };
    farPlane = _planeOneSc.Get();
    nearPlane = _planeTwoSc.Get();
    if (distanceToFarStart(*farPlane) > distanceToFarStart(*nearPlane))
        std::swap(farPlane, nearPlane);

    float speed = PlaneMoveSpeedToCorners;
    while (!farPlane->FlyTo(farStart, -Vector3::Forward(), speed, RotationSpeed) |
           !nearPlane->FlyTo(nearStart, Vector3::Forward(), speed, RotationSpeed))
        co_await ActiveSeconds(FrameTime());
    for (Chapter_04BossFourPlane* plane : Planes()) plane->Arm();
    co_await ActiveSeconds(TimeToLight);
    shooting = StartRoutine(SpawnCornerBullets());
    co_await SlideAlongEdges(edges.to, edges.from, "Left");
    co_await SlideAlongEdges(farStart, nearStart, "Right");
    AttackFinished = true;
}

Routine Chapter_04BossFourParent::SlideAlongEdges(Vector3 far, Vector3 near, std::string pose) {
    for (Chapter_04BossFourPlane* plane : Planes()) plane->Pose(pose);
    while (!farPlane->SlideTo(far, PlaneMoveSpeedAtCorners) |
           !nearPlane->SlideTo(near, PlaneMoveSpeedAtCorners))
        co_await ActiveSeconds(FrameTime());
}

Routine Chapter_04BossFourParent::SpawnCornerBullets() {
    while (true) {
        float pause = Chance().Range(_timeToSpawnCornerBulletsMin, _timeToSpawnCornerBulletsMax);
        float delay =
            Chance().Range(_delayForSecondCornerbulletMin, _delayForSecondCornerbulletMax);
        _planeOneSc->ShootAhead();
        co_await ActiveSeconds(delay);
        _planeTwoSc->ShootAhead();
        co_await ActiveSeconds(pause - delay);
    }
}

// ---- Separately ----

// The slim plane follows a player and dashes, until it has hit enough walls. Meanwhile the plump
// one wanders about.
Routine Chapter_04BossFourParent::MovePlanesSeparately() {
    _planeOneSc->StartWandering();
    for (int wallHits = 0; wallHits < WallHitNum;) {
        co_await _planeTwoSc->Follow();
        co_await _planeTwoSc->Dash();
        if (!_planeTwoSc->HasHitWall()) continue;
        co_await _planeTwoSc->Recover();
        ++wallHits;
    }
    AttackFinished = true;
}

// ---- In a circle ----

// Both return to their starting positions, back to back; then their beam sweeps after a player.
Routine Chapter_04BossFourParent::MovePlanesInCircle() {
    constexpr float degreesPerSecond = 200;
    float speed = PlaneMoveSpeedToStartPos;
    while (!_planeOneSc->FlyTo(_planeOneStartPos, -Vector3::Right(), speed, degreesPerSecond) |
           !_planeTwoSc->FlyTo(_planeTwoStartPos, Vector3::Right(), speed, degreesPerSecond))
        co_await ActiveSeconds(FrameTime());
    for (Chapter_04BossFourPlane* plane : Planes()) plane->Pose("Circle");
    co_await ActiveSeconds(TimeToLight);

    Vector3 home = ((_planeOneStartPos + _planeTwoStartPos) * 0.5f).Flat();
    circleCenter = home;
    for (float timeLeft = _timeToFollow; timeLeft > 0; timeLeft -= FrameTime()) {
        co_await ActiveSeconds(FrameTime());
        SceneObject* player = _planeOneSc->FindClosestPlayer();
        Spin(player ? Arena(3).Clamp(player->Position()) : circleCenter);
    }
    while (circleCenter != home) {
        co_await ActiveSeconds(FrameTime());
        Spin(home);
    }
    AttackFinished = true;
}

void Chapter_04BossFourParent::Spin(Vector3 target) {
    Vector3 next =
        MoveTowards(circleCenter, target.Flat(), _planesParentSpeedForMove * FrameTime());
    Quaternion turn = Quaternion::Euler(0, _planesParentSpeedForRotate * FrameTime(), 0);
    for (Chapter_04BossFourPlane* plane : Planes()) {
        SceneObject& object = *plane->object;
        object.SetPosition(next + turn * (object.Position() - circleCenter));
        object.SetRotation(turn * object.Rotation());
    }
    circleCenter = next;
}
