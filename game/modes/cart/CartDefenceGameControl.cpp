#include "game/modes/cart/CartDefenceGameControl.h"

#include "engine/Describe.h"
#include "engine/Scenes.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/ScaleManager.h"
#include "game/economy/pickups/CoinMergeControlNew.h"
#include "game/level/CoinFountain.h"
#include "game/modes/cart/Cart.h"
#include "game/modes/cart/WaveControlCartDefence.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/SharedObjects.h"
#include "game/services/InGameEvents.h"
#include "game/skills/NewLevelUpScreenMultiple.h"
#include "game/skills/NewLevelUpScreenRegular.h"

DESCRIBE(SpecificEnemyScaleInfo, void, ID, HitsToKill, HitsToGetKilled)
DESCRIBE(CartDefenceGameControl, GameControl, _cart, usualEnemy, otherEnemies,
         _showMultipleSkillsScreen)

void CartDefenceGameControl::OnFirstFrame() {
    GameControl::OnFirstFrame();
    if (CoinMergeControlNew::Instance) CoinMergeControlNew::Instance->MergeEnabled = false;
    if (IsSignedIn()) GamesparksData::PlayerData.RemainingRevives = 0;
    CreateCart();
    InitializeLevelParameters();
    StartRoutine(CheckForEndStage());
    for (auto* trigger : Scenes::FindAll<class WaveTriggerCartDefence>())
        WaveTriggerCartDefence.push_back(trigger);
    InGameEvents::OnMultipleLevelUpScreenClose.Add(this,
                                                   &CartDefenceGameControl::LevelUpScreenClosed);
    InGameEvents::OnRegularLevelUpScreenClose.Add(this,
                                                  &CartDefenceGameControl::LevelUpScreenClosed);
    hasBegun = !BeginsWithSkill;
}

void CartDefenceGameControl::OnDisable() {
    InGameEvents::OnMultipleLevelUpScreenClose.Remove(this,
                                                      &CartDefenceGameControl::LevelUpScreenClosed);
    InGameEvents::OnRegularLevelUpScreenClose.Remove(this,
                                                     &CartDefenceGameControl::LevelUpScreenClosed);
}

// The cart moves to the start of its rails by itself.
void CartDefenceGameControl::CreateCart() const {
    constexpr Vector3 place{5.5f, 0, -8.5f};
    if (GameSettings::IsSinglePlayer())
        Create(_cart, place);
    else if (PhotonNetworkExtension::IsMasterClient())
        SharedObjects::Create("Cart", place);
}

// Scales enemies to the cart, which has the strength the hero had before choosing his skills, so
// that the skills make a difference.
void CartDefenceGameControl::ScaleEnemy(EnemyParameters& stats) const {
    if (!Cart::Instance) return;
    auto own = std::ranges::find(otherEnemies, stats.ID, &SpecificEnemyScaleInfo::ID);
    const SpecificEnemyScaleInfo& hits = own == otherEnemies.end() ? usualEnemy : *own;
    ScaleManager::ScaleEnemyBasedOnOtherCharacter(
        stats, float(hits.HitsToKill), float(hits.HitsToGetKilled), *Cart::Instance->Stats());
}

Routine CartDefenceGameControl::ShowLevelUpScreen() {
    co_await Seconds(0.1f);
    _showMultipleSkillsScreen ? NewLevelUpScreenMultiple::Open() : NewLevelUpScreenRegular::Open();
}

// In multiplayer, the master client creates the cart, so it may appear late.
void CartDefenceGameControl::OnFrame() {
    GameControl::OnFrame();
    bool starts = hasBegun && Cart::Instance && !std::exchange(_cartStartedMoving, true);
    if (starts) Cart::Instance->StartMove();
}

// ---- The end ----

bool CartDefenceGameControl::IsStageFinished() const {
    Cart* cart = Cart::Instance.Get();
    return cart && cart->ArrivedAtEnd && cart->Stats()->CurrentHP > 0 && EnemyDictionary.IsEmpty();
}

void CartDefenceGameControl::OnStageEnd() {
    GameControl::OnStageEnd();
    Cart::Instance->Stats()->IsInvincible = true;  // shots may still be in the air
    if (WaveControlCartDefence::Instance)
        WaveControlCartDefence::Instance->WaveSpawnEnabled = false;
    Sound::Play("Cart_Whistle");
    if (CoinFountain::Instance)
        CoinFountain::Instance->ActivateEffect(Cart::Instance->object->Position());
    StartRoutine(CelebrateAndWin());
}

// ---- After the partner has left ----

void CartDefenceGameControl::ReinstantiateEnemies() {
    GameControl::ReinstantiateEnemies();
    Cart* cart = Cart::Instance.Get();
    if (!cart) return;
    StartRoutine(WaitForSeconds(cart->object->Position(), cart->object->Rotation(),
                                cart->GetMovementSpeed(), cart->Stats()->CurrentHP,
                                cart->GetCurrentPointIndex()));
}

Routine CartDefenceGameControl::WaitForSeconds(Vector3 position, Quaternion rotation,
                                               float movementSpeed, int currentHP,
                                               int currentPointIndex) {
    co_await Seconds(0.2f);
    ReinstantiateCart(position, rotation, movementSpeed, currentHP, currentPointIndex);
}

void CartDefenceGameControl::ReinstantiateCart(Vector3 position, Quaternion rotation,
                                               float movementSpeed, int currentHP,
                                               int currentPointIndex) {
    if (Cart::Instance) Cart::Instance->object->DestroyNow();
    Cart* cart = Create(_cart, position, rotation);
    if (!cart) return;
    cart->Reinstantiate = true;
    cart->Stats()->CurrentHP = currentHP;
    cart->SetCurrentPointIndex(currentPointIndex);
    cart->SetMovementSpeed(movementSpeed);
    StartRoutine(LetRoll());
    InitializeLevelParameters();
}

Routine CartDefenceGameControl::LetRoll() {
    co_await Seconds(0.2f);
    if (Cart::Instance) Cart::Instance->StartMove();
}
