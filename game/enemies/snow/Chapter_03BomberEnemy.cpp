#include "game/enemies/snow/Chapter_03BomberEnemy.h"

#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/combat/Arena.h"
#include "game/combat/EnemyParameters.h"
#include "game/enemies/core/Shooting.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(Chapter_03BomberEnemy, GlidingEnemy, SpawnPos, Chapter_03BomberParabolBullet, ThrowBomb)
MASTER_CALLS(Chapter_03BomberEnemy, SyncBomberEnemyAttack)

void Chapter_03BomberEnemy::OnFrame() {
    GlidingEnemy::OnFrame();
    if (IsAlive() && IsOwner() && !IsHeld()) KeepApart();
}

void Chapter_03BomberEnemy::SetTarget(SceneObject* target) {
    GlidingEnemy::SetTarget(target);
    _destinationPosition = Arena(1).Clamp(_destinationPosition);
}

void Chapter_03BomberEnemy::ThrowBomb() {
    if (!IsOwner()) return;
    StopAttack();
    if (_target) SetTarget(_target.Get());  // the target may have moved
    Share("SyncBomberEnemyAttack",
          {SpawnPos->Position(), _destinationPosition, Stats()->CurrentDamage});
}

void Chapter_03BomberEnemy::SyncBomberEnemyAttack(Vector3 from, Vector3 to, int damage) {
    constexpr float angle = 65;
    LobbedShot* bomb = Lob(*this, Chapter_03BomberParabolBullet, from, to, angle,
                           {.flash = "MortarShoot",
                            .sound = "Bomber_Shoot",
                            .threat = "Rovir",
                            .target = _target.Get(),
                            .impact = to});
    if (bomb) bomb->SetDamage(damage);
    Sound::PlayOn("Zudir_shoot", object);
}
