#include "game/enemies/desert/TornadoEnemy.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/combat/Projectile.h"
#include "game/enemies/core/Steering.h"
#include "game/enemies/core/WarnBot.h"
#include "game/services/PrefabManager.h"

DESCRIBE(TornadoEnemy, MatrixMovingEnemies, SpawnPosition, TornadoPrefab, MummyBody,
         RotateMummyBodyXAxisAngle, RotateMummyBodyXAxisSpeed, TurnOver, AttackAnimation,
         SyncRotateBody)

void TornadoEnemy::OnFrame() {
    MatrixMovingEnemies::OnFrame();
    if (!IsAlive() || IsHeld()) return;
    LeanTowards(*MummyBody, animator->GetBool(MoveParameter) ? RotateMummyBodyXAxisAngle : 0,
                RotateMummyBodyXAxisSpeed * FrameTime());
}

void TornadoEnemy::Attack() {
    animator->SetBool("Fire", true);
}

void TornadoEnemy::TurnOver() {
    Sound::PlayOn("Tornado_Creation_Tornado", object);
}

void TornadoEnemy::AttackAnimation() {
    if (!IsOwner()) return;
    StopAttack();
    AttackFinished = true;
    animator->SetBool("Fire", false);
    Share("SyncEnemyBullet",
          {SpawnPosition->Position(), SpawnPosition->Rotation().EulerAngles().y, false});
}

void TornadoEnemy::AttackMultiplayer(Vector3 place, float angle, bool) {
    Projectile* tornado = PrefabManager::InstantiateProjectile(
        TornadoPrefab, place, Quaternion::Euler(0, angle, 0), this);
    if (tornado) WarnBot(*tornado->object, "Sandy");
}
