#include "game/enemies/core/LightingSpawners.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/PlayerBehavior.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/StrikingEnemy.h"
#include "game/services/ParticleManager.h"
#include "game/stage/StagePause.h"

DESCRIBE(LightingSpawners, Projectile, TimeToSpawnNext, Indicator, rockAttack, BurstSound)

void LightingSpawners::OnFirstFrame() {
    Col = object->Get<Collider>();
    DangerSign::Show(*Indicator, TimeToSpawnNext + timer);
}

void LightingSpawners::OnFrame() {
    if (IsStagePaused()) return;
    TimeToSpawnNext -= FrameTime();
    if (TimeToSpawnNext > 0) return;
    bool isFirstTime = !std::exchange(_reachDestination, true);
    if (isFirstTime && _lightingEnemySC) _lightingEnemySC->InstantiateNextLightSpawner();
    timer -= FrameTime();
    if (timer <= 1.5f) rockAttack->Prepare();
    if (timer <= 0) Burst();
}

void LightingSpawners::Burst() {
    if (std::exchange(_isBombActive, true)) return;
    Indicator->SetActive(false);
    if (_lightingEnemySC) ++_lightingEnemySC->CounterOfBombsDestroyed;
    rockAttack->Attack();
    ParticleManager::ShowAt("RockEmergeAttack", object->Position());
    Sound::Play(BurstSound);
    Col->SetEnabled(true);
}

void LightingSpawners::DestroyCollider() {
    Col->SetEnabled(false);
}

static void Hit(Collider& other, int damage) {
    if (PlayerBehavior* player = OwningPlayer(other))
        player->OnTakeDamage(std::make_shared<RangedDamage>(damage, nullptr), nullptr, false);
}

void LightingSpawners::OnTriggerEnter(Collider* other) {
    if (_isBombActive) Hit(*other, Damage);
}
