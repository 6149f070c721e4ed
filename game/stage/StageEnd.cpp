#include "game/combat/Player.h"
#include "game/economy/pickups/CoinHUDAnimation.h"
#include "game/economy/pickups/CoinsPerLevelControl.h"
#include "game/enemies/core/EnemyBehavior.h"
#include "game/equipment/DroppedItem.h"
#include "game/level/WaveControl.h"
#include "game/modes/EnemyInstantiationContoller.h"
#include "game/multiplayer/bot/BotPartner.h"
#include "game/multiplayer/bot/FakeCoopBrain.h"
#include "game/services/EliasController.h"
#include "game/services/ResourcesManager.h"
#include "game/services/Utility.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/stage/GameControl.h"
#include "game/stage/GameSettings.h"
#include "game/stage/SceneControl.h"
#include "game/stage/VictoryScreen.h"

// Whoever falls together with the last enemy gets up first, or has lost.
static bool IsHeroDown() {
    return GameSettings::IsSinglePlayer() && Player::Instance && Player::Instance->PlayerDied;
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

// One who plays alone may be dead: the stage ends all the same.
static bool AreAllPlayersAlive() {
    if (GameSettings::IsSinglePlayer()) return true;
    return Player::Instance && !Player::Instance->PlayerDied && ResourcesManager::Instance &&
           !ResourcesManager::IsPartnerDead();
}

bool GameControl::IsStageFinished() const {
    if (BossAlive) return false;
    if (WaveControl::Instance) return WaveControl::Instance->LevelFinished;
    EnemyInstantiationContoller* lastManStanding = EnemyInstantiationContoller::Instance.Get();
    bool areWavesDone = !lastManStanding || !lastManStanding->IsEnabled() ||
                        lastManStanding->waveIndex > lastManStanding->WaveCount();
    return EnemyParametersAssignedFlag && areWavesDone && EnemyDictionary.IsEmpty() &&
           AreAllPlayersAlive();
}

void GameControl::OnStageEnd() {
    isPaymentDue = true;
    Utility::DelayByFrames([this] { PayLevel(); }, 1, this);
    if (BotPartner::Instance) BotPartner::Instance->OnStageEnd();
}

void GameControl::PayLevel() {
    if (!std::exchange(isPaymentDue, false)) return;
    for (DroppedItem* item : Scenes::FindAll<DroppedItem>()) item->OnPickUp();
    AddXpToPlayer(TotalXPForLevel);
    RestrictedPositions.Clear();
    if (CoinHUDAnimation::Instance && hasFought)
        CoinHUDAnimation::Instance->Shake(CoinsPerLevelControl::GetCoinsForThisLevel());
    EndStageFlag = true;
}

// The victory pauses the stage, and before that its coins must be on their way.
Routine GameControl::Celebrate(float seconds) {
    isOver = true;
    for (; !EndStageFlag || (seconds > 0 && !isInHurry); co_await NextFrame())
        if (!IsPaused()) seconds -= FrameTime();
}

Routine GameControl::CelebrateAndWin() {
    co_await Celebrate(2);
    VictoryScreen::Open();
}

bool GameControl::LeadToResult() {
    bool isWalkingOut = SceneControl::IsLastLevel() && Player::Instance &&
                        Player::Instance->TriggerAutoMoveCollider;
    return isInHurry = isOver || isWalkingOut;
}

int GameControl::GetXPToLevelUp(int level) const {
    return XpToLevelUp[std::min(size_t(level), XpToLevelUp.size() - 1)];
}

void GameControl::AddXpToPlayer(float xp) {
    if (ExperienceLevelController::Instance)
        ExperienceLevelController::Instance->AddExperience(xp, true);
}
