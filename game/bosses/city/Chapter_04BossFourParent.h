// Twin Wings: two planes that live and die together. This invisible parent holds their shared
// health and makes their decisions. They fly along the edges and shoot into the arena, attack
// separately, or spin with a beam between them.
#pragma once

#include <array>

#include "game/Enumerations.h"
#include "game/combat/MatrixMovingEnemies.h"

class Chapter_04BossFourParent : public NonMatrixMovingEnemies {
public:
    Ch_04BossFourAttackTypes AttackType = Ch_04BossFourAttackTypes::CornerAttack;
    bool AttackFinished = false;

    void StartAttack() override;
    void StopAttack() override;
    void Attack() override;
    void DoOnDeath() override;

protected:
    void OnFirstFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    std::array<class Chapter_04BossFourPlane*, 2> Planes() const;
    Routine MovePlanesOnCorners();
    Routine SlideAlongEdges(Vector3 far, Vector3 near, std::string pose);
    Routine SpawnCornerBullets();
    Routine MovePlanesSeparately();
    Routine MovePlanesInCircle();
    void Spin(Vector3 target);

    Ref<class Chapter_04BossFourPlaneOne> _planeOneSc;
    Ref<class Chapter_04BossFourPlaneTwo> _planeTwoSc;
    float RotationSpeed = 300;  // degrees a second
    float TimeToLight = 0.7f;   // seconds of warning lights before a shot or the beam

    float PlaneMoveSpeedToCorners = 8, PlaneMoveSpeedAtCorners = 2.5f;
    float _timeToSpawnCornerBulletsMin = 0.4f, _timeToSpawnCornerBulletsMax = 0.7f;  // seconds
    // Seconds between the first plane's shot and the second's.
    float _delayForSecondCornerbulletMin = 0.1f, _delayForSecondCornerbulletMax = 0.3f;

    int WallHitNum = 3;  // wall hits by the slim plane before this attack ends

    float PlaneMoveSpeedToStartPos = 7;
    float _timeToFollow = 9;  // seconds: enough to cross the arena and sweep its far end
    float _planesParentSpeedForRotate = 36, _planesParentSpeedForMove = 2.1f;

    Ref<Chapter_04BossFourPlane> farPlane, nearPlane;  // at the far and the near edge
    Vector3 _planeOneStartPos, _planeTwoStartPos;
    Vector3 circleCenter;
    RoutineHandle flight, shooting;
};
