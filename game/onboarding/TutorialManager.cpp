#include "game/onboarding/TutorialManager.h"

#include "engine/Describe.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/canvas/Label.h"
#include "game/GameSettings.h"
#include "game/backend/DataLoader.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/DamageControl.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/HealthUI.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/economy/pickups/CoinsPerLevelControl.h"
#include "game/menu/ChangeNamePopup.h"
#include "game/menu/CharacterSelectPopup.h"
#include "game/onboarding/ClickCounter.h"
#include "game/onboarding/FakeCoop.h"
#include "game/onboarding/Mentor.h"
#include "game/onboarding/MentorSwicher.h"
#include "game/onboarding/Tutorial.h"
#include "game/onboarding/TutorialResources.h"
#include "game/platform/AnalyticsManager.h"
#include "game/platform/RemoteConfigData.h"
#include "game/services/AddressableAssetsManager.h"
#include "game/services/FinishedTutorial.h"
#include "game/services/LocalizationController.h"
#include "game/services/NameColors.h"
#include "game/services/Utility.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/SkillControl.h"
#include "game/stage/CinematicScene.h"
#include "game/stage/GameControl.h"
#include "game/stage/PrefabManager.h"
#include "game/stage/SceneControl.h"
#include "game/stage/StagePause.h"
#include "game/stage/VictoryScreen.h"
#include "game/stage/sound/EliasController.h"
#include "game/wheels/StageSpinnerWheel.h"

DESCRIBE(TutorialSkillSet, void, FirstSkill, SecondSkill, ThirdSkill, RecomendedSkillIndex)
DESCRIBE(WheelSkills, void, RewardType, SkillEnum, RewardValue)
DESCRIBE(WheelReward, void, MainSkill, OtherSkills)
DESCRIBE(HealDataForTutorial, void, NumberOfMedkits, Level)
DESCRIBE(TutorialInfo, void, LvlName, ScaleSize, InfoType, Info)
DESCRIBE(TutorialManager, Component, TutorialScenes, TutorialSkills, HealData, TutorialWheelSkills,
         OptionalTutorialFlag, IsRewardHeal, WeatherID, _tutorialInfos, ABTestParameters)
DESCRIBE(Tutorial, Component, Order)
DESCRIBE(TutorialSkip, Component, SkipTutorial)

// ---- Life cycle ----

void TutorialManager::OnCreate() {
    MonoAwakeSingletonDontDestroy::OnCreate();
    if (Instance != this) return;
    Present = this;
    for (const GamesparksData::ABTestData& test : ABTestParameters)
        if (test.ID == RemoteConfigData::AbTestDataID) GamesparksData::ActiveABTest = test;
}

void TutorialManager::OnEnable() {
    Scenes::loaded.Add(this, &TutorialManager::OnSceneLoaded);
}
void TutorialManager::OnDisable() {
    Scenes::loaded.Remove(this, &TutorialManager::OnSceneLoaded);
}

static void BeginSession() {
    if (IsSignedIn() || Scenes::Find("GamesparksInit")) return;
    SceneObject* session = Scenes::NewObject("GamesparksInit");
    session->Add<GamesparksAuthenticationManager>();
    session->Add<DataLoader>();
    session->KeepAcrossScenes();
}

void TutorialManager::OnFirstFrame() {
    GameSettings::GameState = GameState::SinglePlayer;
    GameSettings::HasUnlockedNextSegment = true;
    StageSpinnerWheel::ChangeStageTutorialFinish = true;
    BeginSession();
    RestoreProgress();
    StartRoutine(LoadFirstScene());
    if (PauseGateAtBeginning) StartRoutine(HideHero());
    if (EliasController::Instance) EliasController::Instance->PlayTheme("Jungle", 1);
}

Routine TutorialManager::LoadFirstScene() {
    co_await NextFrame();
    SceneControl::CurrentScene = std::max(ActiveScene, 1);
    AddressableAssetsManager::LoadSceneAsync(TutorialScenes[size_t(ActiveScene++)]);
}

// Hides the hero until the player has chosen one. The health bar appears in the hero's first frame.
Routine TutorialManager::HideHero() {
    while (!HealthBar || !Player::Instance) {
        co_await NextFrame();
        if (HealthUI* bar = Scenes::FindFirst<HealthUI>()) HealthBar = bar->object;
    }
    Player::Instance->object->SetActive(false);
    HealthBar->SetActive(false);
}

void TutorialManager::OnFrame() {
    Player* hero = Player::Instance.Get();
    if (!hero) return;
    // The hero can't be downed in the tutorial.
    if (hero->Stats()->CurrentHP <= 100) hero->Stats()->DamageControl->ClearAllDamages();
    if (!hero->SkillControl || std::exchange(_boostedHero, hero) == hero) return;
    if (_progress.Room.empty())
        hero->SkillControl->AddSkill(Skills::CriticalHitMajor);
    else
        RestoreSkills(*hero);
}

// ---- Resuming after the game was closed ----

void TutorialManager::RestoreProgress() {
    if (OptionalTutorialFlag) return;
    _progress = TutorialProgress::Stored();
    auto room = std::ranges::find(TutorialScenes, _progress.Room);
    bool canResume = room != TutorialScenes.end() && room != TutorialScenes.begin() &&
                     !room->starts_with("Cinematic");
    if (!canResume) return void(_progress = {});
    ActiveScene = int(room - TutorialScenes.begin());
    HealtfOfFakeCoop = _progress.PartnersHealth;
    PlayerHitCounter = _progress.Hits;
    PauseGateAtBeginning = false;
    CharacterSelectPopup::PlayAsStoredHero();
    CharacterSelection = GameSettings::SelectedCharacterInfo->CharacterName == "Derov" ? 2 : 1;
    PrefabManager::Instance->PlayerForTutorial = GameSettings::SelectedCharacterInfo->PlayerPrefab;
    ChangeNamePopup::RestoreTutorialName();
}

// Called before the first frame of the hero's bars.
void TutorialManager::RestoreHero(Player& hero) {
    _progress.Restore(hero);
    if (IsDerov()) hero.Stats()->MovementSpeed = DerovsSpeed;
    CoinsPerLevelControl::RestoreCoinsGiven(_progress.Coins);
}

void TutorialManager::RestoreSkills(Player& hero) {
    _progress.RestoreSkills(hero);
    _progress = {};
}

// A cinematic needs the stage of the room before it, so players who quit during one resume in the
// room after it.
void TutorialManager::StoreProgress(const Player& hero) const {
    if (OptionalTutorialFlag || ActiveScene < 2) return;
    TutorialProgress progress;
    progress.Capture(hero);
    progress.Room =
        TutorialScenes[size_t(CinematicScene::Instance ? ActiveScene : ActiveScene - 1)];
    progress.PartnersHealth = HealtfOfFakeCoop;
    progress.Hits = PlayerHitCounter;
    progress.Store();
}

// ---- The rooms ----

void TutorialManager::OnSceneLoaded(const std::string& scene) {
    if (TutorialResources* screen = Scenes::FindFirst<TutorialResources>()) screen->ResetForRoom();
    InfoTextReadyToScaleDown = IsTriggered = false;
    if (scene == TutorialScenes.front()) GameControl::Instance->GamePause = GamePause::YES;
    if (Player* hero = Player::Instance.Get())
        _progress.Room.empty() ? StoreProgress(*hero) : RestoreHero(*hero);
    ShowTutorialInfo(scene);
    SetUpPartner();
    std::erase_if(ListOfTutorials, [](auto& step) { return !step; });
    SetCurrentTutorial(0);
}

// The mentor guides the player through the first rooms, and fights at their side from then on.
void TutorialManager::SetUpPartner() {
    if (IsDerov() && Mentor::Instance) Mentor::Instance->object->Get<MentorSwicher>()->TurnOnDiz();
    Partner = Scenes::FindFirst<FakeCoop>();
    if (!Partner) return;
    if (IsDerov()) Partner->object->Get<MentorSwicher>()->TurnOnDiz();
    if (HealtfOfFakeCoop == -1) HealtfOfFakeCoop = Partner->CharacterParameters->MaxHealth;
}

void TutorialManager::ShowTutorialInfo(const std::string& scene) {
    auto info = std::ranges::find(_tutorialInfos, scene, &TutorialInfo::LvlName);
    if (info != _tutorialInfos.end())
        StartRoutine(ShowInfoOnceRunning(info - _tutorialInfos.begin()));
}

Routine TutorialManager::ShowInfoOnceRunning(ptrdiff_t index) {
    while (IsStagePaused()) co_await NextFrame();
    co_await Seconds(0.5f);
    const TutorialInfo& info = _tutorialInfos[size_t(index)];
    if (TutorialInfoDescription::Instance)
        TutorialInfoDescription::Instance->ShowTutorialInfo(
            LocalizationController::GetSingleText(info.Info), info.ScaleSize, info.InfoType);
}

void TutorialManager::LoadTutorialScenes() {
    if (IsTutorialFinish) return LoadMenuScene();
    if (IsInLastRoom()) return;
    AddressableAssetsManager::LoadSceneAsync(TutorialScenes[size_t(ActiveScene)]);
    AnalyticsManager::LogEvent(Text("onboarding_room_", std::max(ActiveScene - 1, 0), "_win"));
    SceneControl::CurrentScene = ActiveScene++;
}

// ---- The steps of a room ----

void Tutorial::OnCreate() {
    if (TutorialManager::Instance) TutorialManager::Instance->ListOfTutorials.push_back(this);
}

void Tutorial::FinishStep() {
    isOn = false;
    if (TutorialManager::Instance) TutorialManager::Instance->SetCurrentTutorial(Order + 1);
}

Tutorial* TutorialManager::GetTutorialByOrder(int order) const {
    for (const Ref<Tutorial>& step : ListOfTutorials)
        if (step && step->Order == order) return step.Get();
    return nullptr;
}

void TutorialManager::SetCurrentTutorial(int currentOrder) {
    if (Tutorial* step = GetTutorialByOrder(currentOrder)) return step->DoTutorial();
    ClearTutorialList();
}

// ---- Skills, hearts and the hero's name ----

std::vector<SkillToIcon> TutorialManager::SetTutorialSkills() {
    if (TutorialSkills.empty()) return {};
    auto set = size_t(Player::Instance->Stats()->Level - 2);
    const TutorialSkillSet& chosen = TutorialSkills[set < TutorialSkills.size() ? set : 0];
    RecomendedSkillIndex = chosen.RecomendedSkillIndex;
    std::vector<SkillToIcon> offers;
    for (Skills skill : {chosen.FirstSkill, chosen.SecondSkill, chosen.ThirdSkill}) {
        const SkillToIcon* entry = EnumToSkillConverter::Find(skill);
        offers.push_back(entry ? *entry : SkillToIcon());
    }
    return offers;
}

void TutorialManager::AssignHearts() const {
    int hearts = 0;
    for (const HealDataForTutorial& entry : HealData)
        if (entry.Level == ActiveScene) hearts = std::max(hearts, entry.NumberOfMedkits);
    for (auto& [enemyObject, enemy] : GameControl::Instance->EnemyDictionary) {
        if (hearts-- <= 0) return;
        enemy->Stats()->HeartDropChance = 100;
        enemy->TurnOnHealingSign();
    }
}

void TutorialManager::ShowHeroName(HealthUI& bar) const {
    bar.SetNameAndColor(ChangeNamePopup::SelectedNameTutorial,
                        NameColors::Of(ChangeNamePopup::SelectedColorTutorial));
}

// ---- The end ----

bool TutorialManager::CheckIsTutorialFinish() {
    if (!IsInLastRoom()) {
        ClearTutorialList();
        return false;
    }
    if (ClickCounter::Instance) ClickCounter::Instance->SaveToPlayerPrefs();
    ChangeNamePopup::CheckNameAvailabiltyTutorial();
    if (!Preferences::Has("PlayerHit")) Preferences::SetInt("PlayerHit", PlayerHitCounter);
    Finish();
    IsTutorialFinish = true;
    VictoryScreen::Open();
    VictoryScreen::Instance->MissionCompleteText->SetText(
        LocalizationController::GetSingleText("Victory_Description"));
    if (Mentor::Instance) Mentor::Instance->object->Destroy();
    return true;
}

void TutorialManager::CloseResult() {
    OptionalTutorialFlag ? LoadMenuScene() : LoadGamesparksSplashScreen();
}

void TutorialManager::LoadMenuScene() {
    SceneControl::Instance->LoadMenuScene();
    if (Mentor::Instance) Mentor::Instance->object->Destroy();
    object->Destroy();
}

// Destroys the tutorial first, so that nothing holds back the tables that have arrived meanwhile.
void TutorialManager::LoadGamesparksSplashScreen() {
    Utility::ClearDontDestroyOnLoad();
    GamesparksData::ConvertAndSaveAllData();
    Scenes::Load("AfterTutorialInit");
}

void TutorialManager::Finish() {
    Preferences::SetInt(TutorialFinishKey, 1);
    TutorialProgress::Forget();
    Preferences::Save();
}

void TutorialManager::SkipTutorial() {
    Finish();
    LoadGamesparksSplashScreen();
}

void TutorialSkip::SkipTutorial() {
    if (TutorialManager::Instance) TutorialManager::Instance->SkipTutorial();
}
