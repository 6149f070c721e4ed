#include "game/equipment/EquipmentScreen.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Scenes.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/PlayerParameters.h"
#include "game/equipment/ItemPanelController.h"
#include "game/equipment/NotificationManager.h"
#include "game/equipment/ScrollItemPanelController.h"
#include "game/items/EquipmentModel.h"
#include "game/items/ItemManager.h"
#include "game/items/PlayerItemController.h"
#include "game/menu/CharacterSelectPopup.h"
#include "game/menu/NavigationControl.h"
#include "game/services/InGameEvents.h"
#include "game/services/LocalizationController.h"
#include "game/services/PersistentCoroutineStarter.h"
#include "game/skills/Talents.h"

DESCRIBE_ENUM(SortByEnum, Rarity, Type)
DESCRIBE(ItemEquipmentTypeToSlotMapStruct, void, itemEquipmentType, slot)
DESCRIBE(EquipmentScreen, Component, content, materialsContent, materialsImage, ModelTrackPoint,
         ModelScreenPoint, ModelMoveSpeed, heroChoice, nothingHere, uiItemPrefab, flyingItem,
         uiScrollItemPrefab, itemEqTypeToSlotMap, heroName, damageText, healthText,
         sortByButtonText, itemCount, sortBy, FuseScreen, EquipmentScreenScreen, ActivateFuseScreen,
         SortByButtonFunction, OpenCharacterSelect_Button)

void EquipmentScreen::OnCreate() {
    if (Instance) return;
    Instance = this;
    ItemManager::OnItemsChanged.Add(this, &EquipmentScreen::ShowGrids);
    InGameEvents::OnTalentUpgraded.Add(this, &EquipmentScreen::TalentUpgraded);
}

void EquipmentScreen::OnEnable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Add(this, &EquipmentScreen::Sort);
}
void EquipmentScreen::OnDisable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Remove(this, &EquipmentScreen::Sort);
}

void EquipmentScreen::OnFirstFrame() {
    if (!itemController) itemController = Scenes::FindFirst<PlayerItemController>();
    itemPanelController = Scenes::FindFirst<ItemPanelController>();
    scrollItemPanelController = Scenes::FindFirst<ScrollItemPanelController>();
    if (NavigationControl::Instance)
        NavigationControl::Instance->OnSpecificActiveScreenChange.Add(
            this, &EquipmentScreen::RestartCharacterAnimation);
    heroChoice->SetActive(bool(CharacterSelectPopup::Instance));
    UpdatePlayerParametersStats();
    RefreshGrids();
    InitializeMenu();
}

void EquipmentScreen::RefreshGrids() {
    if (Instance) Instance->ShowGrids();
}

void EquipmentScreen::ShowGrids() {
    RefreshScrollGridContent();
    RefreshItemGridContent();
}

void EquipmentScreen::RefreshAll() {
    if (Instance) Instance->RefreshEquipmentLoadout();
    RefreshGrids();
}

void EquipmentScreen::UpdatePlayerParametersStats() {
    if (!IsSignedIn() || !itemController) return;
    int damage = TruncateToInt(AttackTalent().GetIncreaseValue());
    int health = TruncateToInt(MaxHPTalent().GetIncreaseValue());
    itemController->ModifyBaseStats([&](PlayerParameters& stats) {
        stats.CurrentDamage += damage - std::exchange(talentDamage, damage);
        stats.MaxHealth += health - std::exchange(talentHealth, health);
    });
    ShowStats();
}

std::vector<UI_Item*> EquipmentScreen::Tiles() const {
    std::vector<UI_Item*> tiles;
    for (SceneObject* child : content->Children())
        if (child->IsAlive()) tiles.push_back(child->Get<UI_Item>());
    return tiles;
}

// The tiles of worn items are only hidden, so that they keep their place in the grid.
void EquipmentScreen::RefreshItemGridContent() {
    if (!content || !ItemManager::Instance) return;
    const ItemManager& items = *ItemManager::Instance;
    std::vector<std::shared_ptr<Item>> missing = items.itemsInInventory;
    for (UI_Item* tile : Tiles()) {
        auto owned = std::ranges::find(missing, tile->item->LocalID,
                                       [](auto& item) { return item->LocalID; });
        if (owned == missing.end()) {
            tile->object->Destroy();
            continue;
        }
        tile->Configure(std::static_pointer_cast<EquipableItem>(*owned));
        missing.erase(owned);
    }
    for (auto& item : missing)
        if (auto equipable = std::dynamic_pointer_cast<EquipableItem>(item))
            Create(uiItemPrefab, content.Get())->Configure(equipable);
    for (UI_Item* tile : Tiles()) tile->object->SetActive(!items.FindEquipped(tile->item->LocalID));
    if (nothingHere) nothingHere->SetActive(!FirstTile());
    if (itemCount) itemCount->SetText(Text(items.itemsInInventory.size()));
    Sort();
}

void EquipmentScreen::RefreshScrollGridContent() {
    if (!materialsContent || !ItemManager::Instance) return;
    for (SceneObject* child : materialsContent->Children()) child->Destroy();
    bool hasAny = false;
    for (auto& scroll : ItemManager::Instance->scrollItems) {
        if (scroll->count <= 0) continue;
        Create(uiScrollItemPrefab, materialsContent.Get())->Configure(scroll);
        hasAny = true;
    }
    if (materialsImage) materialsImage->SetActive(hasAny);
}

void EquipmentScreen::RefreshEquipmentLoadout() {
    if (!ItemManager::Instance) return;
    for (auto& [slot, tile] : itemEqTypeToSlotMap) {
        if (auto worn = ItemManager::Instance->FindEquipped(slot))
            tile->Configure(worn);
        else
            tile->Unequip();
    }
    ShowStats();
    NotificationManager::RefreshAllNotifications();
}

void EquipmentScreen::InitializeMenu() {
    if (auto* hero = dynamic_cast<PlayerItemController*>(itemController.Get()))
        hero->EquipItemsFromItemManager();
    RefreshEquipmentLoadout();
}

void EquipmentScreen::ChangeHero(ItemController& hero) {
    itemController = &hero;
    talentDamage = talentHealth = 0;
    StartRoutine(DressHero());
}

// Waits for the hero's first frame, in which he puts on his items.
Routine EquipmentScreen::DressHero() {
    co_await NextFrame();
    UpdatePlayerParametersStats();
    RefreshEquipmentLoadout();
}

void EquipmentScreen::ShowStats() {
    auto* stats = itemController ? itemController->object->Get<PlayerParameters>() : nullptr;
    if (!stats || !damageText || !healthText) return;
    const auto& hero = GameSettings::SelectedCharacterInfo;
    if (heroName && hero) heroName->SetText(hero->CharacterName);
    damageText->CountTo(stats->CurrentDamage);
    healthText->CountTo(stats->MaxHealth);
}

void EquipmentScreen::PutOn(EquipableItem& item, const SceneObject* from) {
    if (!itemController) return;
    item.Use(*itemController);
    ShowChange();
    UI_Item* slot = GetSlot(item.itemEquipmentType);
    if (!from || !slot || !slot->item) return;
    constexpr float flightTime = 0.2f;
    UI_Item* flyingTile = Create(flyingItem, object->GetInParents<Canvas>()->object);
    flyingTile->Configure(slot->item);
    flyingTile->object->SetPosition(slot->object->Position());
    flyingTile->object->DestroyAfter(flightTime);
    CanvasMotion::FlyFrom(*flyingTile->object, *from);
    CanvasMotion::Grow(*slot->object);  // is full-sized by the time the item lands
}

void EquipmentScreen::TakeOff(EquipableItem& item) {
    if (!itemController) return;
    item.Remove(*itemController);
    ShowChange();
    for (UI_Item* tile : Tiles())
        if (tile->item->LocalID == item.LocalID) CanvasMotion::Grow(*tile->object);
}

void EquipmentScreen::ShowChange() {
    Sound::Play("EquipItem");
    RefreshItemGridContent();
    RefreshEquipmentLoadout();
    if (ModelTrackPoint) CanvasMotion::Pop(*ModelTrackPoint);
}

UI_Item* EquipmentScreen::GetSlot(ItemEquipmentType itemEquipmentType) const {
    auto found = std::ranges::find(itemEqTypeToSlotMap, itemEquipmentType,
                                   &ItemEquipmentTypeToSlotMapStruct::itemEquipmentType);
    return found == itemEqTypeToSlotMap.end() ? nullptr : found->slot.Get();
}

void EquipmentScreen::ShowFuseScreen(bool isFusing) {
    FuseScreen->SetActive(isFusing);
    EquipmentScreenScreen->SetActive(!isFusing);
}

UI_Item* EquipmentScreen::FirstTile() const {
    std::vector<UI_Item*> tiles = Tiles();
    auto first =
        std::ranges::find_if(tiles, [](auto* tile) { return tile->object->IsActiveSelf(); });
    return first == tiles.end() ? nullptr : *first;
}

UI_Item* EquipmentScreen::TileOf(const Item& item) const {
    UI_Item* slot = GetSlot(item.itemEquipmentType);
    if (slot && slot->item && slot->item->LocalID == item.LocalID) return slot;
    std::vector<UI_Item*> tiles = Tiles();
    auto found = std::ranges::find_if(
        tiles, [&](auto* tile) { return tile->item->LocalID == item.LocalID; });
    return found == tiles.end() ? nullptr : *found;
}

void EquipmentScreen::RestartCharacterAnimation(int index) {
    constexpr int thisPage = 1;
    auto* hero = itemController ? itemController->object->Get<EquipmentModel>() : nullptr;
    if (hero && index == thisPage) hero->Greet();
}

void EquipmentScreen::OpenCharacterSelect_Button() {
    CharacterSelectPopup::Instance->OpenScreen();
}

static Routine Glide(Ref<SceneObject> image, Ref<SceneObject> point, float speed) {
    Vector3 start = image->Position();
    for (float progress = 0; progress < 1 && image && point; progress += FrameTime() * speed) {
        image->SetPosition(Lerp(start, point->Position(), progress));
        co_await NextFrame();
    }
    if (image && point) image->SetPosition(point->Position());
}

void EquipmentScreen::MoveCharacterModel(SceneObject& point) {
    auto& host = *PersistentCoroutineStarter::Instance;
    StopRoutine(_characterMoveCoroutine);
    _characterMoveCoroutine = host.StartRoutine(Glide(ModelTrackPoint, &point, ModelMoveSpeed));
}

void EquipmentScreen::SortByButtonFunction() {
    sortBy = sortBy == SortByEnum::Type ? SortByEnum::Rarity : SortByEnum::Type;
    Sort();
}

void EquipmentScreen::Sort() {
    if (!content) return;
    std::vector<UI_Item*> tiles = Tiles();
    std::ranges::stable_sort(tiles, {}, [&](UI_Item* tile) {
        std::pair order{int(tile->item->_rarity), int(tile->item->itemEquipmentType)};
        if (sortBy == SortByEnum::Type) std::swap(order.first, order.second);
        return order;
    });
    for (int i = 0; i < int(tiles.size()); ++i) tiles[size_t(i)]->object->SetChildIndex(i);
    const char* key = sortBy == SortByEnum::Type ? "Equipment_Type" : "Equipment_Rarity";
    if (sortByButtonText) sortByButtonText->SetText(LocalizationController::GetSingleText(key));
}
