#include "game/enemies/jungle/Bomberman.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/Shooting.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(Bomberman, GlidingEnemy, BulletSpawnPosition, BodyToRotate, RotateBodyXAxisAngle,
         RotateBodyXAxisSpeed, BulletPrefab, PlayLoadSound)
MASTER_CALLS(Bomberman, SyncRotateBody)

void Bomberman::OnFrame() {
    GlidingEnemy::OnFrame();
    if (!IsAlive() || IsHeld()) return;
    LeanTowards(*BodyToRotate, _rotateBody ? RotateBodyXAxisAngle : 0,
                RotateBodyXAxisSpeed * FrameTime());
}

void Bomberman::Attack() {
    StopAttack();
    StartRoutine(FireLater());
}

Routine Bomberman::FireLater() {
    animator->SetBool("Fire", true);
    co_await ActiveSeconds(0.4f);
    animator->SetBool("Fire", false);
    Values shot{_destinationPosition, 45.0f, false};
    Share("SyncEnemyBullet", shot);
}

void Bomberman::PlayLoadSound() {
    Sound::PlayOn("Boomer_Load", object);
}

void Bomberman::AttackMultiplayer(Vector3 destination, float angle, bool) {
    Lob(*this, BulletPrefab, BulletSpawnPosition->Position(), destination, angle,
        {.sound = "Boomer_shoot", .threat = "Boomer_Parabol", .impact = destination});
}
