#include "game/economy/pickups/BonusCoins.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/combat/OwningPlayer.h"
#include "game/services/ParticleManager.h"
#include "game/stage/GameControl.h"

DESCRIBE(BonusCoins, Component, RotationSpeed, AmmountOfGoldToGive)

void BonusCoins::OnFrame() {
    object->SetRotation(Quaternion::Euler(0, RotationSpeed, 0) * object->Rotation());
}

void BonusCoins::OnTriggerEnter(Collider* other) {
    if (!IsHero(*other) || !GameControl::Instance) return;
    Sound::Play("CollectOneCoin");
    ParticleManager::ShowAt("CoinTaken", object->Position(), 1);
    GameControl::Instance->CoinsCollected += AmmountOfGoldToGive;
    object->Destroy();
}
