#include "game/modes/towers/TowerBase.h"

#include "engine/Describe.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Image.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/combat/DamageControl.h"
#include "game/combat/HealthBarFlashControl.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/enemies/core/EnemyBehavior.h"
#include "game/enemies/core/EnemyParameters.h"
#include "game/services/ParticleManager.h"
#include "game/stage/GameControl.h"

DESCRIBE(TowerMain, Component, DestroyerForEnemy)
DESCRIBE(PlayerTowersController, Component, _towerObjects)
DESCRIBE(TowerBaseHPController, Component, _baseHpSliderBar, flash)

void TowerMain::OnTriggerEnter(Collider* other) {
    auto* enemy = GameControl::Instance->EnemyDictionary.Find(other->object);
    if (!enemy || !*enemy || !Player::Instance) return;
    int damage = (*enemy)->Stats()->CurrentDamage;
    Player::Instance->Stats()->DamageControl->AddDamage(
        std::make_shared<RangedDamage>(damage, nullptr), nullptr);
    object->Get<Animator>()->SetTrigger("Invaded");
    Sound::Play("Base_Invaded");
    if (ParticleManager::Instance) ParticleManager::Instance->ActivateCameraShake();
}

void PlayerTowersController::OnCreate() {
    if (!Instance) Instance = this;
}

void TowerBaseHPController::OnFrame() {
    if (!Player::Instance) return;
    const PlayerParameters& stats = *Player::Instance->Stats();
    _baseHpSliderBar->fill = float(stats.CurrentHP) / float(stats.MaxHealth);
    if (stats.CurrentHP < std::exchange(shownHealth, stats.CurrentHP)) flash->Flash();
}
