#include "engine/Random.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "engine/trees/BehaviourTree.h"
#include "game/combat/Crosshair.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyHealthUI.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Player.h"
#include "game/economy/pickups/CoinMergeControlNew.h"
#include "game/economy/pickups/CoinSpawnPlace.h"
#include "game/economy/pickups/Heart.h"
#include "game/multiplayer/BotPartner.h"
#include "game/services/InGameEvents.h"
#include "game/skills/SkillControl.h"
#include "game/stage/GameControl.h"
#include "game/stage/PrefabManager.h"
#include "game/stage/TutorialRun.h"

void EnemyBehavior::Die() {
    if (!std::exchange(_doOnDeathExecutedFlag, true)) DoOnDeath();
}

void EnemyBehavior::DoOnDeath() {
    InGameEvents::EnemyDied(this);
    StopAttack();
    Sound::Play("EnemyDies");
    if (Stats()->DeathEffect)
        Create(Stats()->DeathEffect, object->Position() + EnemyParameters::EffectHeight,
               object->Rotation());
    Player* hero = Player::Instance.Get();
    if (hero) hero->ClossestEnemy = nullptr;
    if (GameControl::Instance) GameControl::Instance->RemoveFromDictionary(object);
    DropHeal();
    if (Stats()->AmountOfXPToGive >= 1) DropCoins();
    if (hero && hero->SkillControl) hero->SkillControl->ActivateEnemyDeathSkills(*this);
    SendToOthers("DoOnDeathRemote");
    if (EnemyDeathFlash::Instance) EnemyDeathFlash::Instance->Flash();
    if (HasDeathAnimation)
        PlayDeathAnimation();
    else
        object->Destroy();
}

void EnemyBehavior::DoOnDeathRemote() {
    Stats()->CurrentHP = 0;
    Die();
}

void EnemyBehavior::PlayDeathAnimation() {
    if (BehaviourTree) BehaviourTree->SetEnabled(false);
    for (auto& collider : _colliders)
        if (collider) collider->SetEnabled(false);
    if (_crosshair) _crosshair->object->Destroy();
    IsDead = true;
    StopMove();
    Stats()->MovementSpeed = 0;
    Stats()->AttackSpeed = 0;
    if (animator) animator->SetTrigger("Death");
    if (animator && DeathTypes > 0)
        animator->SetInteger("DeathType", Chance().Range(1, DeathTypes + 1));
    if (!DeathSound.empty()) Sound::Play(DeathSound);
}

void EnemyBehavior::DieAnimation() {
    object->Destroy();
}

void EnemyBehavior::DropCoins() {
    if (!PrefabManager::Instance || !PrefabManager::Instance->CoinSpawnPlace) return;
    CoinSpawnPlace* place = Create(PrefabManager::Instance->CoinSpawnPlace, object->Position());
    if (!place) return;
    place->_layer = object->layer;
    CoinMergeControlNew* merge = CoinMergeControlNew::Instance.Get();
    if (!merge) return;
    merge->CoinSpawnPlacesGo.push_back(place->object);
    if (!GameControl::Instance->EnemyDictionary.IsEmpty())
        merge->CheckDistanceBetweenCoinSpawnPlaces();
}

void EnemyBehavior::CalculateHealDropChance() {
    _healDropChance = Chance().Range(0.0f, 1000.0f) / 1000;
    if (_healDropChance >= float(Stats()->HeartDropChance) / 100) return;
    WillDropHeal = true;
    TurnOnHealingSign();
}

void EnemyBehavior::SyncHealDropChance(bool willDrop) {
    if (!willDrop) return;
    WillDropHeal = true;
    _healDropChance = 0;
}

void EnemyBehavior::DropHeal() {
    if (WillDropHeal) _healDropChance = -1;
    if (_healDropChance < float(Stats()->HeartDropChance) / 100)
        for (int i = 0; i < 3; ++i) DropHearts();
}

void EnemyBehavior::DropHearts() {
    if (Scenes::IsLoading() || !PrefabManager::Instance) return;
    auto drop = [this](SceneObject* target) {
        float x = Chance().Range(-1.0f, 1.0f), z = Chance().Range(-1.0f, 1.0f);
        SceneObject* heart =
            PrefabManager::Instance->InstantiateHeartPrefab(object->Position() + Vector3{x, 0, z});
        if (heart && target) heart->Get<Heart>()->target = target;
    };
    drop(nullptr);
    if (TutorialRun* tutorial = TutorialRun::Present.Get(); tutorial && tutorial->Partner)
        drop(tutorial->Partner->object);
    if (BotPartner::Instance) drop(BotPartner::Instance->object);
}
