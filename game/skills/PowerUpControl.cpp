#include "game/skills/PowerUpControl.h"

#include "engine/StartOver.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/combat/PlayerBehavior.h"
#include "game/services/Utility.h"
#include "game/skills/PowerUpConverter.h"
#include "game/stage/RunReport.h"

STARTS_OVER(PowerUpControl, _selectedPowerUps)

using GamesparksData::PlayerData;
using GamesparksData::SpentAmountOfDiamonds;

void PowerUpControl::SelectPowerUp(PowerUps kind, int price) {
    PlayerData.Diamonds -= price;
    SpentAmountOfDiamonds += price;
    _selectedPowerUps.push_back({kind});
}

void PowerUpControl::DeselectPowerUp(PowerUps kind, int price) {
    auto found = std::ranges::find(_selectedPowerUps, kind, &Choice::kind);
    if (found == _selectedPowerUps.end()) return;
    _selectedPowerUps.erase(found);
    PlayerData.Diamonds += price;
    SpentAmountOfDiamonds -= price;
}

void PowerUpControl::Refund() {
    PlayerData.Diamonds += std::exchange(SpentAmountOfDiamonds, 0);
    for (Choice& choice : _selectedPowerUps) choice.isRefunded = true;
}

void PowerUpControl::ResetPowerups() {
    Refund();
    _selectedPowerUps.clear();
}

void PowerUpControl::ActivateAllPowerups(PlayerBehavior& owner) {
    std::vector<PowerUps> paid;
    for (const Choice& choice : std::exchange(_selectedPowerUps, {}))
        if (!choice.isRefunded) paid.push_back(choice.kind);
    if (!paid.empty()) PowerUpConverter::Instance->ActivatePowerUps(paid, owner);
}

void PowerUpControl::StartRun(Ref<PlayerBehavior> hero) {
    if (!GamesparksManager::CanSend()) Refund();  // the power-ups can't be paid for now
    ActivateAllPowerups(*hero);
    int price = std::exchange(SpentAmountOfDiamonds, 0);
    if (price == 0) return;
    auto pay = [price] {
        RunReport::Pay(RunReport::Price(CurrencyType::Diamond, price, "POWERUP_PURCHASE"));
    };
    Utility::DelayByFrames(pay, 1, hero);  // by then, the saved run includes the power-ups
}
