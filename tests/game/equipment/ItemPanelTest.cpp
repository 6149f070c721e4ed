// The panel of a single item, for the player in content/players/rich.json.
#include <doctest/doctest.h>

#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "game/combat/PlayerParameters.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/equipment/ItemPanelController.h"
#include "game/items/ItemController.h"
#include "game/items/ItemManager.h"
#include "game/menu/ButtonControl.h"
#include "game/menu/ScreenScroll.h"
#include "game/services/InGameEvents.h"
#include "game/services/PopupManager.h"
#include "tests/NotifyingDisk.h"
#include "tests/game/backend/TestSession.h"

using GamesparksData::PlayerData;

namespace {
struct Panel : TestSession {
    explicit Panel(const std::function<void(Json& profile)>& change = {}) {
        Json player = *Content::Read("players", "rich");
        if (change) change(player["Profile"]);
        WriteFile(folder + "/backend/player.json", player.Write());
        RestartGame();
    }
    void RestartGame() {
        Restart();
        REQUIRE(ReachMenu());
        AdvanceFrames(5);
        ScreenScroll::Instance->SwipeOnButtonClickInstant(1);
    }
    void AdvanceFrames(int frames) const {
        while (frames-- > 0) AdvanceFrame();
    }
    SceneObject& Part(const char* path) const {
        SceneObject* part = Controller().object->FindChild(path);
        REQUIRE(part);
        return *part;
    }
    ItemPanelController& Controller() const {
        return *EquipmentScreen::Instance->itemPanelController;
    }
    void Open(ItemEquipmentType slot) const {
        EquipmentScreen::Instance->GetSlot(slot)->object->Get<Button>()->Click();
        AdvanceFrames(2);
    }
    void Press(const char* button) const {
        Part(Text("Buttons/", button).c_str()).Get<Button>()->Click();
    }
    bool CanPress(const char* button) const {
        SceneObject& part = Part(Text("Buttons/", button).c_str());
        return part.IsActive() && part.Get<Button>()->isInteractable;
    }
    std::string TextOf(const char* label) const { return Part(label).Get<Label>()->GetText(); }
    bool IsOpen() const {
        CustomScreen* popup = PopupManager::Instance->CurrentlyActivePopup();
        return popup && popup->object == Controller().object;
    }
    int UpgradeRequests() const {
        return int(std::ranges::count(backend->exchanges, "DT_LEVEL_UP_ITEM",
                                      &RecordingBackend::Exchange::event));
    }
    int Health() const {
        return EquipmentScreen::Instance->itemController->object->Get<PlayerParameters>()
            ->MaxHealth;
    }
};
}  // namespace

TEST_CASE("An upgrade waits for the backend's reply, happens once for a double tap, and is kept") {
    Panel panel;
    panel.Open(ItemEquipmentType::HEAD);
    CHECK(panel.TextOf("Level/Text") == "Level 5/25");
    CHECK(panel.TextOf("Cost/ScrollCount") == "14/6");
    CHECK(panel.TextOf("Cost/CoinCount") == "x250");
    int coins = PlayerData.Coins, health = panel.Health();

    panel.backend->isSlow = true;
    for (int taps = 0; taps < 2; ++taps) panel.Press("Upgrade");
    panel.AdvanceFrames(5);
    CHECK(panel.UpgradeRequests() == 1);
    CHECK(panel.TextOf("Level/Text") == "Level 5/25");
    CHECK(PlayerData.Coins == coins);
    panel.backend->isSlow = false;
    panel.backend->ReleaseReplies();
    CHECK(panel.TextOf("Level/Text") == "Level 6/25");
    CHECK(panel.TextOf("Cost/ScrollCount") == "8/7");
    CHECK(PlayerData.Coins == coins - 250);
    CHECK(panel.Health() == health + 15);
    CHECK(panel.Part("Shine").IsActive());
    CHECK(panel.CanPress("Upgrade"));

    panel.RestartGame();
    panel.Open(ItemEquipmentType::HEAD);
    CHECK(panel.TextOf("Level/Text") == "Level 6/25");
}

static std::vector<int> equippedIDs;

TEST_CASE("Items stay equipped or unequipped after a restart") {
    Panel panel;
    equippedIDs.clear();
    InGameEvents::OnItemEquipped.Add(+[](int id) { equippedIDs.push_back(id); });
    panel.Open(ItemEquipmentType::HEAD);
    panel.Press("Unequip");
    auto& items = ItemManager::Instance->itemsInInventory;
    auto boots = std::ranges::find(items, "r12", [](auto& item) { return item->LocalID; });
    panel.Controller().Open(std::static_pointer_cast<EquipableItem>(*boots), true);
    for (int taps = 0; taps < 2; ++taps) panel.Press("Equip");
    CHECK(equippedIDs == std::vector{520});
    InGameEvents::OnItemEquipped.Clear();

    // The same must hold if the game is killed at any moment while a run starts, which sends the
    // equipment to the backend.
    const std::string folder = panel.folder;
    std::vector<std::string> snapshots;
    auto saveSnapshot = [&] {
        snapshots.push_back(Text(folder, "-", snapshots.size()));
        std::filesystem::copy(folder, snapshots.back(), std::filesystem::copy_options::recursive);
    };
    saveSnapshot();
    {
        NotifyingDisk disk(saveSnapshot);
        Scenes::FindFirst<ButtonControl>()->OnPlayButtonClick();
        panel.AdvanceFrames(5);
    }
    for (const std::string& snapshot : snapshots) {
        panel.folder = snapshot;
        panel.RestartGame();
        CHECK_FALSE(ItemManager::Instance->FindEquipped(ItemEquipmentType::HEAD));
        CHECK(ItemManager::Instance->FindEquipped(ItemEquipmentType::LEGS)->LocalID == "r12");
        std::filesystem::remove_all(snapshot);
    }
    panel.folder = folder;
}

TEST_CASE("A late reply copes with a panel that has been closed or shows another item") {
    Panel panel;
    panel.Open(ItemEquipmentType::HEAD);
    panel.backend->isSlow = true;
    panel.Press("Upgrade");
    panel.AdvanceFrames(2);
    SUBCASE("closed") {
        PopupManager::Instance->HideAllPopups();
        panel.backend->heldReplies.at(0)();
        CHECK_FALSE(panel.IsOpen());
    }
    SUBCASE("another item") {
        panel.Open(ItemEquipmentType::WEAPON);
        std::string level = panel.TextOf("Level/Text");
        CHECK_FALSE(panel.CanPress("Upgrade"));  // only one upgrade at a time
        panel.backend->heldReplies.at(0)();
        CHECK(panel.TextOf("Level/Text") == level);
        CHECK_FALSE(panel.Part("Shine").IsActive());  // only for the item that was upgraded
        CHECK(panel.CanPress("Upgrade"));
    }
    CHECK(ItemManager::Instance->FindEquipped(ItemEquipmentType::HEAD)->itemLevel == 6);
}

TEST_CASE("A refused upgrade changes nothing and can be tried again") {
    Panel panel;
    panel.Open(ItemEquipmentType::HEAD);
    int coins = PlayerData.Coins;
    panel.backend->failsAlways = true;
    panel.Press("Upgrade");
    panel.AdvanceFrames(3);
    CHECK(panel.log.Has("Level Up Item Response: "));
    CHECK(PlayerData.Coins == coins);
    CHECK(panel.TextOf("Level/Text") == "Level 5/25");
    panel.backend->failsAlways = false;
    panel.Press("Upgrade");
    panel.AdvanceFrames(3);
    CHECK(panel.TextOf("Level/Text") == "Level 6/25");
}

TEST_CASE("What the panel offers depends on the item's level and on what the player owns") {
    Panel panel;
    auto& item = *ItemManager::Instance->FindEquipped(ItemEquipmentType::HEAD);
    auto showsIncreases = [&] {
        panel.Open(ItemEquipmentType::HEAD);
        return panel.Part("Stats").GetInChildren<ItemStatLine>()->Increases();
    };
    SUBCASE("just enough blueprints, and too few") {
        for (int count : {6, 5}) {
            ItemManager::Instance->FindScrolls(ItemEquipmentType::HEAD)->count = count;
            CHECK(showsIncreases());
            CHECK(panel.CanPress("Upgrade") == (count == 6));
        }
    }
    SUBCASE("too few coins") {
        PlayerData.Coins = 249;
        CHECK(showsIncreases());
        panel.Press("Upgrade");
        CHECK(panel.UpgradeRequests() == 0);
        const SceneObject& offer = *PopupManager::Instance->CurrentlyActivePopup()->object;
        CHECK(offer.name == "BuyMissingGoldPopup");
        CHECK(offer.FindChild("Amount/Text")->Get<Label>()->GetText() == "x1");
        panel.AdvanceFrames(40);
        offer.FindChild("Buttons/Buy")->Get<Button>()->Click();
        panel.AdvanceFrames(5);
        CHECK(panel.IsOpen());
        CHECK(panel.TextOf("Level/Text") == "Level 5/25");  // the player has to decide again
        panel.Press("Upgrade");
        panel.AdvanceFrames(3);
        CHECK(panel.TextOf("Level/Text") == "Level 6/25");
    }
    SUBCASE("new armour is not free for a player with many items") {
        ItemManager::Instance->FindEquipped(ItemEquipmentType::CHEST)->itemLevel = 1;
        panel.Open(ItemEquipmentType::CHEST);
        CHECK_FALSE(panel.CanPress("UpgradeFree"));
    }
    SUBCASE("highest level") {
        item.itemLevel = 25;
        CHECK_FALSE(showsIncreases());
        CHECK(panel.TextOf("Level/Text") == "Level 25/25");
        CHECK_FALSE(panel.Part("Buttons/Upgrade").IsActive());
        CHECK_FALSE(panel.Part("Cost").IsActive());
    }
}

TEST_CASE("If the second item is armour, its first upgrade costs blueprints but no coins") {
    Panel panel([](Json& profile) {
        std::vector<Json>& items = profile["Inventory"].Items();
        items = {items[8], items[12]};
        items[0]["Level"] = 1;
    });
    PlayerData.Coins = 0;
    panel.Open(ItemEquipmentType::WEAPON);
    CHECK_FALSE(panel.CanPress("UpgradeFree"));
    panel.Open(ItemEquipmentType::CHEST);
    CHECK_FALSE(panel.CanPress("Upgrade"));
    panel.Press("UpgradeFree");
    panel.AdvanceFrames(3);
    CHECK(panel.TextOf("Level/Text") == "Level 2/15");
    CHECK(panel.TextOf("Cost/ScrollCount") == "4/3");
    CHECK_FALSE(panel.CanPress("UpgradeFree"));
    CHECK(panel.CanPress("Upgrade"));
}
