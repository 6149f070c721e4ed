#include "game/enemies/desert/TornadoEnemy.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/Shooting.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(TornadoEnemy, MatrixMovingEnemies, SpawnPosition, TornadoPrefab, MummyBody,
         RotateMummyBodyXAxisAngle, RotateMummyBodyXAxisSpeed, TurnOver, AttackAnimation)
MASTER_CALLS(TornadoEnemy, SyncRotateBody)

void TornadoEnemy::OnFrame() {
    MatrixMovingEnemies::OnFrame();
    if (!IsAlive() || IsHeld()) return;
    LeanTowards(*MummyBody, animator->GetBool(MoveParameter) ? RotateMummyBodyXAxisAngle : 0,
                RotateMummyBodyXAxisSpeed * FrameTime());
}

void TornadoEnemy::TurnOver() {
    Sound::PlayOn("Tornado_Creation_Tornado", object);
}

void TornadoEnemy::AttackAnimation() {
    if (!IsOwner()) return;
    AttackFinished = true;
    Share("SyncEnemyBullet",
          {SpawnPosition->Position(), SpawnPosition->Rotation().EulerAngles().y, false});
}

void TornadoEnemy::AttackMultiplayer(Vector3 position, float angle, bool) {
    Shoot(*this, TornadoPrefab, position, Quaternion::Euler(0, angle, 0), {.threat = "Sandy"});
}
