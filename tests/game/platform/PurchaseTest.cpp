#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "game/economy/shop/StarterPackPopup.h"
#include "game/items/ItemManager.h"
#include "game/menu/NavigationControl.h"
#include "game/platform/IAPManager.h"
#include "game/services/Loader.h"
#include "game/services/MenuCover.h"
#include "game/stage/SceneControl.h"
#include "standins/device/DeviceStore.h"
#include "tests/game/menu/Menu.h"

using GamesparksData::PlayerData;

namespace {
struct Shop : Menu {
    Shop() {
        services.device.options.isUnattended = false;
        Open();
    }
    static void Open() {
        NavigationControl::Instance->OnNavigationButtonClicked(0);
        AdvanceFrames(60);
    }

    void RestartGame() {
        Restart();
        REQUIRE(ReachMenu());
        Open();
    }
    static SceneObject* Part(const std::string& path) {
        return Scenes::Find("ShopScreen")->FindChild("Body/List/Content/" + path);
    }
    static void Choose(const std::string& part) {
        Part(part + "/Buy")->Get<Button>()->Click();
        AdvanceFrames(3);
    }
    static DeviceStore* Dialog() { return Scenes::FindFirst<DeviceStore>(); }
    static void Buy(const std::string& pack) {
        Choose(pack);
        REQUIRE(Dialog());
        Tap("DeviceStore(Clone)/Panel/Buy");
        AdvanceFrames(90);
    }
    static bool IsCovered() { return Loader::Instance->object->Get<CanvasGroup>()->blocksTouches; }
};
}  // namespace

TEST_CASE("Purchased gems arrive exactly once, wherever the game is killed on the way") {
    constexpr int dialogFrames = 72;  // frames until the store's dialog closes after a purchase
    for (int frames : {0, dialogFrames - 1, dialogFrames, dialogFrames + 1, dialogFrames + 2,
                       dialogFrames + 3}) {
        CAPTURE(frames);
        Shop shop;
        int before = PlayerData.Diamonds;
        Shop::Choose("Gems/Packs/3");
        REQUIRE(Shop::Dialog());
        shop.backend->isSlow = frames > dialogFrames + 2;  // the backend's answer never arrives
        Shop::Dialog()->Buy();
        AdvanceFrames(frames);
        for (int start = 0; start < 2; ++start) {
            shop.RestartGame();
            CHECK(PlayerData.Diamonds == before + 500);
        }
        CHECK(shop.Sent("TRANSACTION").empty());  // the store has no open purchase left
    }
}

TEST_CASE("Gems paid for while the connection drops arrive once it is back") {
    Shop shop;
    int before = PlayerData.Diamonds;
    Shop::Choose("Gems/Packs/1");
    REQUIRE(Shop::Dialog());
    Shop::Dialog()->Buy();
    InternetConnectionCheck::HasInternet = false;
    AdvanceFrames(90);
    CHECK(PlayerData.Diamonds == before);
    InternetConnectionCheck::HasInternet = true;
    AdvanceFrames(5);
    CHECK(PlayerData.Diamonds == before + 80);
    CHECK_FALSE(Shop::IsCovered());
}

TEST_CASE("Of two pending purchases, the one refused isn't lost when the other goes through") {
    Shop shop;
    int before = PlayerData.Diamonds;
    shop.backend->failsAlways = true;
    Shop::Buy("Gems/Packs/1");
    Shop::Buy("Gems/Packs/2");
    CHECK_FALSE(Shop::IsCovered());
    CHECK(PlayerData.Diamonds == before);

    shop.Restart();
    REQUIRE(shop.ReachMenu());
    shop.backend->failsOnce = true;
    AdvanceFrames(60);
    CHECK(PlayerData.Diamonds == before + 250);
    shop.RestartGame();
    CHECK(PlayerData.Diamonds == before + 250 + 80);
}

TEST_CASE("A late purchase doesn't disturb the one being paid for") {
    Shop shop;
    GamesparksData::UserData before = PlayerData;
    shop.backend->failsAlways = true;
    Shop::Buy("Gems/Packs/1");
    shop.backend->failsAlways = false;
    PopupManager::Instance->ShowPopup("StarterPackPopup");
    AdvanceFrames(20);
    Shop::Tap("StarterPackPopup/Buttons/Buy");
    REQUIRE(Shop::Dialog());
    IAPManager::Instance->Init();  // the store reports the first purchase again
    AdvanceFrames(5);
    CHECK(PlayerData.Diamonds == before.Diamonds + 80);
    Shop::Dialog()->Buy();
    AdvanceFrames(90);
    CHECK(PlayerData.Diamonds == before.Diamonds + 80 + 300);
    CHECK(PlayerData.Coins == before.Coins + 2000);
}

TEST_CASE("A purchase confirmed during a run doesn't change the hero's revives") {
    Shop shop;
    PopupManager::Instance->ShowPopup("StarterPackPopup");
    AdvanceFrames(20);
    shop.backend->failsAlways = true;
    Shop::Tap("StarterPackPopup/Buttons/Buy");
    REQUIRE(Shop::Dialog());
    Shop::Dialog()->Buy();
    AdvanceFrames(90);
    shop.backend->failsAlways = false;
    PopupManager::Instance->HideAllPopups();
    NavigationControl::Instance->OnNavigationButtonClicked(2);
    AdvanceFrames(60);
    shop.PressPlay();
    AdvanceFrames(60);
    REQUIRE(SceneControl::CurrentScene == 1);
    PlayerData.RemainingRevives = 2;
    IAPManager::Instance->Init();  // the store reports the purchase again
    AdvanceFrames(5);
    CHECK(PlayerData.HasPurchasedStarterPack);
    CHECK(PlayerData.RemainingRevives == 2);
}

TEST_CASE("Rewards of late purchases are shown one after the other") {
    Shop shop;
    shop.backend->failsAlways = true;
    for (const char* pack : {"Gems/Packs/1", "Gems/Packs/2"}) Shop::Buy(pack);
    shop.Restart();
    REQUIRE(shop.ReachMenu());
    AdvanceFrames(90);
    for (const char* gems : {"x80", "x250"}) {
        SceneObject* card = Scenes::Find("RewardScreen")->FindChild("Screen/Reward");
        CHECK(card->FindChild("Amount")->Get<Label>()->GetText() == gems);
        Shop::Tap("RewardScreen/Screen/Close");
        AdvanceFrames(60);
    }
    CHECK_FALSE(MenuCover::IsMenuCovered);
}

TEST_CASE("An unpaid purchase changes nothing, and the shop stays usable") {
    Shop shop;
    int before = PlayerData.Diamonds;
    Shop::Part("Gems/Packs/2/Buy")->Get<Button>()->Click();
    Shop::Choose("Gems/Packs/1");
    CHECK(Scenes::FindAll<DeviceStore>().size() == 1);
    Shop::Tap("DeviceStore(Clone)/Panel/Cancel");
    CHECK_FALSE(Shop::IsCovered());

    shop.services.device.options = {
        .isUnattended = true, .answers = {"NO", "CLOSED"}, .answerTime = 0};
    for (int i = 0; i < 2; ++i) {
        Shop::Choose("Gems/Packs/1");
        AdvanceFrames(5);
        CHECK_FALSE(Shop::IsCovered());
    }
    CHECK(shop.Sent("TRANSACTION").empty());
    shop.backend->SetAvailable(false);
    AdvanceFrames(200);
    Shop::Choose("Gems/Packs/1");
    CHECK_FALSE(Shop::IsCovered());
    shop.backend->SetAvailable(true);
    AdvanceFrames(200);
    Shop::Choose("Gems/Packs/1");
    AdvanceFrames(5);
    CHECK(PlayerData.Diamonds == before + 80);
}

TEST_CASE("A store that fails to start is retried at growing intervals") {
    Shop shop;
    std::string file = shop.folder + "/store/purchases.json";
    WriteFile(file, "no purchases");
    shop.RestartGame();
    AdvanceFrames(30 * 60);
    CHECK_FALSE(IAPManager::IsInitialized());
    CHECK(shop.Popup() == "ShopInitPopup");
    CHECK(std::ranges::count_if(shop.log.lines, [](const std::string& line) {
              return line.find("Initilization FAILED") != line.npos;
          }) == 5);  // after 0, 1, 3, 7 and 15 seconds
    DeleteFile(file);
    Shop::Tap("ShopInitPopup/Ok");
    AdvanceFrames(90);
    CHECK(IAPManager::IsInitialized());
    CHECK(shop.Popup() == "");
}

TEST_CASE("Prices are converted to the smallest unit of their currency") {
    Shop shop;
    struct {
        const char *currency, *price;
        int smallestUnits;
    } prices[] = {{"EUR", "1.99", 199}, {"EUR", "20", 2000},    {"USD", "0.1", 10},
                  {"JPY", "650", 650},  {"BHD", "1.005", 1005}, {"gold", "5", 0}};
    for (auto& [currency, price, smallestUnits] : prices) {
        CAPTURE(currency);
        CHECK(IAPManager::Instance->ConvertCurrency(currency, price) == smallestUnits);
    }
}

TEST_CASE(
    "The starter pack stays in the shop until bought, arrives complete, and is sold only once") {
    Shop shop;
    auto isInShop = [] { return Shop::Part("StarterPack")->IsActiveSelf(); };
    auto text = [](const char* part) { return Shop::Part(part)->Get<Label>()->GetText(); };
    CHECK_FALSE(isInShop());
    for (int menu = 0; menu < 2; ++menu) {  // the second time, the store is already initialised
        CHECK(Scenes::Find("StarterPackPopup")->FindChild("Rewards")->Children().size() == 5);
        Scenes::Load("MenuScene");
        AdvanceFrames(60);
    }
    PopupManager::Instance->ShowPopup("StarterPackPopup");
    AdvanceFrames(20);
    Shop::Tap("StarterPackPopup/Close");
    CHECK(isInShop());
    shop.RestartGame();
    CHECK(isInShop());
    CHECK(text("StarterPack/Timer/Text") == "Ends in 24H 59M");
    Steps::NotifyPause(true);
    shop.now += 2 * Shop::Hour;
    Steps::NotifyPause(false);
    AdvanceFrames(5);
    CHECK(text("StarterPack/Timer/Text") == "Ends in 22H 59M");
    CHECK(text("StarterPack/Buy/Text") == "€ 4.99");

    ScrollItem found = *std::dynamic_pointer_cast<ScrollItem>(ItemManager::CreateItem(906));
    found.count = 3;
    ItemManager::AddScrollToGamesparks(found);
    AdvanceFrames(3);
    GamesparksData::UserData before = PlayerData;
    Shop::Choose("StarterPack");
    REQUIRE(Shop::Dialog());
    Shop::Dialog()->Buy();
    AdvanceFrames(90);
    CHECK_FALSE(isInShop());
    CHECK_FALSE(Shop::IsCovered());
    CHECK(PlayerData.Diamonds == before.Diamonds + 300);
    CHECK(PlayerData.Coins == before.Coins + 2000);
    CHECK(PlayerData.Loadout == before.Loadout);
    REQUIRE(PlayerData.Inventory.size() == before.Inventory.size() + 1);
    auto& items = ItemManager::Instance->itemsInInventory;
    const std::string& weapon = PlayerData.Inventory.back().LocalID;
    CHECK(std::ranges::count(items, weapon, [](auto& item) { return item->LocalID; }) == 1);
    CHECK(ItemManager::Instance->ScrollCount(ItemEquipmentType::WEAPON) == 3 + 10);

    shop.RestartGame();
    CHECK(PlayerData.HasPurchasedStarterPack);
    CHECK_FALSE(StarterPackPopup::IsInShop());
}
