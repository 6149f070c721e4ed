#include "game/enemies/desert/CactusEnemy.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/combat/Arena.h"
#include "game/combat/Walls.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/Shooting.h"
#include "game/enemies/desert/GroundCracks.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(CactusEnemy, MatrixMovingEnemies, SpawnPositionForLine, Line, BulletSpawnPosition,
         CactusBullet, _CrackPrefab, LineZSpeedUp, TimeForLineToStay, AttackAnimation)
MASTER_CALLS(CactusEnemy, SyncCactusDrawLine, SyncTerraSoundMove, SyncTerraStopDrawLine)

void CactusEnemy::OnFrame() {
    MatrixMovingEnemies::OnFrame();
    if (!IsAlive()) return;
    if (_isDrawing && !EndOfLine && !IsDead && !IsHeld()) DrawLine();
}

void CactusEnemy::Conjure() {
    AttackFinish = false;
    animator->SetBool("Start", true);
    Share("SyncTerraStopDrawLine");
    StartDrawingLine();
}

void CactusEnemy::SyncTerraStopDrawLine() {
    EndOfLine = false;
    _lineZ = 0;
    timeToStay = TimeForLineToStay;
    Sound::PlayOn("Quake_Wizard_Conjuring", object);
}

void CactusEnemy::StartDrawingLine() {
    Share("SyncCactusDrawLine", {true});
}

void CactusEnemy::StopDrawingLine() {
    if (_isDrawing) Share("SyncCactusDrawLine", {false});
}

void CactusEnemy::SyncCactusDrawLine(bool isDrawing) {
    _isDrawing = isDrawing;
}

// If there is no wall, the arena's diagonal is the limit.
float CactusEnemy::DistanceToWall() const {
    Area arena = Arena();
    float maxDistance = Distance(arena.from, arena.to);
    // Starts from the middle of the enemy, because the line may begin inside a wall.
    Vector3 start = SpawnPositionForLine->Position(), direction = SpawnPositionForLine->Forward();
    float offset = Distance(start.Flat(), object->Position().Flat());
    auto wall = Physics::Raycast(start - direction * offset, direction, maxDistance, AllWalls);
    return std::max((wall ? wall->distance : maxDistance) - offset, 0.0f);
}

// The line grows again if a push has moved the enemy away from the wall.
void CactusEnemy::DrawLine() {
    float wall = DistanceToWall();
    float timeLeft = (wall - _lineZ) / LineZSpeedUp * FrameTime() + timeToStay;
    if (_lineZ == 0) DangerSign::Show(*Line->object, timeLeft);
    Line->SetTimeLeft(timeLeft);
    _lineZ = std::min(_lineZ + LineZSpeedUp, wall);
    Line->SetStrip(Line->object->LocalScale().x, _lineZ);
    if (_lineZ < wall) return;
    timeToStay -= FrameTime();
    if (timeToStay > 0) return;
    EndOfLine = true;
    Line->End();
    if (IsOwner()) animator->SetBool("Start", false);
}

void CactusEnemy::AttackAnimation() {
    Sound::PlayOn("Quake_Wizard_GroundCracking", object);
    CrackControl::Open(_CrackPrefab, object->Position(), object->Forward(), DistanceToWall());
    Shoot(*this, CactusBullet, {BulletSpawnPosition},
          {.flash = "Shoot",
           .sound = "Quake_Wizard_Rocks_Up",
           .threat = "Terra",
           .target = _target.Get()});
    AttackFinish = true;
}

void CactusEnemy::DoOnDeath() {
    _isDrawing = false;
    Line->End();
    MatrixMovingEnemies::DoOnDeath();
}
