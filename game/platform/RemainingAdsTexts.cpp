#include "game/platform/RemainingAdsTexts.h"

#include "engine/Describe.h"
#include "engine/Scenes.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/platform/AdLimits.h"
#include "game/services/LocalizationController.h"

DESCRIBE(RemainingAdsText, Component, _adText)
DESCRIBE(RemainingAdsCoinShopText, RemainingAdsText)
DESCRIBE(RemainingAdsTextEnergy, RemainingAdsText)
DESCRIBE(RemainingAdsMaterialsText, RemainingAdsText)
DESCRIBE(RemainingAdsStageWheelText, RemainingAdsText)
DESCRIBE(RemainingAdsSpinningWheelText, RemainingAdsText)

void RemainingAdsText::OnEnable() {
    Scenes::loaded.Add(this, &RemainingAdsText::OnSceneLoaded);
    TranslateOnLanguageChangeControl::OnLanguageChanged.Add(this, &RemainingAdsText::UpdateText);
}
void RemainingAdsText::OnDisable() {
    Scenes::loaded.Remove(this, &RemainingAdsText::OnSceneLoaded);
    TranslateOnLanguageChangeControl::OnLanguageChanged.Remove(this, &RemainingAdsText::UpdateText);
}

void RemainingAdsText::Show(const std::string& text) {
    if (IsSignedIn()) _adText->SetText(text);
}

void RemainingAdsCoinShopText::UpdateText() {
    Show(CoinShopAdLimit.RemainingText());
    object->GetInParents<Button>()->isInteractable = CoinShopAdLimit.GetRemainingAds() > 0;
}

void RemainingAdsTextEnergy::UpdateText() {
    Show(Text(LocalizationController::GetSingleText("Energy_Popup_Remaining"), " ",
              EnergyAdLimit.GetRemainingAds()));
}

void RemainingAdsMaterialsText::UpdateText() {
    Show(MaterialsAdLimit.RemainingText());
    object->GetInParents<Button>()->isInteractable = MaterialsAdLimit.GetRemainingAds() > 0;
}

void RemainingAdsStageWheelText::UpdateText() {
    Show(Text(LocalizationController::GetSingleText("Wheel_Spin"), " ",
              EnergyAdLimit.RemainingText()));
}

void RemainingAdsSpinningWheelText::UpdateText() {
    Show(Text(LocalizationController::GetSingleText("Energy_Popup_Watch_Ad"), "\n",
              MenuSpinningWheelAdLimit.RemainingText()));
}
