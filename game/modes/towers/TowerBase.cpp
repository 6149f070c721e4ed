#include "game/modes/towers/TowerBase.h"

#include "engine/Describe.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Image.h"
#include "engine/sound/Sound.h"
#include "game/combat/DamageControl.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/HealthBarFlashControl.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/services/ParticleManager.h"

DESCRIBE(TowerMain, Component, DestroyerForEnemy)
DESCRIBE(PlayerTowersController, Component, _towerObjects)
DESCRIBE(TowerBaseHPController, Component, _baseHpSliderBar, flash)

// The hero's armour does not protect his base.
class InvasionDamage : public RangedDamage {
public:
    using RangedDamage::RangedDamage;
    void Reduce(float) override {}
};

void TowerMain::OnEnemyEntered(const EnemyBehavior& enemy) {
    if (Player::Instance)
        Player::Instance->Stats()->DamageControl->AddDamage(
            std::make_shared<InvasionDamage>(enemy.Stats()->CurrentDamage, nullptr), nullptr);
    object->Get<Animator>()->SetTrigger("Invaded");
    Sound::Play("Base_Invaded");
    ParticleManager::ShowAt("BallPuff", enemy.object->Position());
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
