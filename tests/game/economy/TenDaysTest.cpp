// What a player gets day by day just by waiting and looking in at noon.
#include <ostream>

#include "engine/Steps.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/economy/shop/ShopScreenController.h"
#include "game/economy/shop/StarterPackPopup.h"
#include "game/services/MenuCover.h"
#include "standins/Ping.h"
#include "tests/game/menu/Menu.h"

using GamesparksData::PlayerData;
using GamesparksData::UserData;

namespace {
struct Purse {
    int coins = 0, gems = 0, energy = 0, tickets = 0, blueprints = 0, items = 0;
    bool operator==(const Purse&) const = default;
};
std::ostream& operator<<(std::ostream& out, const Purse& purse) {
    return out << purse.coins << " coins, " << purse.gems << " gems, " << purse.energy
               << " energy, " << purse.tickets << " tickets, " << purse.blueprints
               << " blueprints, " << purse.items << " items";
}

class Visitor : public Menu {
public:
    Visitor() { PingService::Instance = &network; }
    ~Visitor() { PingService::Instance = nullptr; }
    void RestartGame() {
        Restart();
        REQUIRE(ReachMenu());
        AdvanceFrames(100);
    }
    void ResumeNextDay() {
        Steps::NotifyPause(true);
        now += Day;
        Steps::NotifyPause(false);
        AdvanceFrames(100);
    }

    static Purse Owned() {
        int blueprints = 0;
        for (auto& stack : PlayerData.Scrolls) blueprints += stack.Count;
        return {PlayerData.Coins,   PlayerData.Diamonds, PlayerData.Energy,
                PlayerData.Tickets, blueprints,          int(PlayerData.Inventory.size())};
    }
    // Returns what `take` gains the player, after tapping through all reward screens.
    template <class Action>
    static Purse MeasureGain(Action take) {
        Purse before = Owned();
        take();
        AdvanceFrames(90);
        for (int tap = 0; tap < 5 && MenuCover::IsMenuCovered; ++tap)
            for (const char* next : {"RewardScreen/Screen/Close", "ChestScreen/Screen/Open",
                                     "ChestScreen/Screen/Buttons/Close"}) {
                Tap(next);
                AdvanceFrames(60);
            }
        CHECK_FALSE(MenuCover::IsMenuCovered);
        Purse now = Owned();
        return {now.coins - before.coins,           now.gems - before.gems,
                now.energy - before.energy,         now.tickets - before.tickets,
                now.blueprints - before.blueprints, now.items - before.items};
    }
    static Purse TakeGift() {
        return MeasureGain([] {
            if (Popup() != "DailyGiftScreen") Tap("WorldScreen/Left/GiftButton");
            AdvanceFrames(30);
            for (int day = 1; day <= 7; ++day) Tap(Text("DailyGiftScreen/Days/", day).c_str());
        });
    }
    static Purse TakeFreeDeal() {
        return MeasureGain([] {
            PopupManager::Instance->ShowPopup("DailyShopPopup");
            AdvanceFrames(30);
            Tap("DailyShopPopup/Deals/0/Buy");
        });
    }
    static Purse OpenChest(void (ShopScreenController::*open)()) {
        return MeasureGain([open] { (ShopScreenController::Instance.Get()->*open)(); });
    }
    static void SpendAll(CurrencyType currency) {
        GamesparksCommonRequests::DebitCurrency(currency, UserData::GetCurrencyAmount(currency),
                                                "PLAY", UserData::CreditDebitCurrencyResponse);
        AdvanceFrames(2);
    }

private:
    LocalPing network;
};
}  // namespace

TEST_CASE("Each of ten days brings its gift, full energy, free chests and a new deal, once") {
    const Purse gifts[] = {{.coins = 200}, {.gems = 10},      {.energy = 10}, {.tickets = 2},
                           {.coins = 500}, {.blueprints = 5}, {.items = 1}};
    constexpr Purse nothing, item{.items = 1};
    Visitor visitor;
    int deals = 0;
    for (int day = 0; day < 10; ++day) {
        CAPTURE(day);
        if (day % 2 == 0) {
            visitor.now += day > 0 ? Visitor::Day : 0;
            visitor.RestartGame();
        } else {
            visitor.ResumeNextDay();
        }
        CHECK(PlayerData.Energy >= 20);
        CHECK(PlayerData.Tickets >= 2);
        CHECK(visitor.TakeGift() == gifts[day % 7]);
        CHECK(visitor.TakeFreeDeal() == Purse{.coins = 100});
        CHECK(std::exchange(deals, GamesparksData::ActiveOffer) != GamesparksData::ActiveOffer);
        for (auto open : {&ShopScreenController::OnCommonCrateBuyClick,
                          &ShopScreenController::OnEpicCrateBuyClick})
            if (day > 0) CHECK(visitor.OpenChest(open) == item);

        CHECK(visitor.TakeGift() == nothing);
        CHECK(visitor.TakeFreeDeal() == nothing);
        PopupManager::Instance->HideAllPopups();
        visitor.SpendAll(CurrencyType::Energy);
        visitor.SpendAll(CurrencyType::Ticket);

        if (day == 4) Scenes::FindFirst<StarterPackPopup>(true)->OnXButtonClick();
        AdvanceFrames(5);
        CHECK(StarterPackPopup::IsInShop() == (day == 4 || day == 5));
    }
}
