#include "game/menu/TopBarUI.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/StartOver.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/economy/rewards/MenuSceneTopBarRewardManager.h"
#include "game/menu/TopBarUiNew.h"

DESCRIBE(TopBarUI, Component, CoinsAnimator, EnergyFillSpeed, LevelText, EnergyText, CoinText,
         DiamondText, EnergyFill, TalentHighlighObject)
DESCRIBE(TopBarControl, Component, _topBars)
STARTS_OVER(TopBarUI, _previousNumberOfCoins)

using GamesparksData::PlayerData;

static float EnergyFraction() {
    return float(PlayerData.Energy) / TopBarUiNew::FullEnergy;
}

void TopBarUI::OnFirstFrame() {
    if (!IsSignedIn()) return;
    if (!GameSettings::HasPlayedGame || _previousNumberOfCoins < 0)
        _previousNumberOfCoins = PlayerData.Coins;
    CoinText->SetText(Text(_previousNumberOfCoins));
    EnergyFill->fill = EnergyFraction();
}

void TopBarUI::OnFrame() {
    if (!IsSignedIn()) return;
    UpdateUI();
    CoinsUpdateUI();
    if (GameSettings::SegmentInformation == SegmentInformation::Lose) CheckCoins();
}

static void Show(int& shown, int value, Label& label, const char* suffix = "") {
    if (std::exchange(shown, value) != value) label.SetText(Text(value, suffix));
}

void TopBarUI::UpdateUI() {
    if (!IsSignedIn()) return;
    Show(_previousPlayerLevel, PlayerData.Level, *LevelText);
    Show(_previousNumberOfEnergy, PlayerData.Energy, *EnergyText, "/20");
    Show(_previousNumberOfDiamonds, PlayerData.Diamonds, *DiamondText);
    EnergyFill->fill = Lerp(EnergyFill->fill, EnergyFraction(), EnergyFillSpeed * FrameTime());
}

void TopBarUI::CheckCoins() {
    int gain = PlayerData.Coins - _previousNumberOfCoins;
    if (!IsSignedIn() || gain == 0) return;
    if (gain > 0) {
        counting.Add(gain, _previousNumberOfCoins);
        if (auto* flight = MenuSceneTopBarRewardManager::Instance.Get())
            flight->CanSpawnCoins = true;
    } else {
        counting.Finish();
        CoinText->SetText(Text(PlayerData.Coins));
    }
    _previousNumberOfCoins = PlayerData.Coins;
}

void TopBarUI::CoinsUpdateUI() {
    if (CoinsAnimator) CoinsAnimator->SetBool("Shake", counting.IsRunning());
    if (!counting.Advance()) return;
    CoinText->SetText(Text(counting.IsRunning() ? counting.Shown() : PlayerData.Coins));
}

void TopBarUI::ResetValues() {
    _previousPlayerLevel = _previousNumberOfEnergy = _previousNumberOfDiamonds = -1;
}

void TopBarUI::UpdateAll() {
    ResetValues();
    UpdateUI();
    HasUnspentTalentPoints();
}

void TopBarUI::HasUnspentTalentPoints() {
    if (TalentHighlighObject) TopBarUiNew::ShowTalentHint(*TalentHighlighObject, true);
}

void TopBarControl::UpdateTopBar() {
    for (auto& bar : _topBars) {
        bar->UpdateUI();
        bar->HasUnspentTalentPoints();
    }
}
