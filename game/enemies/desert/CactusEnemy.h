// Terra: draws a line along the ground to the wall, then makes the ground crack open along it and
// fires a thorn.
#pragma once

#include "engine/SceneObject.h"
#include "engine/Template.h"
#include "game/combat/MatrixMovingEnemies.h"

class CrackControl;
class DangerSign;
class Projectile;

class CactusEnemy : public MatrixMovingEnemies {
public:
    Ref<SceneObject> SpawnPositionForLine;  // faces along the line
    Ref<DangerSign> Line;
    Ref<SceneObject> BulletSpawnPosition;
    Template<Projectile> CactusBullet;
    Template<CrackControl> _CrackPrefab;
    float LineZSpeedUp = 0.4f;       // units per frame
    float TimeForLineToStay = 0.6f;  // once it has reached the wall, in seconds
    bool EndOfLine = false;          // the line's time is up
    bool AttackFinish = false;       // the ground has cracked

    void SetTarget(SceneObject* target) { _target = target; }
    void Conjure();
    void StartDrawingLine();
    void StopDrawingLine();
    void AttackAnimation();  // called by the animation

    void DoOnDeath() override;

    void SyncTerraStopDrawLine();
    void SyncCactusDrawLine(bool isDrawing);
    void SyncTerraSoundMove(bool isMoving) { ShowMoving(isMoving); }

protected:
    void OnFrame() override;
    const char* MoveCall() const override { return "SyncTerraSoundMove"; }

private:
    float DistanceToWall() const;
    void DrawLine();

    Ref<SceneObject> _target;
    bool _isDrawing = false;
    float _lineZ = 0;  // current length of the line
    float timeToStay = 0;
};
