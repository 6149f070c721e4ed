// Menu badges that show where there is something to do.
#include <doctest/doctest.h>

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Label.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/equipment/ItemPanelController.h"
#include "game/equipment/NotificationManager.h"
#include "game/items/ItemManager.h"
#include "game/menu/ScreenScroll.h"
#include "game/services/UINotification.h"
#include "tests/game/backend/TestSession.h"

using GamesparksData::PlayerData;
using Rules = NotificationManager;

namespace {
struct Badges : TestSession {
    Badges() {
        REQUIRE(ReachMenu());
        AdvanceFrames(5);
        ItemManager::Instance->itemsInInventory.clear();
        ItemManager::Instance->scrollItems.clear();
    }
    static std::shared_ptr<EquipableItem> Give(int kind, int level = 1) {
        static int given = 0;
        auto item = std::static_pointer_cast<EquipableItem>(ItemManager::CreateItem(kind));
        item->LocalID = Text("given", ++given);
        item->itemLevel = level;
        PlayerData.Inventory.push_back({kind, item->LocalID, level, item->itemEquipmentType});
        ItemManager::Instance->AddItemNoGamesparks(item, true);
        return item;
    }
    static void GiveBlueprints(int kind, int count) {
        auto scroll = std::static_pointer_cast<ScrollItem>(ItemManager::CreateItem(kind));
        scroll->count = count;
        ItemManager::Instance->AddItemNoGamesparks(scroll, false);
    }
    static bool IsShown(const char* badge) {
        Rules::RefreshAllNotifications();
        return EquipmentScreen::Instance->object->Root()->FindChild(badge)->IsActiveSelf();
    }
};
constexpr char equipmentTab[] = "Navigation/Row/Equipment/News/Badge";
constexpr char helmetBadge[] = "Pages/EquipmentScreen/Body/Stage/Helmet/Badge";
constexpr char helmetUpgrade[] = "Pages/EquipmentScreen/Body/Stage/Helmet/Upgrade";
constexpr char fuseButton[] = "Pages/EquipmentScreen/Body/Bag/Fuse/Badge";
}  // namespace

TEST_CASE("In the bag, an arrow marks items rarer and stronger than the one the hero wears") {
    Badges badges;
    auto common = badges.Give(110), rare = badges.Give(111), boots = badges.Give(511);
    auto marked = [] {
        Rules::RefreshAllNotifications();
        std::vector<std::shared_ptr<EquipableItem>> items;
        for (UI_Item* tile : EquipmentScreen::Instance->object->GetAllInChildren<UI_Item>())
            if (SceneObject* arrow = tile->object->FindChild("Better");
                arrow && arrow->IsActiveSelf())
                items.push_back(tile->item);
        return items;
    };
    CHECK(marked().empty());
    EquipmentScreen::Instance->PutOn(*common);
    CHECK(marked() == std::vector{rare});
    common->itemLevel = 10;  // a value of 103, while the rare one starts at 70
    CHECK(marked().empty());
    EquipmentScreen::Instance->PutOn(*rare);
    CHECK(marked().empty());
}

TEST_CASE("Badges show what can be worn, upgraded and fused") {
    Badges badges;
    CHECK_FALSE(badges.IsShown(equipmentTab));
    auto cap = badges.Give(110);
    CHECK(badges.IsShown(equipmentTab));
    CHECK(badges.IsShown(helmetBadge));
    EquipmentScreen::Instance->PutOn(*cap);
    CHECK_FALSE(badges.IsShown(equipmentTab));
    CHECK_FALSE(badges.IsShown(helmetBadge));

    int price = GamesparksData::ItemUpgradeParametersGS.at(1).Scrolls;
    badges.GiveBlueprints(901, price - 1);
    CHECK_FALSE(badges.IsShown(helmetUpgrade));
    badges.GiveBlueprints(901, price);
    CHECK(badges.IsShown(helmetUpgrade));
    CHECK(badges.IsShown(equipmentTab));
    ItemPanelController& panel = *EquipmentScreen::Instance->itemPanelController;
    panel.Open(cap, false);
    CHECK(panel.object->FindChild("Buttons/Upgrade/Badge")->IsActive());
    EquipmentScreen::Instance->TakeOff(*cap);
    CHECK_FALSE(badges.IsShown(helmetUpgrade));
    EquipmentScreen::Instance->PutOn(*cap);
    badges.GiveBlueprints(901, 1000);
    cap->itemLevel = ItemManager::MaxLevel(cap->_rarity);
    CHECK_FALSE(badges.IsShown(helmetUpgrade));
    CHECK_FALSE(badges.IsShown(equipmentTab));

    badges.Give(110);
    badges.Give(120);
    CHECK_FALSE(badges.IsShown(fuseButton));
    auto third = badges.Give(110);
    CHECK(badges.IsShown(fuseButton));
    CHECK(badges.IsShown(equipmentTab));
    CHECK(Rules::Check_CanFuse(*third));
    ItemManager::Instance->RemoveItem(third);
    CHECK_FALSE(badges.IsShown(fuseButton));
}

TEST_CASE("The shop's badge announces chests as soon as the shop is open") {
    Badges badges;
    PlayerData.CrateKeys = {{CrateType::Common, 1}};
    SceneObject* badge = Scenes::Find("Navigation")->FindChild("Row/Shop/News/Badge");
    for (bool isOpen : {false, true}) {
        ScreenScroll::Instance->Screen(0)->SetActive(isOpen);
        ScreenScroll::Instance->SetupScreens();
        Rules::RefreshAllNotifications();
        AdvanceFrames(5);
        CHECK(badge->IsActive() == isOpen);
    }
}

TEST_CASE("Items of the highest rarity cannot be fused") {
    Badges badges;
    for (int i = 0; i < 3; ++i) badges.Give(113);
    CHECK_FALSE(badges.IsShown(fuseButton));
}

TEST_CASE("Chests, talents and gifts have badges of their own") {
    Badges badges;
    struct Case {
        const char* kind;
        void (*change)();
        const char* shown;  // "" for no badge
    };
    const Case cases[] = {
        {"FreeCrateNotification",
         [] {
             PlayerData.CrateKeys = {{CrateType::Epic, 0}};
         },
         ""},
        {"FreeCrateNotification",
         [] {
             PlayerData.CrateKeys = {{CrateType::Epic, 1}};
         },
         "!"},
        {"CommonChestCountNotification",
         [] {
             PlayerData.CrateKeys = {{CrateType::Common, -2}, {CrateType::Epic, 3}};
         },
         ""},
        {"EpicChestCountNotification", [] {}, "3"},
        {"EpicChestPackCounNotification",
         [] {
             GamesparksData::GameSettingsGS.EpicCratePackPrice = 100;
             PlayerData.Diamonds = 99;
         },
         ""},
        {"EpicChestPackCounNotification", [] { PlayerData.Diamonds = 250; }, "2"},
        {"TalentsAvailableNotification",
         [] {
             PlayerData.Level = 3;
             PlayerData.AcquiredTalents = {{{}, 2, Talents::Attack, 2}, {{}, 3, Talents::MaxHP, 1}};
         },
         ""},
        {"TalentsAvailableNotification", [] { PlayerData.Level = 4; }, "!"},
        {"UnclaimedMapRewardsNotification",
         [] {
             PlayerData.LevelProgress = {{2, 3}};
         },
         ""},
        {"UnclaimedMapRewardsNotification",
         [] {
             PlayerData.LevelProgress = {{2, 4}};
         },
         "!"},
        {"UnclaimedMapRewardsNotification", [] { PlayerData.TakenMapRewards = {"Jungle_Boss"}; },
         ""},
        {"DailyGiftButtonNotification",
         [] {
             PlayerData.DailyGiftData.RewardUnlockStatus = {DailyGiftRewardStatus::Collected,
                                                            DailyGiftRewardStatus::Locked};
         },
         ""},
        {"DailyGiftButtonNotification",
         [] {
             PlayerData.DailyGiftData.RewardUnlockStatus.back() = DailyGiftRewardStatus::Unlocked;
         },
         "!"},
        {"QuestNotification",
         [] {
             PlayerData.DailyQuestProgress.DailyQuestStatus = {
                 {1, {}, DailyQuestStatus::RewardCollected}};
         },
         ""},
        {"QuestNotification",
         [] {
             PlayerData.DailyQuestProgress.DailyQuestStatus.push_back(
                 {2, {}, DailyQuestStatus::QuestDone});
         },
         "!"},
        {"DailyShopNotification",
         [] {
             PlayerData.DailyShopPurchase = {{0, 1000}};
         },
         ""},
        {"DailyShopNotification",
         [] {
             PlayerData.DailyShopPurchase = {{1, 1000}};
         },
         "!"},
    };
    for (const Case& test : cases) {
        CAPTURE(test.kind);
        test.change();
        SceneObject* button = Scenes::NewObject("Button", Scenes::Find("Canvas"));
        SceneObject* badge = Create(TemplateNamed("Badge"), button);
        badge->name = "Badge";
        button->Add(test.kind);
        AdvanceFrames(6);
        auto* text = badge->GetInChildren<Label>(true);
        CHECK((badge->IsActive() ? text->GetText() : "") == test.shown);
        button->Destroy();
    }
}
