#include "game/menu/PowerUpControlUI.h"

#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/StartOver.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Image.h"
#include "engine/sound/Sound.h"
#include "game/backend/GamesparksData.h"
#include "game/economy/shop/PriceTag.h"
#include "game/economy/shop/ShopScreenController.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"
#include "game/skills/DescriptionController.h"
#include "game/skills/PowerUpControl.h"

DESCRIBE(PowerUpUI, Component, _powerUpImage, _price, _shownWhenSelected, OnPowerUpButtonClick)
DESCRIBE(PowerUpControlUI, Component, _powerUpsUI, descriptions)
STARTS_OVER(PowerUpControlUI, _powerUpsToOffer)

static constexpr int tiers = 3;

void PowerUpUI::SetData(const PowerUpInfo& powerUp, int price) {
    PowerUpEnum = powerUp.PowerUpEnum;
    _powerUpImage->sprite = powerUp.PowerUpIcon;
    _powerupPrice = price;
    _price->Set(CurrencyType::Diamond, price);
    Select(false);
}

void PowerUpUI::Select(bool isSelected) {
    IsAlreadySelected = isSelected;
    _price->object->SetActive(!isSelected);
    for (auto& part : _shownWhenSelected) part->SetActive(isSelected);
}

void PowerUpUI::OnPowerUpButtonClick() {
    if (IsAlreadySelected) {
        PowerUpControl::DeselectPowerUp(PowerUpEnum, _powerupPrice);
        return Select(false);
    }
    if (GamesparksData::PlayerData.Diamonds < _powerupPrice)
        return object->GetInParents<PowerUpControlUI>()->ShowShop();
    Sound::Play("EquipItem");
    PowerUpControl::SelectPowerUp(PowerUpEnum, _powerupPrice);
    Select(true);
    for (auto& part : _shownWhenSelected) CanvasMotion::Grow(*part);
}

void PowerUpControlUI::CheckContent(ContentReport& report) const {
    report.Check(_powerUpsUI.size() == tiers, "_powerUpsUI needs a card for each of three tiers");
}

void PowerUpControlUI::OnFirstFrame() {
    screen = object->Get<CustomScreen>();
    screen->shown.Add(this, &PowerUpControlUI::InitializeUI);
    if (screen->IsOpen()) InitializeUI();
}

// Refunds the choices, no matter how the popup was closed.
void PowerUpControlUI::OnFrame() {
    if (!screen->IsOpen()) PowerUpControl::Refund();
}
// If the offers still exist, no run has started, and the menu is closing for another reason.
void PowerUpControlUI::OnDestroy() {
    if (!_powerUpsToOffer.empty()) PowerUpControl::Refund();
}

void PowerUpControlUI::ResetPowerups() {
    _powerUpsToOffer.clear();
}

void PowerUpControlUI::PickOffers() {
    for (int tier = 1; tier <= tiers; ++tier) {
        std::vector<int> candidates;
        for (auto& [id, record] : GamesparksData::PowerUpConfigurationDataGS)
            if (record.Tier == tier && PowerUpConverter::Find(id)) candidates.push_back(id);
        if (!candidates.empty()) _powerUpsToOffer.push_back(Chance().Pick(candidates));
    }
}

// The price depends on the slot, not on the power-up.
static int PriceOf(size_t slot) {
    const std::vector<int>& prices = GamesparksData::PowerupPricesGS;
    return prices.empty() ? 0 : prices[std::min(slot, prices.size() - 1)];
}

void PowerUpControlUI::InitializeUI() {
    PowerUpControl::ResetPowerups();
    if (_powerUpsToOffer.empty()) PickOffers();
    for (size_t i = 0; i < _powerUpsUI.size(); ++i) {
        bool isOffered = i < _powerUpsToOffer.size();
        _powerUpsUI[i]->object->SetActive(isOffered);
        if (!isOffered) continue;
        int id = _powerUpsToOffer[i];
        _powerUpsUI[i]->SetData(*PowerUpConverter::Find(id), PriceOf(i));
        descriptions->SetDescription(int(i),
                                     LocalizationController::GetSingleText(Text("Powerup_", id)));
    }
}

void PowerUpControlUI::ShowShop() {
    StartRoutine(GoToShop());
}

Routine PowerUpControlUI::GoToShop() {
    PopupManager::Instance->HideAllPopups();
    PopupManager::Instance->ShowInsufficientDiamondsNotification();
    co_await Seconds(1);
    bool hasMovedOn = PopupManager::Instance->CurrentlyActivePopup();
    if (!hasMovedOn) ShopScreenController::OpenDiamondOffers();
}
