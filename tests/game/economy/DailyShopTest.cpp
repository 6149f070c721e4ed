// The daily deals.
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "game/items/ItemManager.h"
#include "game/services/MenuCover.h"
#include "tests/TestDisk.h"
#include "tests/game/menu/Menu.h"

using GamesparksData::PlayerData;

namespace {
struct Deals : Menu {
    explicit Deals(int coins) {
        AddGems(1000);
        GenericRewardManager::Instance->GiveReward(GenericRewardType::Coin, coins, "CHEAT");
        PopupManager::Instance->ShowPopup("DailyShopPopup");
        AdvanceFrames(40);
    }
    static SceneObject* Deal(int number) {
        return Scenes::Find("DailyShopPopup")->FindChild(Text("Deals/", number));
    }
    static std::string Left(int number) {
        return Deal(number)->FindChild("Left")->Get<Label>()->GetText();
    }
    static void Buy(int number, int taps = 1) {  // one tap per frame
        for (; taps > 0; --taps) {
            Deal(number)->FindChild("Buy")->Get<Button>()->Click();
            AdvanceFrame();
        }
        AdvanceFrames(8);
    }
    static int Blueprints() {
        int count = 0;
        for (auto& scrolls : ItemManager::Instance->scrollItems) count += scrolls->count;
        return count;
    }
    static const GamesparksData::DailyShopOffer& Offer(int number) {
        return GamesparksData::DailyShopProductsGS.at(GamesparksData::ActiveOffer)
            .Offers.at(size_t(number));
    }
    static bool HasBadge() {
        return Scenes::Find("WorldScreen")->FindChild("Left/DealsButton/Badge")->IsActiveSelf();
    }
};
}  // namespace

TEST_CASE("Each daily deal costs its price and delivers its goods, until it is sold out") {
    Deals shop(1000);
    for (int day = 0; day < 2; ++day) {
        for (int number = 0; number < 4; ++number) {
            const GamesparksData::DailyShopOffer& offer = shop.Offer(number);
            CAPTURE(day);
            CAPTURE(number);
            for (int left = offer.DailyAvailableAmount; left >= 0; --left) {
                CHECK(shop.Left(number) == Text("Left today: ", left));
                int coins = PlayerData.Coins, gems = PlayerData.Diamonds;
                int blueprints = shop.Blueprints();
                size_t items = PlayerData.Inventory.size();
                shop.Buy(number, left > 1 ? 1 : 5);
                int bought = left > 0;
                bool costsCoins = offer.CurrencyType == CurrencyType::Coins;
                bool bringsCoins = offer.RewardType == GenericRewardType::Coin;
                bool bringsBlueprints = offer.RewardType == GenericRewardType::Blueprint;
                CHECK(PlayerData.Coins - coins ==
                      bought * (bringsCoins * offer.Amount - costsCoins * offer.Price));
                CHECK(gems - PlayerData.Diamonds == bought * !costsCoins * offer.Price);
                CHECK(shop.Blueprints() - blueprints == bought * bringsBlueprints * offer.Amount);
                CHECK(PlayerData.Inventory.size() - items ==
                      size_t(bought * !bringsCoins * !bringsBlueprints));
            }
        }
        CHECK_FALSE(shop.HasBadge());
        int product = GamesparksData::ActiveOffer;
        shop.now += shop.Day;
        GamesparksData::ServerTime += shop.Day;
        AdvanceFrames(11 * 60);
        CHECK(shop.HasBadge());
        CHECK(GamesparksData::ActiveOffer != product);
    }
}

TEST_CASE("The buttons of deals that are sold out at the same time all turn dark") {
    Deals shop(1000);
    std::vector<int> lastOnes;
    for (int number = 0; number < 4; ++number)
        if (shop.Offer(number).DailyAvailableAmount == 1) lastOnes.push_back(number);
    REQUIRE(lastOnes.size() > 1);
    auto buttonOf = [&](int number) { return shop.Deal(number)->FindChild("Buy")->Get<Button>(); };
    for (int number : lastOnes) buttonOf(number)->Click();
    AdvanceFrames(8);
    for (int number : lastOnes) {
        CHECK(shop.Left(number) == "Left today: 0");
        CHECK_FALSE(buttonOf(number)->isInteractable);
    }
}

TEST_CASE("Tapping on quickly after a purchase doesn't buy again") {
    for (int gap : {6, 9, 12, 15, 18, 21}) {
        Deals shop(1000);
        CAPTURE(gap);
        std::string rest = Text("Left today: ", shop.Offer(1).DailyAvailableAmount - 1);
        bool wasCovered = false;
        for (int after = 0; after < 45;) {
            Input::PostTap("DailyShopPopup/Deals/1/Buy");
            AdvanceFrames(gap);
            wasCovered |= MenuCover::IsMenuCovered;
            if (wasCovered && !MenuCover::IsMenuCovered) after += gap;
        }
        CHECK(shop.Left(1) == rest);
    }
}

TEST_CASE("A deal bought right after midnight counts as bought once the new deals appear") {
    Deals shop(1000);
    shop.now += shop.Day;
    GamesparksData::ServerTime += shop.Day;
    shop.Buy(0);
    AdvanceFrames(11 * 60);
    CHECK(shop.Left(0) == Text("Left today: ", shop.Offer(0).DailyAvailableAmount - 1));
}

TEST_CASE("A payment for yesterday's deal, made right after midnight, survives a restart") {
    for (int day = 0; day < 2; ++day) {
        Deals shop(1000);
        shop.now += day * shop.Day;
        GamesparksData::ServerTime += day * shop.Day;
        AdvanceFrames(11 * 60);
        shop.now += shop.Day;
        GamesparksData::ServerTime += shop.Day;
        shop.Buy(1);
        int coins = PlayerData.Coins, gems = PlayerData.Diamonds;
        shop.Restart();
        REQUIRE(shop.ReachMenu());
        CHECK(PlayerData.Coins == coins);
        CHECK(PlayerData.Diamonds == gems);
    }
}

TEST_CASE("A deal paid for while the disk is full is delivered as soon as there is room") {
    Deals shop(1000);
    int deal = 0;
    while (shop.Offer(deal).RewardType != GenericRewardType::Blueprint) ++deal;
    int blueprints = shop.Blueprints();
    TestDisk disk(shop.folder);
    disk.isFull = true;
    shop.Buy(deal);
    disk.isFull = false;
    AdvanceFrames(70);
    CHECK(shop.Blueprints() == blueprints + shop.Offer(deal).Amount);
    CHECK(shop.Left(deal) == Text("Left today: ", shop.Offer(deal).DailyAvailableAmount - 1));
}

TEST_CASE("A player who cannot afford a deal is offered the missing coins, and pays nothing") {
    Deals shop(0);
    while (shop.Offer(1).CurrencyType != CurrencyType::Coins) {
        shop.now += shop.Day;
        GamesparksData::ServerTime += shop.Day;
        AdvanceFrames(11 * 60);
    }
    int coins = PlayerData.Coins;
    REQUIRE(coins < shop.Offer(1).Price);
    shop.Buy(1);
    CHECK(shop.Popup() == "BuyMissingGoldPopup");
    CHECK(PlayerData.Coins == coins);
    CHECK(shop.Left(1) == Text("Left today: ", shop.Offer(1).DailyAvailableAmount));
}
