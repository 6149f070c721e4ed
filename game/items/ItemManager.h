// The items that the player owns, as objects that screens can show.
#pragma once

#include "engine/Component.h"
#include "engine/Event.h"
#include "game/items/Item.h"

struct BackendReply;
namespace GamesparksData {
struct InventoryItem;
struct ItemUpgradeParameters;
struct ScrollItemGS;
}  // namespace GamesparksData

class ItemManager : public Component {
public:
    static inline Ref<ItemManager> Instance;

    static inline Event<> OnItemsChanged;  // screens that show items refresh
    static inline Event<> OnItemFound;     // found or bought
    static inline Event<> OnItemGranted;   // granted by the backend

    static inline std::vector<std::shared_ptr<Item>> playthroughPickedUpLoot;  // of this run

    std::vector<std::shared_ptr<Item>> itemsInInventory;
    std::vector<std::shared_ptr<ScrollItem>>
        scrollItems;  // called blueprints in the game; one stack per slot
    std::vector<std::shared_ptr<EquipableItem>> equippedItems;  // one per slot
    SpriteName ScrollBackground = "ItemRare";

    // Reads the profile again. Returns false if there is none yet.
    bool GetSavedItems();
    bool AreItemsLoaded() const { return _areItemsLoaded; }

    // For new items, which are also sent to the backend.
    void AddItem(const Item& item);
    static void AddScrollToGamesparks(const ScrollItem& scroll, const std::string& id = "");
    // For items that the backend already has.
    void AddItemNoGamesparks(const std::shared_ptr<Item>& item, bool refreshGrid);
    void RemoveItem(const std::shared_ptr<Item>& item);

    // Creates an owned item from its record and adds it to the lists above. If the catalogue lacks
    // it, returns null for equipment and throws for scrolls.
    static std::shared_ptr<Item> AddFromRecord(const GamesparksData::InventoryItem& record,
                                               bool refreshGrid);
    static std::shared_ptr<Item> AddFromRecord(const GamesparksData::ScrollItemGS& record,
                                               bool refreshGrid);
    static std::shared_ptr<ScrollItem> ScrollsFromRecord(
        const GamesparksData::ScrollItemGS& record);
    static void SyncWithProfile();  // after the whole profile was replaced
    static void AddToInventoryResponse(const BackendReply& reply);
    static void AddScrollsResponse(const BackendReply& reply);

    std::shared_ptr<EquipableItem> FindEquipped(const std::string& localID) const;
    std::shared_ptr<EquipableItem> FindEquipped(ItemEquipmentType slot) const;
    std::shared_ptr<ScrollItem> FindScrolls(ItemEquipmentType slot) const;
    int ScrollCount(ItemEquipmentType slot) const;

    static std::shared_ptr<ScrollItem> RandomScroll();  // from the catalogue; null if it has none
    // Return copies from the catalogue. An unknown ID logs an error and returns null.
    static std::shared_ptr<Item> CreateItem(int id);
    static std::shared_ptr<Item> ItemFromRecord(const GamesparksData::InventoryItem& record);

    static SpriteName RarityBackground(ItemRarity rarity);
    static Color RarityColor(ItemRarity rarity);
    static Color NameColor(ItemRarity rarity);  // lighter, to be readable on any background
    static int MaxLevel(ItemRarity rarity);
    // For the next level; null at the highest.
    static const GamesparksData::ItemUpgradeParameters* UpgradePrice(const Item& item);
    static SpriteName ScrollIcon(ItemEquipmentType slot);
    static const char* GetInfoName(ItemEquipmentType slot);  // part of its localization keys

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void DataLoaded() { GetSavedItems(); }
    void AddScrollDontCopy(const std::shared_ptr<ScrollItem>& scrollItem, bool overwrite);

    bool _areItemsLoaded = false;
};
