// Terra: draws a line over the ground to the wall, and lets the ground crack along it and a thorn
// fly.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"

class CrackControl;
class DangerSign;
class Projectile;

class CactusEnemy : public MatrixMovingEnemies {
public:
    Ref<SceneObject> SpawnPositionForLine;  // looks along it
    Ref<DangerSign> Line;
    Ref<SceneObject> BulletSpawnPosition;
    Template<Projectile> CactusBullet;
    Template<CrackControl> _CrackPrefab;
    float LineZSpeedUp = 0.4f;       // units a frame
    float TimeForLineToStay = 0.6f;  // at the wall, in seconds
    bool EndOfLine = false;          // its time is over
    bool AttackFinish = false;       // and the ground has cracked

    void SetTarget(SceneObject* target) { _target = target; }
    void Conjure();
    void StartDrawingLine();
    void StopDrawingLine();
    void AttackAnimation();  // the clip's moment of the strike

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
    float _lineZ = 0;  // how long it is
    float timeToStay = 0;
};
