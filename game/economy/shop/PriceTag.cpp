#include "game/economy/shop/PriceTag.h"

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/services/LocalizationController.h"

DESCRIBE(PriceTag, Component, currency, sign, setting, icon, label)

static constexpr const char* Icons[] = {"Gem", "Coin", "Energy", "Rune", "Ticket"};

void PriceTag::OnCreate() {
    ShowIcon();
    usualColor = label->color;
    outline = label->outlineColor;
    if (auto* button = object->GetInParents<Button>()) {
        button->clicked.Add(this, &PriceTag::OnPressed);
        button->ignoresHastyTaps = true;
    }
}

void PriceTag::CheckContent(ContentReport& report) const {
    bool isKnown = setting.empty() || WriteRecord(GamesparksData::GameSettingsGS).Has(setting);
    report.Check(isKnown, "the backend's settings have no price " + setting);
}

void PriceTag::OnFirstFrame() {
    if (setting.empty()) return;
    const Json price = WriteRecord(GamesparksData::GameSettingsGS)[setting];
    int amount = price.Size() > 0 ? price.Members().begin()->value.Int() : price.Int();
    if (amount > 0) Set(currency, amount);  // otherwise the price table hasn't arrived yet
}

void PriceTag::Set(CurrencyType newCurrency, int newAmount) {
    currency = newCurrency;
    ShowIcon();
    icon->object->SetActive(newAmount > 0);
    label->SetText(newAmount > 0 ? Text(sign, newAmount)
                                 : LocalizationController::GetSingleText("Chest_Button_Free"));
}

void PriceTag::ShowIcon() {
    if (icon) icon->sprite = Icons[int(currency)];
}

int PriceTag::Amount() const {
    const std::string& text = label->GetText();
    size_t digits = text.find_first_of("0123456789");
    return digits == text.npos ? 0 : std::atoi(text.c_str() + digits);
}

bool PriceTag::IsAffordable() const {
    return GamesparksData::UserData::GetCurrencyAmount(currency) >= Amount();
}

void PriceTag::OnPressed() {
    if (label->GetText().empty()) LogError(object->name, " shows no price");
    if (IsAffordable()) return;
    CanvasMotion::Shake(*icon->object);
    CanvasMotion::Shake(*label->object);
}

void PriceTag::OnLateFrame() {
    bool isTooExpensive = IsSignedIn() && !IsAffordable();
    label->color = isTooExpensive ? Color::FromHex(0xFF8A8A) : usualColor;
    label->outlineColor =
        isTooExpensive ? Color::FromHex(0x4A1030) : outline;  // for contrast on green
}
