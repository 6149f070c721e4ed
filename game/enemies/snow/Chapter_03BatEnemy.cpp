#include "game/enemies/snow/Chapter_03BatEnemy.h"

#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/combat/Arena.h"
#include "game/combat/SpawnedEnemies.h"
#include "game/combat/Walls.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(DiagonalBat, DiagonalFlyer, FoldDistance)
DESCRIBE(Chapter_03LittleBatEnemy, DiagonalBat)
MASTER_CALLS(Chapter_03LittleBatEnemy, SyncLittleBatEnemySpawn, SyncLittleBatSound)
DESCRIBE(Chapter_03BatEnemy, DiagonalBat, LittleObject, OffsetX)
MASTER_CALLS(Chapter_03BatEnemy, SyncBatSound)

void DiagonalBat::Move() {
    DiagonalFlyer::Move();
    animator->SetBool("Fold", WallAhead(*object, FoldDistance).has_value());
}

void Chapter_03LittleBatEnemy::SetDirection(int diagonal) {
    if (!_spawned) DiagonalBat::SetDirection(diagonal);
}

void Chapter_03LittleBatEnemy::OnBounce() {
    if (!_spawned) Share("SyncLittleBatSound");
}

void Chapter_03LittleBatEnemy::SyncLittleBatSound() {
    Sound::PlayOn("Bat_Bounce", object);
}

void Chapter_03LittleBatEnemy::SyncLittleBatEnemySpawn() {
    SetSpawned();
    JoinFight(*this);
}

void Chapter_03BatEnemy::SyncBatSound() {
    Sound::PlayOn("Bat_Bounce", object);
}

// Creates the little ones before leaving the roster, because the stage ends when that is empty.
void Chapter_03BatEnemy::DoOnDeath() {
    if (SpawnsOnDeath()) {
        Sound::PlayOn("Bat_Divide", object);
        if (IsOwner()) SpawnLittleEnemies();
    }
    DiagonalBat::DoOnDeath();
}

void Chapter_03BatEnemy::SpawnLittleEnemies() {
    for (float side : {1.0f, -1.0f}) {
        Vector3 position = object->Position() + object->Right() * (side * OffsetX);
        Quaternion rotation = Quaternion::Look(object->Forward() * side);
        auto* little = static_cast<Chapter_03LittleBatEnemy*>(
            CreateEnemy(LittleObject, Arena(0.5f).Clamp(position), rotation));
        if (!little) return;
        little->SetSpawned();
        JoinFight(*little, "SyncLittleBatEnemySpawn");
    }
}
