#include "game/enemies/jungle/Bomberman.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/enemies/core/ParabolBullet.h"
#include "game/enemies/core/Steering.h"
#include "game/enemies/core/WarnBot.h"
#include "game/services/PrefabManager.h"

DESCRIBE(Bomberman, GlidingEnemy, BulletSpawnPosition, BodyToRotate, RotateBodyXAxisAngle,
         RotateBodyXAxisSpeed, BulletPrefab, PlayLoadSound, SyncRotateBody)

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
    co_await WhileAble(0.35f);
    animator->SetBool("Fire", false);
    SceneObject* shell = Fire(_destinationPosition);
    Values shot{_destinationPosition, 0.0f, false};
    TellOthers("SyncEnemyBullet", shot);
    if (shell) WarnBot(*shell, "Boomer_Parabol", nullptr, _destinationPosition);
}

void Bomberman::PlayLoadSound() {
    Sound::PlayOn("Boomer_Load", object);
}

SceneObject* Bomberman::Fire(Vector3 destination) {
    Sound::PlayOn("Boomer_shoot", object);
    auto* shell = dynamic_cast<LobbedShot*>(PrefabManager::InstantiateProjectile(
        BulletPrefab, BulletSpawnPosition->Position(), BulletSpawnPosition->Rotation(), this));
    if (!shell) return nullptr;
    shell->SetDestination(destination);
    shell->FiringAngle = 45;
    return shell->object;
}

void Bomberman::AttackMultiplayer(Vector3 destination, float, bool) {
    Fire(destination);
}
