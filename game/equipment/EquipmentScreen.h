// The page on which items are worn and improved. It owns none: it shows what ItemManager holds.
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

    // If the page exists:
    static void RefreshGrids();  // of items and blueprints
    static void RefreshAll();    // and what is worn
    void RefreshScrollGridContent();
    void RefreshItemGridContent();
    void RefreshEquipmentLoadout();
    void InitializeMenu();               // the hero wears what the inventory says
    void UpdatePlayerParametersStats();  // after a change of talents

    void PutOn(EquipableItem& item, const SceneObject* from = nullptr);  // flies to its place
    void TakeOff(EquipableItem& item);
    UI_Item* GetSlot(ItemEquipmentType itemEquipmentType) const;
    UI_Item* FirstTile() const;               // of those that can be seen
    UI_Item* TileOf(const Item& item) const;  // on the hero, if he wears it
    void ShowFuseScreen(bool isFusing);       // in the place of hero and items

    Ref<SceneObject> ModelTrackPoint;             // the hero's picture ...
    Ref<SceneObject> ModelScreenPoint;            // ... and its place on this page
    void MoveCharacterModel(SceneObject& point);  // it glides there, whatever page is shown
    Ref<SceneObject> EquipmentScreenScreen;       // hero and items
    void ChangeHero(ItemController& hero);        // he has just been made

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override;

private:
    std::vector<UI_Item*> Tiles() const;       // hidden ones too
    int Order() const override { return 20; }  // after the hero's values without items are known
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
    Ref<SceneObject> nothingHere;  // in the place of items
    Ref<SceneObject> FuseScreen;
    Template<UI_Item> uiItemPrefab, flyingItem;
    Template<UI_ScrollItem> uiScrollItemPrefab;
    std::vector<ItemEquipmentTypeToSlotMapStruct> itemEqTypeToSlotMap;
    Ref<Label> heroName, damageText, healthText, sortByButtonText, itemCount;
    Ref<SceneObject> heroChoice;  // its button
    float ModelMoveSpeed = 3;     // parts of the way a second
    RoutineHandle _characterMoveCoroutine;
    SortByEnum sortBy = SortByEnum::Type;
    int talentDamage = 0, talentHealth = 0;  // within the hero's values
};
