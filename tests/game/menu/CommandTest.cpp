#include "engine/canvas/Label.h"
#include "game/items/ItemManager.h"
#include "game/menu/ButtonControl.h"
#include "game/services/InGameEvents.h"
#include "tests/game/menu/Menu.h"

using GamesparksData::PlayerData;

static ButtonControl& Hub() {
    return *Scenes::FindFirst<ButtonControl>();
}
static int purchases;
static void CountPurchase() {
    ++purchases;
}

TEST_CASE("Menu offers can be bought with exactly their price, but not with one gem less") {
    struct {
        void (ButtonControl::*buy)();
        int price;
        const char* event;
        int dailyPurchases;
    } const offers[] = {{&ButtonControl::OnTicketDailyShopClick, 100, "CURRENCY_CONVERSION", 1},
                        {&ButtonControl::OnReviveRuneDailyShopClick, 150, "CURRENCY_CONVERSION", 1},
                        {&ButtonControl::OnCommonItemRewardClick, 20, "GENERATE_COMMON_ITEM", 0}};
    for (auto [buy, price, event, dailyPurchases] : offers) {
        CAPTURE(price);
        Menu menu;
        int tickets = PlayerData.Tickets;
        size_t items = ItemManager::Instance->itemsInInventory.size();
        InGameEvents::OnDailyShopPurchaseMade.Add(CountPurchase);
        purchases = 0;
        PlayerData.Diamonds = price - 1;
        (Hub().*buy)();
        AdvanceFrames(5);
        CHECK(menu.Sent(event).empty());
        CHECK(purchases == 0);

        PlayerData.Diamonds = price;
        (Hub().*buy)();
        AdvanceFrames(5);
        CHECK(menu.Sent(event).size() == 1);
        CHECK(purchases == dailyPurchases);
        if (price == 100) CHECK(PlayerData.Tickets == tickets + 5);
        if (price == 20) CHECK(ItemManager::Instance->itemsInInventory.size() == items + 1);
        if (price != 150) CHECK(PlayerData.Diamonds == 0);  // the backend's balance is only 100
        InGameEvents::OnDailyShopPurchaseMade.Remove(CountPurchase);
    }
}

TEST_CASE("A double tap buys only once, and the next purchase works after the reply") {
    struct {
        void (*buy)();
        const char* event;
        int dailyPurchases;
    } const offers[] = {
        {[] { Hub().OnTicketDailyShopClick(); }, "CURRENCY_CONVERSION", 1},
        {[] { Hub().OnReviveRuneDailyShopClick(); }, "CURRENCY_CONVERSION", 1},
        {[] { Hub().OnBuyEnergyButtonClick(true); }, "CURRENCY_CONVERSION", 0},
        {[] { Hub().OnCommonItemRewardClick(); }, "GENERATE_COMMON_ITEM", 0},
    };
    for (auto [buy, event, dailyPurchases] : offers) {
        Menu menu;
        InGameEvents::OnDailyShopPurchaseMade.Add(CountPurchase);
        purchases = 0;
        auto tapTwice = [&] {
            PlayerData.Diamonds = 1000;
            buy();
            AdvanceFrames(5);
            buy();
            return menu.Sent(event).size();
        };
        menu.backend->isSlow = true;
        CHECK(tapTwice() == 1);
        CHECK(purchases == dailyPurchases);
        menu.backend->isSlow = false;
        menu.backend->ReleaseReplies();
        CHECK(tapTwice() == 3);
        InGameEvents::OnDailyShopPurchaseMade.Remove(CountPurchase);
    }
}

TEST_CASE("A player with too few coins for a talent is offered the missing amount") {
    Menu menu;
    int price = GamesparksData::TalentLevelCostParametersGS.at(1).Price;
    PlayerData.Coins = price - 7;
    Hub().OnTalentLevelUpClick();
    AdvanceFrames(5);
    CHECK(menu.Popup() == "BuyMissingGoldPopup");
    SceneObject* popup = Scenes::Find("BuyMissingGoldPopup");
    bool isAmountShown = false;
    for (Label* label : popup->GetAllInChildren<Label>()) isAmountShown |= label->GetText() == "x7";
    CHECK(isAmountShown);
    menu.Tap("BuyMissingGoldPopup/Close");
    PlayerData.Coins = price;
    Hub().OnTalentLevelUpClick();
    CHECK(menu.Popup().empty());
}

TEST_CASE("Players can't use the developer cheats") {
    Menu menu;
    int gems = PlayerData.Diamonds;
    size_t items = PlayerData.Inventory.size(), chapters = PlayerData.LevelProgress.size();
    Hub().OnGetRich();
    Hub().OnUnlockItemsClick();
    Hub().UnlockAllChapters();
    AdvanceFrames(60);
    CHECK(PlayerData.Diamonds == gems);
    CHECK(PlayerData.Inventory.size() == items);
    CHECK(PlayerData.LevelProgress.size() == chapters);
    CHECK(menu.Popup().empty());
}
