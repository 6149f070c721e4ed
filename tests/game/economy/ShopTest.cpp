// What the shop sells for gems, as impatient or poor players use it.
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/ScrollView.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/economy/rewards/ChestControllerAlternate.h"
#include "game/economy/rewards/GenericRewardManager.h"
#include "game/economy/shop/PriceTag.h"
#include "game/economy/shop/ShopScreenController.h"
#include "game/platform/AdLimits.h"
#include "tests/game/menu/Menu.h"

using GamesparksData::GameSettingsGS;
using GamesparksData::PlayerData;
using GamesparksData::UserData;

namespace {
class Shop : public Menu {
public:
    explicit Shop(bool isRich = true) {
        if (isRich) {
            backend->Connect("Preview", "");  // where cheats are allowed
            Give(GenericRewardType::Diamond, 5000);
        } else {
            GamesparksCommonRequests::DebitCurrency(CurrencyType::Diamond, PlayerData.Diamonds, "",
                                                    UserData::CreditDebitCurrencyResponse);
        }
        Open();
    }
    static void Give(GenericRewardType type, int amount) {
        GenericRewardManager::Instance->GiveReward(type, amount, "CHEAT");
        AdvanceFrames(2);
    }
    static void Open() {
        Tap("Navigation/Row/Shop");
        AdvanceFrames(60);
    }
    static SceneObject& Part(const std::string& path) {
        return *Scenes::Find("ShopScreen")->FindChild("Body/List/Content/" + path);
    }
    static ScrollView& List() { return *Scenes::Find("ShopScreen")->GetInChildren<ScrollView>(); }
    static void Press(const std::string& path) { Part(path).Get<Button>()->Click(); }
    static void PressCrate(const std::string& card) {
        for (const char* button : {"/Buy", "/WithKey", "/Video"})
            if (Part(card + button).IsActiveSelf()) return Press(card + button);
    }
    std::vector<std::string> Bought() const {
        std::vector<std::string> goods;
        for (const Json& purchase : Sent("BUY_VIRTUAL_GOOD"))
            goods.push_back(purchase["DATA"]["VG_SHORT_CODE"].Text());
        return goods;
    }

    // ---- the chest screen ----
    static SceneObject& Chest(const char* path) {
        return *ChestControllerAlternate::Instance->object->FindChild(path);
    }
    static bool IsChestThere() { return Chest("Screen").IsActive(); }
    static void OpenChest() {
        AdvanceFrames(40);
        Tap("ChestScreen/Screen/Open");
        AdvanceFrames(200);
    }
    static void LeaveChest() {
        Tap("ChestScreen/Screen/Buttons/Close");
        AdvanceFrames(60);
        CHECK_FALSE(IsChestThere());
    }
    static std::string NextPrice() {
        SceneObject& again = Chest("Screen/Buttons/Again");
        auto textOf = [&](const char* path) {
            return again.FindChild(path)->Get<Label>()->GetText();
        };
        if (again.FindChild("Key")->IsActiveSelf()) return textOf("Key/Text");
        bool isDiscounted = again.FindChild("Gems/Old")->IsActiveSelf();
        return (isDiscounted ? textOf("Gems/Old") + " " : "") + textOf("Gems/New");
    }
};

const std::string Common = "Crates/Single/Common", Epic = "Crates/Single/Epic";
}  // namespace

TEST_CASE("Crates use up keys first; bought ones cost less when opened one right after another") {
    using Words = std::vector<std::string>;
    struct {
        std::string card;
        int keys, paid;
        Words goods, nextPrices;
    } const chains[] = {
        {Common,
         0,
         30 + 25 + 25,
         {"VG_COMMON_CRATE", "VG_COMMON_CRATE_2", "VG_COMMON_CRATE_2"},
         {"X30 X25", "X30 X25", "X30 X25"}},
        {Common,
         2,
         30,
         {"VG_COMMON_CRATE_KEY", "VG_COMMON_CRATE_KEY", "VG_COMMON_CRATE"},
         {"FREE 1/1", "X30", "X30 X25"}},
        {Epic,
         0,
         150 + 135 + 120 + 120,
         {"VG_EPIC_CRATE", "VG_EPIC_CRATE_2", "VG_EPIC_CRATE_3", "VG_EPIC_CRATE_3"},
         {"X150 X135", "X135 X120", "X135 X120", "X135 X120"}},
        {Epic, 1, 150, {"VG_EPIC_CRATE_KEY", "VG_EPIC_CRATE"}, {"X150", "X150 X135"}},
        {"Crates/TenEpic",
         0,
         2000,
         {"VG_EPIC_CRATE_PACK", "VG_EPIC_CRATE_PACK"},
         {"X1000", "X1000"}},
    };
    for (auto& [card, keys, paid, goods, nextPrices] : chains) {
        CAPTURE(goods);
        Shop shop;
        for (int key = 0; key < keys; ++key)
            shop.Give(
                card == Epic ? GenericRewardType::EpicCrateKey : GenericRewardType::CommonChestKey,
                1);
        int gems = PlayerData.Diamonds;
        Words seen;
        shop.PressCrate(card);
        shop.OpenChest();
        for (size_t opened = 1;; ++opened) {
            seen.push_back(shop.NextPrice());
            if (opened == goods.size()) break;
            shop.Tap("ChestScreen/Screen/Buttons/Again");
            AdvanceFrames(200);
        }
        CHECK(shop.Bought() == goods);
        CHECK(seen == nextPrices);
        CHECK(PlayerData.Diamonds == gems - paid);

        PlayerData.Diamonds = 1;  // too little for one more
        shop.Tap("ChestScreen/Screen/Buttons/Again");
        AdvanceFrames(120);
        CHECK_FALSE(shop.IsChestThere());
        CHECK(shop.Bought() == goods);
        CHECK(PopupManager::Instance->InsufficientText->GetText() == "Not enough gems");
    }
}

TEST_CASE(
    "A crate is bought once, however often it is tapped, and can be retried after a timeout") {
    for (const std::string& card : {Common, Epic, std::string("Crates/TenEpic")}) {
        CAPTURE(card);
        Shop shop;
        shop.Give(GenericRewardType::CommonChestKey, 1);
        auto press = [&] {
            shop.PressCrate(card);
            shop.PressCrate(card);
            return shop.Bought().size();
        };
        CHECK(press() == 1);
        shop.OpenChest();

        shop.backend->isSlow = true;
        CHECK(press() == 2);
        shop.LeaveChest();
        AdvanceFrames(220);
        CHECK(press() == 2);
        AdvanceFrames(40);
        CHECK(press() == 3);
        shop.backend->isSlow = false;
        shop.backend->ReleaseReplies();
        shop.OpenChest();
        shop.LeaveChest();
        CHECK(press() == 4);
    }
}

TEST_CASE("A player with too few gems is taken to the gem offers, and nothing is sold unasked") {
    Shop shop(false);
    size_t offers = 0;
    for (PriceTag* price : Scenes::Find("ShopScreen")->GetAllInChildren<PriceTag>()) {
        Shop::List().SetPosition({0, 1});
        price->object->Get<Button>()->Click();
        AdvanceFrames(60);
        CHECK(Shop::List().Position().y < 1);
        CHECK(shop.Popup().empty());
        ++offers;
    }
    CHECK(offers == 9);
    CHECK(shop.Bought().empty());
    CHECK(shop.Sent("CURRENCY_CONVERSION").empty());

    PlayerData.Diamonds = 5000;  // on the client only: the backend still has none
    for (const std::string& card : {Epic, std::string("Crates/TenEpic")}) {
        shop.PressCrate(card);
        AdvanceFrames(60);
        ChestControllerAlternate::Instance->ShowScreen({ChestItem{}});  // a gift comes in between
        shop.OpenChest();
        CHECK_FALSE(shop.Chest("Screen/Buttons/Again").IsActive());
        shop.LeaveChest();
    }
    CHECK(shop.Bought().size() == 2);

    PlayerData.CrateKeys[0].Amount = 1;  // already spent according to the backend
    ShopScreenController::Instance->UpdateCrateButtonInterface();
    shop.PressCrate(Common);
    AdvanceFrames(5);
    CHECK_FALSE(Shop::Part(Common + "/WithKey").IsActive());  // no longer offered for a key
}

TEST_CASE("Coins need a confirmation and runes do not, and a double tap buys either only once") {
    Shop shop;
    int gems = PlayerData.Diamonds, coins = PlayerData.Coins, runes = PlayerData.ReviveRunes;
    for (auto& pack : GameSettingsGS.CoinPacks) {
        shop.Press(Text("Coins/Packs/", pack.CoinPack, "/Buy"));
        AdvanceFrames(20);
        CHECK(shop.Popup() == "BuyCoinPackPopup");
        auto* buy = Scenes::Find("BuyCoinPackPopup")->FindChild("Buttons/Buy")->Get<Button>();
        for (int tap = 0; tap < 2; ++tap) buy->Click();
        AdvanceFrames(5);
        CHECK(PlayerData.Coins == (coins += pack.Value));
        CHECK(PlayerData.Diamonds == (gems -= pack.Price));
    }
    struct {
        int amount, price;
    } const offers[] = {{1, 30}, {3, 80}, {5, 100}};
    for (int card = 1; auto [amount, price] : offers) {
        for (int tap = 0; tap < 2; ++tap) shop.Press(Text("Runes/Packs/", card, "/Buy"));
        AdvanceFrames(5);
        CHECK(PlayerData.ReviveRunes == (runes += amount));
        CHECK(PlayerData.Diamonds == (gems -= price));
        ++card;
    }
}

TEST_CASE("Two videos a day give coins, and one opens the crate that has become free") {
    Shop shop;
    int coins = PlayerData.Coins;
    SceneObject* button = &Shop::Part("Coins/Free/Buy");
    for (const char* left : {"2/2", "1/2", "0/2"}) {
        CHECK(button->GetInChildren<Label>()->GetText() == left);
        CHECK(button->Get<Button>()->isInteractable == (CoinShopAdLimit.GetRemainingAds() > 0));
        button->Get<Button>()->Click();
        AdvanceFrames(30);
    }
    CHECK(PlayerData.Coins == coins + 600);

    shop.now += 26 * Shop::Hour;
    shop.Restart();
    REQUIRE(shop.ReachMenu());
    AdvanceFrames(40);
    shop.Open();
    CHECK(Shop::Part("Coins/Free/Buy").GetInChildren<Label>()->GetText() == "2/2");
    CHECK(PlayerData.CommonCrateRewardTimerStarted == -1);
    CHECK(Shop::Part(Common + "/Video").IsActive());
    size_t owned = PlayerData.Inventory.size();
    shop.PressCrate(Common);
    AdvanceFrames(30);
    shop.OpenChest();
    CHECK(PlayerData.Inventory.size() == owned + 1);
    CHECK(PlayerData.CommonCrateRewardTimerStarted > 0);
    shop.LeaveChest();
    CHECK(Shop::Part(Common + "/Buy").IsActive());
}

TEST_CASE(
    "A link to the gem offers scrolls there from any page; otherwise the shop opens at its top") {
    Menu menu;
    auto scrollPosition = [] { return Shop::List().Position().y; };
    ShopScreenController::OpenDiamondOffers();
    AdvanceFrames(120);
    CHECK(scrollPosition() < 0.9f);
    menu.Tap("Navigation/Row/Equipment");
    AdvanceFrames(60);
    Shop::Open();
    CHECK(scrollPosition() == doctest::Approx(1));
}
