#include "game/menu/TopBarUiNew.h"

#include <cmath>

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/economy/rewards/MenuSceneTopBarRewardManager.h"
#include "game/economy/rewards/RewardImageInstantiator.h"
#include "game/economy/shop/ShopScreenController.h"
#include "game/equipment/NotificationManager.h"
#include "game/menu/ButtonControl.h"
#include "game/menu/SavedRunPopup.h"
#include "game/platform/RemainingAdsTexts.h"
#include "game/services/FinishedTutorial.h"
#include "game/services/MenuCover.h"
#include "game/services/PopupManager.h"
#include "game/skills/TalentManager.h"

DESCRIBE(TopBarUiNew, Component, CoinsAnimator, ProgressAnimator, LerpSpeed, EnergyFillSpeed,
         LevelText, EnergyText, CoinText, DiamondText, TimerEnergyText, LevelFill, EnergyFill,
         TalentHighlighObject, energySpray, itemSpray, DelayForBools, OnEnergyButtonClick,
         OnGemsButtonClick)
STARTS_OVER(TopBarUiNew, _previousNumberOfCoins, _previousPlayerLevel, _previousFillAmount)

using GamesparksData::PlayerData;

static MenuSceneTopBarRewardManager& Flight() {
    return *MenuSceneTopBarRewardManager::Instance;
}

void TopBarUiNew::OnCreate() {
    if (!Instance) Instance = this;
}

void TopBarUiNew::OnFirstFrame() {
    if (!IsSignedIn()) return;
    _inMenuScene = Scenes::FindFirst<ButtonControl>();
    _coinChanged = _coinAnimOn = _inMenuScene && _previousNumberOfCoins != PlayerData.Coins;
    CallLater("DelayForBools", 0.3f);
    EnergyFill->fill = float(PlayerData.Energy) / FullEnergy;
    energySpray->arrived.Add(this, &TopBarUiNew::CountEnergy);

    bool hasNoTutorialGains =
        Preferences::GetInt("FinishedTutorial") == 1 || !HasFinishedTutorial();
    int visits = Preferences::GetInt("PlayingTimes");
    if (hasNoTutorialGains) {
        // If the level is lower than before, another player has signed in.
        bool isKnown = GameSettings::HasPlayedGame && _previousPlayerLevel >= 0 &&
                       _previousPlayerLevel <= PlayerData.Level;
        isKnown ? ShowPreviousValues() : ShowCurrentValues();
    } else if (visits == 0) {
        Preferences::SetInt("PlayingTimes", visits + 1);
        ShowCurrentValues();
        _isFirstVisit = PlayerData.Session < 2;
        if (_isFirstVisit) {
            GameSettings::SegmentInformation = SegmentInformation::Won;
            ShowCoins(0);
            ShowLevel(0);
            LevelFill->fill = 0;
        }
    } else {
        Preferences::SetInt("FinishedTutorial", 1);
        ShowCurrentValues();
    }
    UpdateUI();
    NotificationManager::RefreshAllNotifications();
}

void TopBarUiNew::DelayForBools() {
    CanCheckChangesOnTopBar = CheckIfTutorialFinished = true;
}

void TopBarUiNew::ShowPreviousValues() {
    LevelFill->fill = _previousFillAmount;
    ShowCoins(_previousNumberOfCoins);
    ShowLevel(_previousPlayerLevel);
}

void TopBarUiNew::ShowCurrentValues() {
    LevelFill->fill = _previousFillAmount = PlayerData.LevelFraction();
    ShowCoins(PlayerData.Coins);
    ShowLevel(PlayerData.Level);
}

void TopBarUiNew::ShowLevel(int level) {
    _previousPlayerLevel = level;
    LevelText->SetText(Text(level));
}

void TopBarUiNew::ShowCoins(int coins) {
    _previousNumberOfCoins = coins;
    CoinText->SetText(Text(coins));
}

void TopBarUiNew::OnFrame() {
    HasUnspentTalentPoints();  // updates the talent hint: coins and levels may have changed
    if (!IsSignedIn() || MenuCover::IsMenuCovered) return StopCountingEffects();
    if (timeOnTop > 0 && (timeOnTop -= FrameTime()) <= 0) object->SetChildIndex(normalChildIndex);
    UpdateUI();
    CoinsUpdateUI();
    if (!_inMenuScene) return;
    _delayForTopBarChanges -= FrameTime();
    if (CanCountGains()) CheckTopBarChanges();
}

// Counting pauses while the bar is covered. Its animations have to stop as well, because they play
// sounds.
void TopBarUiNew::StopCountingEffects() {
    CoinsAnimator->SetBool("Shake", false);
    ProgressAnimator->SetBool("Fill", false);
    _doProgressAnimOnce = false;
}

bool TopBarUiNew::CanCountGains() const {
    if (_isFirstVisit) return CheckIfTutorialFinished;
    bool hasLost = GameSettings::SegmentInformation == SegmentInformation::Lose;
    return hasLost ? _delayForTopBarChanges <= 0 : CanCheckChangesOnTopBar;
}

void TopBarUiNew::UpdateUI() {
    if (!IsSignedIn()) return;
    if (_previousNumberOfEnergy != PlayerData.Energy) ShowEnergy();
    if (PlayerData.Coins < _previousNumberOfCoins) {  // gains are counted up, losses are not
        counting.Finish();
        ShowCoins(PlayerData.Coins);
    }
    if (_previousNumberOfDiamonds != PlayerData.Diamonds) ShowDiamonds();
    if (std::exchange(Flight().StartGemTopBarAnim, false)) {
        CanvasMotion::Pop(*DiamondText->object->Parent());
        DiamondText->CountTo(PlayerData.Diamonds);
    }
    EnergyFill->fill = MoveTowards(EnergyFill->fill, float(countedEnergy) / FullEnergy,
                                   EnergyFillSpeed * FrameTime());
}

// Energy that was bought or given flies here; energy restored over time does not.
void TopBarUiNew::ShowEnergy() {
    int last = std::exchange(_previousNumberOfEnergy, PlayerData.Energy);
    TimerEnergyText->SetActive(PlayerData.Energy < FullEnergy);
    int gain = last < 0 ? 0 : PlayerData.Energy - last;
    if (gain >= 5) {
        energySpray->StartInstantiate("Energy", std::min(gain, 8));
        return BringAbovePopups();
    }
    countedEnergy = PlayerData.Energy;
    EnergyText->SetText(Text(PlayerData.Energy, "/", FullEnergy));
}

void TopBarUiNew::CountEnergy() {
    countedEnergy = PlayerData.Energy;
    EnergyText->CountTo(Text(PlayerData.Energy, "/", FullEnergy));
}

void TopBarUiNew::ShowDiamonds() {
    int last = std::exchange(_previousNumberOfDiamonds, PlayerData.Diamonds);
    if (last < 0 || PlayerData.Diamonds < last)
        return DiamondText->SetText(Text(PlayerData.Diamonds));
    Flight().CanSpawnGems = true;
    BringAbovePopups();
}

void TopBarUiNew::SendToEquipment(const SceneObject& card, const SpriteName& item) {
    itemSpray->StartFrom(card, item);
    BringAbovePopups();
}

// Keeps the bar above popups until the gains have arrived and been counted.
void TopBarUiNew::BringAbovePopups() {
    if (std::exchange(timeOnTop, 2.5f) > 0) return;
    auto& siblings = object->Parent()->Children();
    auto indexOf = [&](SceneObject* sibling) {
        return int(std::ranges::find(siblings, sibling) - siblings.begin());
    };
    normalChildIndex = indexOf(object);
    object->SetChildIndex(indexOf(PopupManager::Instance->object));
}

void TopBarUiNew::CheckTopBarChanges() {
    CheckCoins();
    SetFillAmmount();
}

void TopBarUiNew::CheckCoins() {
    if (!IsSignedIn() || PlayerData.Coins <= _previousNumberOfCoins) return;
    if (!counting.IsRunning()) Flight().StartCoinTopBarAnim = false;
    counting.Add(PlayerData.Coins - _previousNumberOfCoins, _previousNumberOfCoins);
    _previousNumberOfCoins = PlayerData.Coins;
    Flight().CanSpawnCoins = true;
    BringAbovePopups();
}

void TopBarUiNew::CoinsUpdateUI() {
    bool isCounting = counting.IsRunning() && Flight().StartCoinTopBarAnim;
    CoinsAnimator->SetBool("Shake", isCounting);
    if (!isCounting || !counting.Advance()) return;
    CoinText->SetText(Text(counting.Shown()));
    if (!counting.IsRunning()) EndCounting();
}

void TopBarUiNew::EndCounting() {
    _coinAnimOn = false;
    ShowCoins(PlayerData.Coins);
    GameSettings::HasPlayedGame = false;
    Flight().StartCoinTopBarAnim = false;
}

bool TopBarUiNew::IsLevelOutdated() const {
    return _previousPlayerLevel != PlayerData.Level ||
           LevelFill->fill != PlayerData.LevelFraction();
}

bool TopBarUiNew::IsCounting() const {
    return IsSignedIn() &&
           (timeOnTop > 0 || PlayerData.Coins > _previousNumberOfCoins || IsLevelOutdated());
}

void TopBarUiNew::SetFillAmmount() {
    if (!IsSignedIn()) return;
    if (IsLevelOutdated() && !std::exchange(isFillDue, true)) {
        Flight().CanSpawnXP = true;
        BringAbovePopups();
    }
    if (Flight().StartXPTopBarAnim && isFillDue) {
        if (!std::exchange(_doProgressAnimOnce, true)) ProgressAnimator->SetBool("Fill", true);
        FillLevel();
    }
    EndFillAnimation();
}

// Fills the whole bar once for each level gained, and then up to the player's progress.
void TopBarUiNew::FillLevel() {
    float target = PlayerData.LevelFraction();
    bool isLevelDue = _previousPlayerLevel != PlayerData.Level;
    if (isLevelDue || target < LevelFill->fill) {
        if (!FillTowards(1)) return;
        LevelFill->fill = 0;
        if (isLevelDue) ShowLevel(_previousPlayerLevel + 1);
        return;
    }
    if (!FillTowards(target)) return;
    _previousFillAmount = target;
    Flight().StartXPTopBarAnim = isFillDue = _doProgressAnimOnce = false;
    if (std::exchange(_isFirstVisit, false)) Preferences::SetInt("FinishedTutorial", 1);
}

bool TopBarUiNew::FillTowards(float target) {
    LevelFill->fill = MoveTowards(LevelFill->fill, target, LerpSpeed * FrameTime());
    if (std::abs(LevelFill->fill - target) > 0.01f) return false;
    LevelFill->fill = target;
    return true;
}

void TopBarUiNew::EndFillAnimation() {
    if (!ProgressAnimator->GetBool("Fill")) return;
    _timeForProgresBarAnim += FrameTime();
    bool isCounting = _coinChanged ? _coinAnimOn : Flight().StartXPTopBarAnim;
    if (isCounting && _timeForProgresBarAnim < 2) return;
    ProgressAnimator->SetBool("Fill", false);
    _timeForProgresBarAnim = 0;
}

void TopBarUiNew::HasUnspentTalentPoints() {
    if (TalentHighlighObject)
        ShowTalentHint(*TalentHighlighObject, Preferences::GetInt("WinOrLoseTimePlayed") > 1);
}

void TopBarUiNew::ShowTalentHint(SceneObject& hint, bool mayShow) {
    if (!IsSignedIn()) return;
    std::optional<int> price = TalentManager::NextPrice();
    bool canBuy = TalentManager::HasUnspentPoint() && price && *price < PlayerData.Coins;
    hint.SetActive(mayShow && canBuy && Scenes::ActiveName() == "MenuScene");
}

// Both buttons close all popups, and can be pressed while the bar lies above them.
void TopBarUiNew::OnEnergyButtonClick() {
    if (SavedRunPopup::IsAsking()) return;
    PopupManager::Instance->ShowPopup("EnergyPopup");
    for (auto* text : Scenes::FindAll<RemainingAdsTextEnergy>()) text->UpdateText();
}

void TopBarUiNew::OnGemsButtonClick() {
    if (!SavedRunPopup::IsAsking()) ShopScreenController::OpenDiamondOffers();
}
