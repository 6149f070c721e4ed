#include "game/menu/TopBarCopies.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/menu/TopBarUiNew.h"
#include "game/stage/GameControl.h"

DESCRIBE(TopBarTextUpdater, Component, _levelText, _lightningText, _coinText, _diamondText,
         _energyFillImage)
DESCRIBE(MenuSpinnerWheelTopBarUI, Component, LevelText, EnergyText, CoinText, DiamondText,
         LevelFill, EnergyFill, TimerEnergyText)

using GamesparksData::PlayerData;

void TopBarTextUpdater::OnCreate() {
    ParentCanvasGroup = object->GetInParents<CanvasGroup>();
}

void TopBarTextUpdater::OnFrame() {
    bool wasShown = std::exchange(isShown, ParentCanvasGroup && ParentCanvasGroup->opacity > 0);
    if (!isShown || wasShown || !IsSignedIn()) return;
    int earned = GameControl::Instance ? GameControl::Instance->CoinsCollected : 0;
    _levelText->SetText(Text(PlayerData.Level));
    _lightningText->SetText(Text(PlayerData.Energy, "/", TopBarUiNew::FullEnergy));
    _energyFillImage->fill = float(PlayerData.Energy) / TopBarUiNew::FullEnergy;
    _coinText->SetText(Text(PlayerData.Coins + earned));
    _diamondText->SetText(Text(PlayerData.Diamonds));
}

void MenuSpinnerWheelTopBarUI::OnFrame() {
    TopBarUiNew* bar = TopBarUiNew::Instance.Get();
    if (!bar) return;
    LevelText->SetText(bar->LevelText->GetText());
    EnergyText->SetText(bar->EnergyText->GetText());
    CoinText->SetText(bar->CoinText->GetText());
    DiamondText->SetText(bar->DiamondText->GetText());
    LevelFill->fill = bar->LevelFill->fill;
    EnergyFill->fill = bar->EnergyFill->fill;
    TimerEnergyText->SetActive(bar->TimerEnergyText->IsActiveSelf());
}
