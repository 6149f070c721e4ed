#include "game/stage/EndScreen.h"

#include "engine/Clock.h"
#include "engine/Crypto.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/rendering/Figure.h"
#include "game/CharacterInfoData.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/HealthUI.h"
#include "game/economy/pickups/CoinHUDAnimation.h"
#include "game/items/ItemManager.h"
#include "game/items/LootDisplay.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/platform/RewardedAds.h"
#include "game/services/InTutorial.h"
#include "game/services/ScreenControl.h"
#include "game/services/Utility.h"
#include "game/stage/Chapters.h"
#include "game/stage/GameControl.h"
#include "game/stage/ModificatorManager.h"
#include "game/stage/NewSkillsPanel.h"
#include "game/stage/RunReport.h"
#include "game/stage/SceneControl.h"
#include "game/stage/TutorialRun.h"
#include "game/stage/sound/EliasController.h"

DESCRIBE(EndScreen, Component, LevelBarFill, LevelText, StageText, chapterText, animator,
         LevelBarCanvasGroup, ChapterUIElements, lootDisplay, barFillDelay,
         _watchAdDoubleRewardButton, _doubleRewardCanvasGroup, heroView, TapToClose, CanClose,
         OnEventAdButtonStartAnim)

using GamesparksData::PlayerData;

void EndScreen::OnFirstFrame() {
    if (IsInTutorial()) LevelBarCanvasGroup->opacity = 0;
    _watchAdDoubleRewardButton->SetActive(!IsInTutorial());
}

static std::string NameOfRun() {
    if (GameSettings::ChallengePlayed) return ChallengeName(CurrentChallengeID());
    if (GameSettings::CurrentEvent) return EventName(GameSettings::CurrentEvent->ID);
    return ChapterTitle(GameSettings::ChapterToPlayID);
}

// Stops the music for the jingle. Afterwards it plays on quietly, as in any pause.
static void PauseMusicForJingle(EndScreen& screen) {
    if (!EliasController::Instance) return;
    EliasController::Instance->Disable();
    constexpr float jingle = 3;  // seconds
    auto resumeMusic = [] {
        if (EndScreen::IsShown()) EliasController::Instance->Enable();
    };
    Utility::Delay(resumeMusic, jingle, &screen);
}

void EndScreen::InitializeScreen() {
    if (std::exchange(IsInitialized, true)) return;
    ScreenControl::Instance->HideScreen("GameHUD");
    // The coins may still be counting up.
    if (CoinHUDAnimation::Instance) CoinHUDAnimation::Instance->Finish();
    animator->SetTrigger("Open");
    _screenActive = true;
    ScreenControl::DefeatOrVictory = true;
    StopAllRoutines();
    for (HealthUIController* bars : Scenes::FindAll<HealthUIController>()) bars->HideHealthUI();
    GameControl::Instance->GamePause = GamePause::YES;
    chapterText->SetText(NameOfRun());
    ShowAndReport();
    DoubleRewardButtonONOFF();
    PauseMusicForJingle(*this);
    if (heroView) CreateHeroView();
    // A fade to black may already have started; it must not cover the result.
    SceneControl::Instance->StartFadeOutAnim();
}

// Replaces the view's default hero, standing or lying, with the one that was played.
void EndScreen::CreateHeroView() {
    SceneObject* view = Create(heroView);
    const auto& played = GameSettings::SelectedCharacterInfo;
    if (!view || !played || !played->MapCharacterSprite) return;
    SceneObject* defaultHero = view->FindChild("Hero");
    SceneObject* hero = Create(played->MapCharacterSprite, view);
    hero->SetLocalPosition(defaultHero->LocalPosition());
    hero->SetLocalRotation(defaultHero->LocalRotation());
    hero->SetLocalScale(defaultHero->LocalScale());
    hero->Get<Figure>()->outline = defaultHero->Get<Figure>()->outline;
    defaultHero->Destroy();
}

void EndScreen::DoubleRewardButtonONOFF() {
    _doubleRewardCanvasGroup->SetShown(GameControl::Instance->OffersDoubleCoins());
}

// ---- Reports to the backend ----

static std::string LevelsWon(int room) {
    int last = room - 2;  // counted from 0
    return Json{{"ChapterIndex", GameSettings::ChapterToPlayID}, {"Level", last}}.Write();
}
std::string EndScreen::GetJsonChapterProgress() const {
    return LevelsWon(SceneControl::CurrentScene);
}

static Json RecordOf(const Item& item) {
    return {{"ID", item.ID},
            {"LocalID", item.LocalID.empty() ? NewID() : item.LocalID},
            {"Level", 1},
            {"ItemType", int(item.itemEquipmentType)}};
}

static void AddScroll(Json& scrolls, const ScrollItem& scroll) {
    for (Json& entry : scrolls.Items()) {
        if (entry["ID"].Int() != scroll.ID) continue;
        entry["Count"] = entry["Count"].Int() + scroll.count;
        return;
    }
    scrolls.Add(
        {{"ID", scroll.ID}, {"Count", scroll.count}, {"ItemType", int(scroll.itemEquipmentType)}});
}

// The complete result of a run. No other place knows all of its parts.
static Json ResultOf(const std::string& chapterProgress, int eloRating,
                     const GameControl::Prize& prize) {
    Json loot = Json::NewList(), scrolls = Json::NewList();
    for (auto& item : ItemManager::playthroughPickedUpLoot) {
        if (const auto* scroll = dynamic_cast<const ScrollItem*>(item.get()))
            AddScroll(scrolls, *scroll);
        else
            loot.Add(RecordOf(*item));
    }
    if (prize.item) loot.Add(RecordOf(*prize.item));
    const GameControl* stage = GameControl::Instance.Get();
    bool isDoubled = ModificatorManager::HasModificator(Modificators::DoubleXP);
    return {{"Data",
             {{"CHAPTER_PROGRESS", chapterProgress},
              {"LOOT", loot.Write()},
              {"SCROLLS", scrolls.Write()},
              {"EVENT_PLAYED", GameSettings::SkipCalculatingProgress},
              {"HAS_DOUBLE_XP", isDoubled},
              {"ELO_RATING", eloRating}}},
            {"Coins", (stage ? stage->CoinsEarned() : 0) + prize.coins},
            {"Payments", prize.payments}};
}

// Counts at least the first fight, so that the player gets something for the price of the run.
Json EndScreen::DefeatResult(int room) {
    return ResultOf(LevelsWon(std::max(room, 2)), GamesparksData::GameSettingsGS.EloRatingDecrease,
                    {});
}

static bool EarnsRewards() {
    return IsSignedIn() && !IsInTutorial();
}

void EndScreen::Report(const Json& result) {
    if (!EarnsRewards()) return;
    RunReport::Send(result);
    ItemManager::playthroughPickedUpLoot.clear();
}

void EndScreen::SaveInterimResult(int coinsDue) const {
    if (!EarnsRewards()) return;
    const GameControl& stage = *GameControl::Instance;
    GameControl::Prize prize = stage.PrizeFor(stage.FinalPlace(IsWon()));
    prize.coins += coinsDue;
    RunReport::SaveInterimResult(ResultOf(GetJsonChapterProgress(), GetEloRating(), prize));
}

void EndScreen::ShowAndReport() {
    GameControl& stage = *GameControl::Instance;
    GameControl::Prize prize = stage.PrizeFor(stage.FinalPlace(IsWon()));
    Json result = ResultOf(GetJsonChapterProgress(), GetEloRating(), prize);
    stage.CoinsCollected += prize.coins;
    stage.lootRewards = prize.shown;
    lootDisplay->Init();
    Report(result);
    savedCoins = stage.CoinsEarned();
}

// More coins may be earned while the result is shown.
void EndScreen::AddPendingCoins() {
    if (IsInTutorial()) return;
    int earned = GameControl::Instance->CoinsEarned();
    RunReport::AddPendingCoins(earned - std::exchange(savedCoins, earned));
}

void EndScreen::OnApplicationQuit() {
    if (_screenActive) AddPendingCoins();
}

void EndScreen::CountPlayedRun() {
    Preferences::SetInt("WinOrLoseTimePlayed", Preferences::GetInt("WinOrLoseTimePlayed") + 1);
}

// ---- While it is open ----

std::string EndScreen::StageReached() {
    if (const TutorialRun* tutorial = TutorialRun::Present.Get())
        return tutorial->IsInLastRoom() ? "16" : Text(tutorial->ActiveScene);
    return SceneControl::CurrentScene > 1 ? Text(SceneControl::CurrentScene - 1) : "";
}

void EndScreen::OnFrame() {
    if (!_screenActive) return;
    if (IsSignedIn()) LevelText->SetText(Text(PlayerData.Level));
    StageText->SetText(StageReached());
}

void EndScreen::FillBar() {
    StartRoutine(AnimateLevelBar());
}

Routine EndScreen::AnimateLevelBar() {
    co_await Seconds(barFillDelay);
    while (_screenActive) {
        if (IsSignedIn())
            LevelBarFill->fill =
                Lerp(LevelBarFill->fill, PlayerData.LevelFraction(), 10 * FrameTime());
        co_await NextFrame();
    }
}

void EndScreen::ActivateChapterUIElements(bool isActive) {
    for (auto& element : ChapterUIElements) element->SetActive(isActive);
}

void EndScreen::OnEventAdButtonStartAnim() {
    if (Animator* button = _watchAdDoubleRewardButton->Get<Animator>())
        button->SetTrigger("StartButtonScale");
}

void EndScreen::OfferDoubleReward() {
    if (RewardedAds::Show(AdPlacementIds::DOUBLE_CHAPTER_REWARD)) WatchAdButtonOFF();
}
void EndScreen::UpdateLootDisplay() {
    if (NewSkillsPanel::Instance) NewSkillsPanel::Instance->ReturnToLoot();
    lootDisplay->UpdateCoinAmountUI();
}
void EndScreen::WatchAdButtonOFF() {
    _watchAdDoubleRewardButton->SetActive(false);
}

// ---- Closing ----

void EndScreen::CanClose() {
    canTap = true;
}

void EndScreen::TapToClose() {
    if (!canTap) return;
    LogInfo("Called Tap to Close");
    Leave();
}

void EndScreen::Leave() {
    GameControl& stage = *GameControl::Instance;
    if (GameManagerForMultiplayer::Instance)
        GameManagerForMultiplayer::Instance->FakePlayerTriggerAutoMove = false;
    stage.GamePause = GamePause::NO;
    if (!GameSettings::IsSinglePlayer() && !stage.ReadyToLeave) return;
    _screenActive = canTap = false;
    if (EliasController::Instance) EliasController::Instance->Disable();
    SetTimeScale(1);
    if (TutorialRun::Present) return TutorialRun::Present->CloseResult();
    AddPendingCoins();
    RunReport::CreditPendingCoins();
    SceneControl::Instance->StartFadeInAnim();
}
