#include "game/skills/PlayerMine.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/combat/CharacterParameters.h"
#include "game/combat/DamageControl.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/InstantDamage.h"
#include "game/services/ParticleManager.h"
#include "game/stage/Roster.h"
#include "game/stage/StagePause.h"

DESCRIBE(PlayerMine, Component, Lifetime, Damage, Radius)

void PlayerMine::OnFrame() {
    if (IsStagePaused() || (Lifetime -= FrameTime()) > 0) return;
    Sound::Play("Zudir_explosion");
    Explode();
}

void PlayerMine::OnTriggerEnter(Collider* other) {
    if (other->object->tag != "Enemy" || !IsAlive()) return;
    Sound::Play("Enemies_recieveDamage");
    Explode();
}

void PlayerMine::Explode() {
    if (!IsFakePlayer) HurtEnemies();
    ParticleManager::ShowAt("MortarImpact", object->Position() + Vector3{0, 0.1f, 0});
    object->Destroy();
}

void PlayerMine::HurtEnemies() const {
    if (!Roster::Present) return;
    for (auto& [enemyObject, enemy] : Roster::Present->EnemyDictionary) {
        if (!enemyObject || !enemy) continue;
        DamageControl* queue = enemy->CharacterParameters->DamageControl.Get();
        if (!queue || Distance(enemyObject->Position(), object->Position()) > Radius) continue;
        queue->AddDamage(std::make_shared<RangedDamage>(Damage, nullptr), nullptr);
        queue->FlashHealthEffect();
    }
}
