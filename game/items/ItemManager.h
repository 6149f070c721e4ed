// What the player owns, as objects that screens can show.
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

    static inline Event<> OnItemsChanged;  // who shows them looks anew
    static inline Event<> OnItemFound;     // in a run
    static inline Event<> OnItemGranted;   // by the backend

    static inline std::vector<std::shared_ptr<Item>> playthroughPickedUpLoot;  // of this run

    std::vector<std::shared_ptr<Item>> itemsInInventory;
    std::vector<std::shared_ptr<ScrollItem>> scrollItems;       // one stack a slot
    std::vector<std::shared_ptr<EquipableItem>> equippedItems;  // one a slot
    SpriteName ScrollBackground = "ItemRare";

    // Reads the profile anew; false while there is none to read.
    bool GetSavedItems();
    bool HasReadItems() const { return _hasReadItems; }

    // New things: the backend is told.
    void AddItem(const Item& item);
    static void AddScrollToGamesparks(const ScrollItem& scroll, const std::string& id = "");
    // Tells nobody: the backend has it already.
    void AddItemNoGamesparks(const std::shared_ptr<Item>& item, bool refreshGrid);
    void RemoveItem(const std::shared_ptr<Item>& item);

    // Makes an owned item from its record and puts it where the screens look. None without a
    // catalogue.
    static std::shared_ptr<Item> Materialise(const GamesparksData::InventoryItem& record,
                                             bool refreshGrid);
    static std::shared_ptr<Item> Materialise(const GamesparksData::ScrollItemGS& record,
                                             bool refreshGrid);
    static std::shared_ptr<ScrollItem> ScrollsOf(const GamesparksData::ScrollItemGS& record);
    static void TakeNewItems();  // after the whole profile was replaced
    static void AddToInventoryResponse(const BackendReply& reply);
    static void AddScrollsResponse(const BackendReply& reply);

    std::shared_ptr<EquipableItem> FindWorn(const std::string& localID) const;
    std::shared_ptr<EquipableItem> FindWorn(ItemEquipmentType slot) const;
    std::shared_ptr<ScrollItem> FindScrolls(ItemEquipmentType slot) const;
    int ScrollCount(ItemEquipmentType slot) const;

    static std::shared_ptr<ScrollItem> RandomScroll();  // of the catalogue; none without one
    // Copies of the catalogue's; none, with an error, for an unknown kind.
    static std::shared_ptr<Item> CopyOfKind(int id);
    static std::shared_ptr<Item> ItemOf(const GamesparksData::InventoryItem& record);

    static SpriteName RarityBackground(ItemRarity rarity);
    static Color RarityColor(ItemRarity rarity);
    static Color NameColor(ItemRarity rarity);  // lighter: it is read on any ground
    static int MaxLevel(ItemRarity rarity);
    // Of the next level; none at the highest.
    static const GamesparksData::ItemUpgradeParameters* UpgradePrice(const Item& item);
    static SpriteName ScrollIcon(ItemEquipmentType slot);
    static const char* GetInfoName(ItemEquipmentType slot);  // part of the keys of its texts

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void DataLoaded() { GetSavedItems(); }
    void AddScrollDontCopy(const std::shared_ptr<ScrollItem>& scrollItem, bool overwrite);

    bool _hasReadItems = false;
};
