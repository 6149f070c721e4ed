// Players who lack coins or tickets are offered the missing ones for gems.
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "game/economy/shop/MissingCurrency.h"
#include "tests/game/menu/Menu.h"

using GamesparksData::GameSettingsGS;
using GamesparksData::PlayerData;

TEST_CASE("Missing coins and tickets cost a rounded number of gems, at least one") {
    Menu menu;
    GameSettingsGS.OneDiamondValueInCoins = 100;
    GameSettingsGS.TicketPriceInDiamonds = 5;
    struct {
        MissingCurrencyPopup* popup;
        int missing;
        const char* price;
    } cases[] = {{MissingGoldPopup::Instance.Get(), 250, "x2"},
                 {MissingGoldPopup::Instance.Get(), 350, "x4"},
                 {MissingGoldPopup::Instance.Get(), 30, "x1"},
                 {MissingTicketsPopup::Instance.Get(), 2, "x10"}};
    for (auto& [popup, missing, expected] : cases) {
        popup->ShowPopup("", missing, "");
        CHECK(popup->object->FindChild("Buttons/Buy/Text")->Get<Label>()->GetText() == expected);
    }
}

TEST_CASE("Missing currency is bought only once, and buying coins must leave at least one gem") {
    Menu menu;
    struct {
        CurrencyType currency;
        int& owned;
        int gemsTooFew, gemsEnough;
    } cases[] = {{CurrencyType::Coins, PlayerData.Coins, 10, 11},
                 {CurrencyType::Ticket, PlayerData.Tickets, 19, 20}};
    for (auto& [currency, owned, gemsTooFew, gemsEnough] : cases) {
        int before = owned, price = before + (currency == CurrencyType::Coins ? 100 : 1);
        auto buy = [&, currency = currency](int gems) {
            PlayerData.Diamonds = gems;
            CHECK_FALSE(EnsureCanPay(currency, price));
            SceneObject* button = Scenes::Find(menu.Popup())->FindChild("Buttons/Buy");
            for (int taps = 0; taps < 2; ++taps) button->Get<Button>()->Click();
            CHECK(menu.Popup().empty());
            AdvanceFrames(5);
        };
        buy(gemsTooFew);
        CHECK(owned == before);
        buy(gemsEnough);
        CHECK(owned == price);
        CHECK(EnsureCanPay(currency, price));
        CHECK(menu.Popup().empty());
    }
}
