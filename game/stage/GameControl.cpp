#include "game/stage/GameControl.h"

#include "engine/Content.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Joystick.h"
#include "engine/navigation/Agent.h"
#include "engine/rendering/ParticleEffect.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyHealthUI.h"
#include "game/combat/HealthBarFlashControl.h"
#include "game/combat/Parameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/economy/pickups/CoinMergeControlNew.h"
#include "game/economy/pickups/CoinsPerLevelControl.h"
#include "game/multiplayer/BotPartner.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/platform/AnalyticsManager.h"
#include "game/services/InTutorial.h"
#include "game/services/PoolManager.h"
#include "game/stage/BossHealthBar.h"
#include "game/stage/DropController.h"
#include "game/stage/FadePanel.h"
#include "game/stage/FlashTexts.h"
#include "game/stage/LevelToMatrix.h"
#include "game/stage/LootDropController.h"
#include "game/stage/ModificatorManager.h"
#include "game/stage/PrefabManager.h"
#include "game/stage/SceneControl.h"
#include "game/stage/TutorialInfoDescription.h"
#include "game/stage/TutorialRun.h"
#include "game/stage/sound/EliasController.h"
#include "game/stage/sound/OneTimeSound.h"
#include "game/stage/waves/WaveControl.h"

DESCRIBE(GameControl, Component, XpToLevelUp, PlayerStartPosition, InstantiateSpinnerWheel,
         skillPickup, BeginsWithSkill, StartBossEffectsCoroutine)

static bool HasBackendData() {
    return IsSignedIn() && !IsInTutorial();
}

void GameControl::CheckContent(ContentReport& report) const {
    report.Check(!XpToLevelUp.empty(), "XpToLevelUp needs at least one entry");
}

void GameControl::OnCreate() {
    if (Instance) return object->Destroy();
    Present = Instance = this;
    object->KeepAcrossScenes();
    CoinsPerLevelControl::CalculateCoinsForThisSegment();
    if (PrefabManager::Instance && PrefabManager::Instance->CanvasController)
        Create(PrefabManager::Instance->CanvasController);
    if (HasBackendData()) ReadExperienceTable();
    TutorialInfoDescription::BeginRun();
}

void GameControl::ReadExperienceTable() {
    auto table = GamesparksData::CharacterLevelUpParametersGS.find(
        GameSettings::CharacterLevelUpParametersID);
    if (table == GamesparksData::CharacterLevelUpParametersGS.end()) return;
    bool isDoubled = ModificatorManager::HasModificator(Modificators::DoubleLevelUp);
    const std::vector<int>& levels =
        isDoubled ? table->second.DoubleLevelUp : table->second.XpParameters;
    if (!levels.empty()) XpToLevelUp = levels;
}

void GameControl::OnFirstFrame() {
    if (!GameSettings::IsSinglePlayer()) ReadyToLeave = false;
    if (CoinMergeControlNew::Instance) CoinMergeControlNew::Instance->MergeEnabled = true;
    Parameters::PlayerMaxLevel = int(XpToLevelUp.size());
    PrevGameState = GameSettings::GameState;
    Joystick = Scenes::FindFirst<::Joystick>();
    if (OneTimeSound::Instance) OneTimeSound::Instance->CacheCurrentVolume();
    if (BeginsWithSkill && OffersSkills() && !IsInTutorial()) StartRoutine(ShowLevelUpScreen());
    if (GameSettings::CurrentEvent) PayBuyIn();
    if (IsSignedIn()) PrepareEventItem();
    if (Scenes::ActiveName() != "BenchmarkScene") SetFPS();
}

void GameControl::OnApplicationQuit() {
    AnalyticsManager::LogEvent("battle_chapter_fail", "battle_fail_reason", "quit");
    AnalyticsManager::LogEvent("battle_room_fail", "battle_fail_reason", "quit");
}

void GameControl::SetFPS() {
    if (GameSettings::SelectedGraphicsQuality != GraphicsQuality::Custom) {
        bool isSlow = GameSettings::SelectedGraphicsQuality == GraphicsQuality::Medium ||
                      GameSettings::SelectedGraphicsQuality == GraphicsQuality::Low ||
                      GameSettings::SelectedGraphicsQuality == GraphicsQuality::VeryLow;
        GameSettings::Fps = isSlow ? 30 : 60;
    }
    SetFrameRate(GameSettings::Fps);
    LogInfo("FPS SET TO :", FrameRate());
}

void GameControl::OnFrame() {
    if (Player* hero = Player::Instance.Get()) hero->StandUpIfAlive();
    ResumeWhenBothAgree();
    if (StartBattleTimer) BattleTimer += FrameTime();
    bool isOutOfRevives = Player::IsDown() && GamesparksData::PlayerData.RemainingRevives < 1;
    if (isOutOfRevives) PrevGameState = GameSettings::GameState;
    UpdateInterimResult();
}

void GameControl::InitializeLevelParameters() {
    if (HealthBarFlashControl::Instance) HealthBarFlashControl::Instance->ClearDictionaries();
    if (BossHealthBar::Instance) BossHealthBar::Instance->ResetValues();
    nextLevel = Scenes::Find("NextLevel");
    RegisterEnemies();
    if (LevelToMatrix::Instance) LevelToMatrix::Instance->InitializeMatrix();
    EnemyParametersAssignedFlag = true;
    if (!EnemyDictionary.IsEmpty()) {
        hasFought = true;
        if (!SceneControl::IsLastLevel())  // a skill gained at its end would never be used
            TotalXPForLevel += float(IsSignedIn() ? GamesparksData::ExperiencePerLevel : 100);
        HandOutLoot();
        if (TutorialRun::Present) TutorialRun::Present->AssignHearts();
    }
    // Only at the first set-up of a level: later ones must not move the hero in the middle of a
    // fight.
    bool isFirst = !std::exchange(FireworksInstantiated, true);
    if (isFirst && GameSettings::IsSinglePlayer() && !HasWaves()) SetPlayerPosition();
    if (isFirst && PoolManager::Instance) PoolManager::Instance->SpawnFromPool("Fireworks", {});
    if (EliasController::Instance) EliasController::Instance->Play();
    if (BotPartner::Instance) BotPartner::Instance->OnLevelParametersInitialize();
    if (BossHealthBar::Instance && BossHealthBar::Instance->BossStage)
        BossHealthBar::Instance->InitializeBossList();
}

// Registered enemies that still exist stay registered, even while inactive before their wave. Those
// that are already playing their death don't come back.
void GameControl::RegisterEnemies() {
    for (EnemyHealthUI* bar : Scenes::FindAll<EnemyHealthUI>())
        if (bar->object->tag == "Enemy") bar->object->Destroy();
    EnemyDictionary.RemoveGone();
    for (SceneObject* found : Scenes::FindAllByTag("Enemy"))
        if (EnemyBehavior* enemy = found->Get<EnemyBehavior>(); enemy && !enemy->IsDead)
            EnemyDictionary[found] = enemy;
    for (auto& [enemyObject, enemy] : EnemyDictionary) {
        if (enemyObject->layer != Parameters::BossLayer) {
            enemy->InstantiateHealthBar();
            continue;
        }
        if (BossHealthBar::Instance) BossHealthBar::Instance->BossStage = true;
        if (!enemy->HasStarted()) BossAlive = true;  // later the boss itself decides
    }
    NumberOfEnemies = int(EnemyDictionary.Size());
}

void GameControl::HandOutLoot() {
    std::vector<LootItemData>& loot = LootDropController::LootToDrop;
    std::vector<Ref<EnemyBehavior>> enemies;
    for (auto& [enemyObject, enemy] : EnemyDictionary) enemies.push_back(enemy);
    std::erase_if(loot, [&](const LootItemData& entry) {
        if (entry.stageToDrop > SceneControl::CurrentScene - 1) return false;
        SceneObject* carrier = Chance().Pick(enemies)->object;
        DropController* drops = carrier->Get<DropController>();
        if (!drops) drops = carrier->Add<DropController>();
        drops->itemsToDrop.push_back(entry.itemToDrop);
        return true;
    });
}

void GameControl::RemoveFromDictionary(SceneObject* obj) {
    if (EnemyDictionary.Remove(obj)) --NumberOfEnemies;
    if (NumberOfEnemies < 1 && nextLevel) nextLevel->SetActive(true);
}

std::vector<EnemyBehavior*> GameControl::UniqueEnemies() const {
    std::vector<EnemyBehavior*> wholes;
    for (auto& [enemyObject, enemy] : EnemyDictionary) {
        EnemyBehavior* whole = enemyObject ? enemy.Get() : nullptr;
        for (SceneObject* at = enemyObject.Get(); at; at = at->Parent())
            if (EnemyBehavior* above = at->Get<EnemyBehavior>()) whole = above;
        if (whole && std::ranges::find(wholes, whole) == wholes.end()) wholes.push_back(whole);
    }
    return wholes;
}

void GameControl::KillAllEnemies() {
    for (EnemyBehavior* enemy : UniqueEnemies()) enemy->object->Destroy();
    EnemyDictionary.Clear();
    NumberOfEnemies = 0;
    BossAlive = false;
}

bool GameControl::CheckAllEnemiesHP() const {
    return std::all_of(EnemyDictionary.begin(), EnemyDictionary.end(), [](const auto& entry) {
        return !entry.second || entry.second->CharacterParameters->CurrentHP > 0;
    });
}

// A jump, not a walk: the hero forgets where he was going, and his health bar follows at once.
void GameControl::Place(Player& hero, Vector3 place) {
    if (hero.NavMesh) hero.NavMesh->Warp(place);
    hero.CharacterParameters->SpedUpLerpForHealthBar = true;
}

void GameControl::SetPlayerPosition() {
    if (Player::Instance)
        Place(*Player::Instance, BotPartner::Instance ? Vector3{4.5f, 0, -5} : PlayerStartPosition);
}

// The first player in the network room stands on the left.
void GameControl::SetMultiplayerPlayerPosition() {
    Player* hero = Player::Instance.Get();
    int index = std::max(PhotonNetworkExtension::LocalPlayerIndex(), 0);
    if (!hero || index > 1) return;
    Place(*hero, {index == 0 ? 4.5f : 6.5f, 0, -5});
    PhotonNetworkExtension::RPC("SetPlayerPosition", RpcTarget::Others, {hero->object->Position()},
                                hero->photonView);
}

void GameControl::PlayerFindClosestTarget() {
    if (Player::Instance) Player::Instance->FindClosestEnemy();
}

void GameControl::ResetSceneSpecificVariables() {
    GrantLevelRewards();  // the previous level may have been cleared just before this load
    hasFought = false;
    EnemyParametersAssignedFlag = false;
    EndStageFlag = false;
    BossAlive = false;  // the partner may have moved on before the boss's end was seen here
    TotalXPForLevel = 0;
}

// Leaves out the fade panel and the big words, which are in front of the pause screen.
void GameControl::PauseAllAnimators() {
    ResumeAllAnimators();
    for (Animator* animator : Scenes::FindAll<Animator>()) {
        if (animator->object->Get<FadePanel>() || animator->object->Get<FlashTextControl>())
            continue;
        pausedAnimators.emplace_back(animator, std::exchange(animator->speed, 0));
    }
}

void GameControl::ResumeAllAnimators() {
    for (auto& [animator, speed] : std::exchange(pausedAnimators, {}))
        if (animator) animator->speed = speed;
}

void GameControl::PauseAllParticleEffects() {
    ResumeAllParticleEffects();
    for (ParticleEffect* effect : Scenes::FindAll<ParticleEffect>())
        pausedEffects.emplace_back(effect, std::exchange(effect->speed, 0));
}

void GameControl::ResumeAllParticleEffects() {
    for (auto& [effect, speed] : std::exchange(pausedEffects, {}))
        if (effect) effect->speed = speed;
}
