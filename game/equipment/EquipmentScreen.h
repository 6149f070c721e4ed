// The page for equipping and upgrading items. It owns none: it shows what ItemManager holds.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"
#include "game/equipment/ItemTiles.h"

class ItemController;
class ItemPanelController;
class Label;
class ScrollItemPanelController;

enum class SortByEnum { Rarity, Type };

struct ItemEquipmentTypeToSlotMapStruct {
    ItemEquipmentType itemEquipmentType{};
    Ref<UI_Item> slot;
};

class EquipmentScreen : public Component {
public:
    static inline Ref<EquipmentScreen> Instance;

    Ref<ItemController> itemController;  // of the hero that the menu shows
    Ref<ItemPanelController> itemPanelController;
    Ref<ScrollItemPanelController> scrollItemPanelController;

    // These do nothing if the page doesn't exist.
    static void RefreshGrids();  // the grids of items and blueprints
    static void RefreshAll();    // these grids and the hero's slots
    void RefreshScrollGridContent();
    void RefreshItemGridContent();
    void RefreshEquipmentLoadout();
    void InitializeMenu();  // makes the hero wear the items that ItemManager lists as equipped
    void UpdatePlayerParametersStats();  // call after a talent has changed

    void PutOn(EquipableItem& item, const SceneObject* from = nullptr);  // flies to its slot
    void TakeOff(EquipableItem& item);
    UI_Item* GetSlot(ItemEquipmentType itemEquipmentType) const;
    UI_Item* FirstTile() const;               // the first visible one
    UI_Item* TileOf(const Item& item) const;  // the hero's slot, if he wears the item
    void ShowFuseScreen(bool isFusing);       // in place of the hero and items

    Ref<SceneObject> ModelTrackPoint;             // the hero's image
    Ref<SceneObject> ModelScreenPoint;            // where the image stands on this page
    void MoveCharacterModel(SceneObject& point);  // the image glides there, even to another page
    Ref<SceneObject> EquipmentScreenScreen;       // hero and items
    void ChangeHero(ItemController& hero);        // call when a new hero has been created

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override;

private:
    std::vector<UI_Item*> Tiles() const;       // including hidden ones
    int Order() const override { return 20; }  // once the hero's values without items are known
    void ShowGrids();
    void TalentUpgraded(int) { UpdatePlayerParametersStats(); }
    void ActivateFuseScreen() { ShowFuseScreen(true); }
    void SortByButtonFunction();
    void Sort();
    void ShowStats();
    void ShowChange();
    void RestartCharacterAnimation(int index);
    void OpenCharacterSelect_Button();
    Routine DressHero();

    Ref<SceneObject> content, materialsContent, materialsImage;
    Ref<SceneObject> nothingHere;  // shown if there are no items
    Ref<SceneObject> FuseScreen;
    Template<UI_Item> uiItemPrefab, flyingItem;
    Template<UI_ScrollItem> uiScrollItemPrefab;
    std::vector<ItemEquipmentTypeToSlotMapStruct> itemEqTypeToSlotMap;
    Ref<Label> heroName, damageText, healthText, sortByButtonText, itemCount;
    Ref<SceneObject> heroChoice;  // opens the hero selection
    float ModelMoveSpeed = 3;     // 1 / the seconds that the image takes to glide
    RoutineHandle _characterMoveCoroutine;
    SortByEnum sortBy = SortByEnum::Type;
    int talentDamage = 0, talentHealth = 0;  // what talents have added to the hero's values
};
