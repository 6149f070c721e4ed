#include "game/GameSettings.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/economy/pickups/CoinHUDAnimation.h"
#include "game/economy/pickups/CoinsPerLevelControl.h"
#include "game/items/DroppedItem.h"
#include "game/items/ItemManager.h"
#include "game/multiplayer/BotPartner.h"
#include "game/services/ScreenControl.h"
#include "game/services/Utility.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/stage/AutoMoveDetect.h"
#include "game/stage/DropController.h"
#include "game/stage/GameControl.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/RunReport.h"
#include "game/stage/SceneControl.h"
#include "game/stage/VictoryScreen.h"
#include "game/stage/sound/EliasController.h"
#include "game/stage/waves/WaveControl.h"

// A hero who dies with the last enemy must be revived first. After a defeat in multiplayer, leaving
// the room removes the hero and all enemies, which must not clear the level.
static bool IsHeroDown() {
    return GameSettings::IsSinglePlayer() && !Player::IsUp();
}

Routine GameControl::CheckForEndStage() {
    while (!IsStageFinished() || IsHeroDown()) {
        // Enemies that were removed without dying must not hold the level.
        bool isAnybodyLeft = std::any_of(EnemyDictionary.begin(), EnemyDictionary.end(),
                                         [](const auto& entry) { return bool(entry.first); });
        if (!isAnybodyLeft && !EnemyDictionary.IsEmpty()) {
            EnemyDictionary.Clear();
            NumberOfEnemies = 0;
        }
        co_await NextFrame();
    }
    if (EliasController::Instance) EliasController::Instance->Play();
    OnStageEnd();
}

// Always true in single player, where CheckForEndStage waits while the hero is down.
static bool AreAllPlayersAlive() {
    if (GameSettings::IsSinglePlayer()) return true;
    return Player::IsUp() && ResourcesManager::Instance && !ResourcesManager::IsPartnerDead();
}

bool GameControl::HasWaves() const {
    return bool(WaveControl::Instance);
}

bool GameControl::AreAllEnemiesBeaten() const {
    if (WaveControl::Instance) return WaveControl::Instance->LevelFinished;
    return EnemyParametersAssignedFlag && EnemyDictionary.IsEmpty() && AreAllPlayersAlive();
}

bool GameControl::IsStageFinished() const {
    return !BossAlive && AreAllEnemiesBeaten();
}

float GameControl::ExperienceDue() const {
    return hasFought && !EndStageFlag && AreAllEnemiesBeaten() ? TotalXPForLevel : 0;
}

void GameControl::AddExperienceDue(float experience) {
    hasFought = true;
    TotalXPForLevel += experience;
}

void GameControl::OnStageEnd() {
    areRewardsDue = true;
    Utility::DelayByFrames([this] { GrantLevelRewards(); }, 1, this);
    if (BotPartner::Instance) BotPartner::Instance->OnStageEnd();
}

void GameControl::GrantLevelRewards() {
    if (!std::exchange(areRewardsDue, false)) return;
    for (auto* carrier : Scenes::FindAll<DropController>()) carrier->Drop();  // from dying enemies
    for (DroppedItem* item : Scenes::FindAll<DroppedItem>()) item->OnPickUp();
    AddXpToPlayer(TotalXPForLevel);
    RestrictedPositions.Clear();
    if (CoinHUDAnimation::Instance && hasFought)
        CoinHUDAnimation::Instance->Shake(CoinsPerLevelControl::GetCoinsForThisLevel());
    EndStageFlag = true;
}

// The victory screen pauses the stage, so the coins must be on their way before it opens.
Routine GameControl::Celebrate(float seconds) {
    isOver = true;
    for (; !EndStageFlag || (seconds > 0 && !isInHurry); co_await NextFrame())
        if (!IsPaused()) seconds -= FrameTime();
}

// Shots may still be in the air. If one felled the hero, a pause would delay the victory but not
// the defeat.
Routine GameControl::CelebrateAndWin() {
    if (Player* hero = Player::Instance.Get()) hero->Stats()->IsInvincible = true;
    co_await Celebrate(2);
    VictoryScreen::Open();
}

int GameControl::CoinsEarned() const {
    CoinHUDAnimation* counter = CoinHUDAnimation::Instance.Get();
    return CoinsCollected + (counter ? counter->CoinsLeft() : 0);
}

// A hero who dies on the way out may still lose. In a last level without enemies, only entering the
// exit wins.
EndScreen* GameControl::PendingResultScreen() const {
    const Player* hero = Player::Instance.Get();
    bool isUp = hero && !hero->PlayerDied;
    bool isBeaten = EndStageFlag || IsStageFinished() || (BossAlive && AreAllEnemiesBeaten());
    bool isWon = isBeaten && (hasFought || (isUp && hero->TriggerAutoMoveCollider));
    return isWon && (isOver || isUp) ? VictoryScreen::Instance.Get() : nullptr;
}

// Stores the result in advance: it counts if the game is closed before the result screen opens.
void GameControl::UpdateInterimResult() {
    if (ScreenControl::DefeatOrVictory || !SceneControl::IsLastLevel()) return;
    const EndScreen* result = PendingResultScreen();
    bool isPaid = EndStageFlag || !hasFought || result != VictoryScreen::Instance.Get();
    int coinsDue = isPaid ? 0 : CoinsPerLevelControl::PeekCoinsForThisLevel();
    int itemCount = int(ItemManager::playthroughPickedUpLoot.size());
    int worth = result ? CoinsEarned() + coinsDue + itemCount : -1;
    if (std::exchange(savedWorth, worth) == worth) return;
    result ? result->SaveInterimResult(coinsDue) : RunReport::SaveInterimResult({});
}

Routine GameControl::LeaveOnceRewarded() {
    while (!EndStageFlag) co_await NextFrame();
    if (SkipToResult() && Player::Instance) Player::Instance->ContinueAutoMove();
}

bool GameControl::SkipToResult() {
    Player* hero = SceneControl::IsLastLevel() ? Player::Instance.Get() : nullptr;
    auto* exit = Scenes::FindFirst<EndAutoMove>();
    bool isWon = hero && !isOver && PendingResultScreen();
    if (isWon && !EndStageFlag && AreAllEnemiesBeaten()) {  // a boss's wreck is still burning
        StartRoutine(LeaveOnceRewarded());
        return true;
    }
    if (isWon && exit && EndStageFlag) {  // the hero walks out by himself
        hero->TriggerAutoMoveCollider = true;
        hero->EndAutoMove = exit->object->Position();
    }
    return isInHurry = isOver || (hero && hero->TriggerAutoMoveCollider);
}

int GameControl::GetXPToLevelUp(int level) const {
    return XpToLevelUp[std::min(size_t(level), XpToLevelUp.size() - 1)];
}

void GameControl::AddXpToPlayer(float xp) {
    if (ExperienceLevelController::Instance)
        ExperienceLevelController::Instance->AddExperience(xp, true);
}
