// The items that a character wears, with stats made for these tests.
#include <doctest/doctest.h>

#include "engine/SceneObject.h"
#include "game/backend/FileEncryptor.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/PlayerParameters.h"
#include "game/items/ItemManager.h"
#include "game/items/PlayerItemController.h"
#include "game/items/Stats.h"
#include "tests/game/backend/TestSession.h"

static int undoBalance = 0;
static void Undo(ItemController&, float) {
    ++undoBalance;
}
static const StatMethods testStats{{
    {"TestStat", "Damage",
     [](ItemStatStruct& stat, Item*, ItemController* controller, bool execute) {
         stat.desc = "more";
         if (!execute) return;
         auto& stats = *controller->object->Get<PlayerParameters>();
         stats.CurrentDamage += int(stat.val) + stats.CurrentDamage / 10;
         stats.CurrentHP = 1;
     }},
    {"TestStat", "Outside",
     [](ItemStatStruct&, Item* item, ItemController*, bool execute) {
         if (!execute) return;
         --undoBalance;
         for (int i = 0; i < 2; ++i) item->AddCustomRemoveAction({Undo, {}});  // counts only once
     }},
}};

namespace {
struct Wardrobe : TestSession {
    PlayerItemController* hero;
    PlayerParameters* stats;

    Wardrobe() {
        REQUIRE(ReachMenu());
        ItemManager::Instance->equippedItems.clear();
        SceneObject* object = Scenes::NewObject("Hero");
        stats = object->Add<PlayerParameters>();
        hero = object->Add<PlayerItemController>();
        stats->CurrentDamage = 100;
        stats->CurrentHP = 70;
        AdvanceFrame();
    }
    static std::shared_ptr<Item> Make(ItemEquipmentType slot, float damage, const char* id) {
        auto item = std::make_shared<EquipableItem>();
        item->itemEquipmentType = slot;
        item->LocalID = id;
        item->itemStats = {{.val = damage, .selClass = "TestStat", .selMethod = "Damage"},
                           {.selClass = "TestStat", .selMethod = "Outside"}};
        return item;
    }
};
}  // namespace

TEST_CASE("Whatever is put on or taken off, each worn item counts once, in the order of slots") {
    Wardrobe wardrobe;
    undoBalance = 0;
    auto cap = Wardrobe::Make(ItemEquipmentType::HEAD, 10, "cap");
    auto dome = Wardrobe::Make(ItemEquipmentType::HEAD, 30, "dome");
    auto boots = Wardrobe::Make(ItemEquipmentType::LEGS, 5, "boots");
    boots->Use(*wardrobe.hero);
    cap->Use(*wardrobe.hero);
    CHECK(wardrobe.stats->CurrentDamage == 137);  // 100 + 10 + 10, then 5 + 12
    cap->Use(*wardrobe.hero);
    dome->Use(*wardrobe.hero);
    CHECK(wardrobe.stats->CurrentDamage == 159);
    CHECK(FileEncryptor::GetString("EquippedItems") == R"(["boots","dome"])");
    cap->Remove(*wardrobe.hero);  // no longer worn
    CHECK(wardrobe.stats->CurrentDamage == 159);
    dome->Remove(*wardrobe.hero);
    boots->Remove(*wardrobe.hero);
    CHECK(wardrobe.stats->CurrentDamage == 100);
    CHECK(wardrobe.stats->CurrentHP == 70);
    CHECK(undoBalance == 0);
    CHECK(ItemManager::Instance->equippedItems.empty());
    CHECK(FileEncryptor::GetString("EquippedItems") == "[]");
}

TEST_CASE("A copy of a worn item has nothing to undo, and a description of its own") {
    Wardrobe wardrobe;
    auto cap = Wardrobe::Make(ItemEquipmentType::HEAD, 10, "cap");
    cap->Use(*wardrobe.hero);
    auto copy = std::static_pointer_cast<EquipableItem>(cap->GetCopy());
    CHECK(copy->RemoveItemActions.empty());
    copy->itemStats[0].desc = "other";
    CHECK(std::static_pointer_cast<EquipableItem>(cap)->itemStats[0].desc == "more");
}

TEST_CASE(
    "The hero wears the items listed in the profile, and a missing one leaves its slot empty") {
    Wardrobe wardrobe;
    GamesparksData::PlayerData.Inventory = {{110, "cap", 3, ItemEquipmentType::HEAD},
                                            {111, "other", 1, ItemEquipmentType::HEAD}};
    GamesparksData::PlayerData.Loadout = {"gone", "cap", "other"};
    REQUIRE(ItemManager::Instance->GetSavedItems());
    REQUIRE(ItemManager::Instance->equippedItems.size() == 1);
    CHECK(ItemManager::Instance->equippedItems[0]->LocalID == "cap");
    CHECK(ItemManager::Instance->equippedItems[0]->itemLevel == 3);
}

TEST_CASE("Blueprints of a slot add up, and spent ones do not come back at the next start") {
    Wardrobe wardrobe;
    GamesparksData::PlayerData.Scrolls = {{901, 0, ItemEquipmentType::HEAD},
                                          {902, 3, ItemEquipmentType::HANDS}};
    ItemManager& items = *ItemManager::Instance;
    REQUIRE(items.GetSavedItems());
    CHECK(items.ScrollCount(ItemEquipmentType::HEAD) == 0);
    auto gift = ItemManager::CreateItem(902);
    for (int count : {2, 0}) {  // 0 counts as one
        gift->Initialize(count);
        items.AddItem(*gift);
    }
    CHECK(items.ScrollCount(ItemEquipmentType::HANDS) == 6);
    gift->Initialize(4);  // the backend sends the total
    items.AddItemNoGamesparks(gift, false);
    CHECK(items.ScrollCount(ItemEquipmentType::HANDS) == 4);
}

TEST_CASE("Two items of the same kind have different IDs") {
    Wardrobe wardrobe;
    auto& owned = ItemManager::Instance->itemsInInventory;
    owned.clear();
    for (int i = 0; i < 2; ++i) ItemManager::CreateItem(110)->PickUp();
    REQUIRE(owned.size() == 2);
    CHECK(owned[0]->LocalID.size() == 36);
    CHECK(owned[0]->LocalID != owned[1]->LocalID);
    CHECK(std::ranges::count(wardrobe.backend->exchanges, "DT_ADD_TO_INVENTORY",
                             &RecordingBackend::Exchange::event) == 2);
}
