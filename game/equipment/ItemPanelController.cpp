#include "game/equipment/ItemPanelController.h"

#include "engine/Describe.h"
#include "engine/Preferences.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Sound.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/economy/shop/MissingCurrency.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/equipment/ItemReplies.h"
#include "game/equipment/NotificationManager.h"
#include "game/items/ItemManager.h"
#include "game/services/InGameEvents.h"
#include "game/services/LocalizationController.h"
#include "game/services/MenuTutorialEventController.h"
#include "game/services/PopupManager.h"
#include "game/services/WaitingSign.h"

using GamesparksData::PlayerData;

DESCRIBE(ItemStatLine, Component, descText, increaseText)
DESCRIBE(ItemPanelController, Component, itemName, rarity, decription, itemLevelText, header,
         rarityGround, icon, iconBackground, levelBar, statsContainer, itemStatsPrefab, cost,
         scrollIcon, upgradeCost, upgradeMaterialText, coinUpgradeCost, equipButton, unequipButton,
         upgradeButton, upgradeButtonFree, shine, Equip, Unequip, Upgrade, UpgradeFree, Cancel)

static const std::string& Translated(const std::string& key) {
    return LocalizationController::GetSingleText(key);
}

void ItemStatLine::Show(const std::string& desc, const std::string& increase) {
    descText->GetText().empty() ? descText->SetText(desc) : descText->CountTo(desc);
    increaseText->SetText(increase);
}
bool ItemStatLine::Increases() const {
    return !increaseText->GetText().empty();
}

void ItemPanelController::Open(const std::shared_ptr<EquipableItem>& shownItem, bool isEquip) {
    item = shownItem;
    IsEquip_cached = isEquip;
    StopRoutine(upgradeCoroutine);
    shine->SetActive(false);
    for (SceneObject* line : statsContainer->Children()) line->Destroy();
    RefreshUIItem();
    PopupManager::Instance->ShowPopup(object->name);
}

void ItemPanelController::RefreshUIItem() {
    Color color = ItemManager::RarityColor(item->_rarity);
    itemName->SetText(item->Name());
    rarity->SetText(Translated(Text("Equipment_Rarity_", NameOf(item->_rarity))));
    for (auto& tinted : {header, rarityGround, levelBar}) tinted->color = color;
    icon->sprite = item->GetIcon();
    iconBackground->sprite = item->GetBackground();
    decription->SetText(Translated("Item_" + item->LocalizationID + "_Description") +
                        Translated("Equipment_Description_End"));
    int maxLevel = ItemManager::MaxLevel(item->_rarity);
    itemLevelText->SetText(
        Text(Translated("Equipment_Level"), " ", item->itemLevel, "/", maxLevel));
    levelBar->fill = float(item->itemLevel) / float(std::max(maxLevel, 1));
    ShowStats();
    ShowPrice();
    equipButton->object->SetActive(IsEquip_cached);
    unequipButton->object->SetActive(!IsEquip_cached);
    NotificationManager::RefreshAllNotifications();
}

void ItemPanelController::ShowStats() {
    item->InitStatInfos();
    std::vector<ItemStatLine*> lines = statsContainer->GetAllInChildren<ItemStatLine>();
    bool canUpgrade = ItemManager::UpgradePrice(*item);
    size_t shown = 0;
    for (const ItemStatStruct& stat : item->itemStats) {
        if (stat.hiddenStat) continue;
        ItemStatLine* line =
            shown < lines.size() ? lines[shown] : Create(itemStatsPrefab, statsContainer.Get());
        ++shown;
        line->Show(stat.desc,
                   canUpgrade && stat.increaseValue > 0 ? Text("+", stat.increaseValue) : "");
    }
}

// The first upgrade is free, as part of the menu tutorial.
bool ItemPanelController::IsFree() const {
    return MenuTutorialEventController::GetTutorialStatus("OpenEquipmentAgainInstruction") >= 1 &&
           IsSignedIn() && PlayerData.Inventory.size() == 2 &&
           item->itemEquipmentType == ItemEquipmentType::CHEST && item->itemLevel == 1;
}

void ItemPanelController::ShowPrice() {
    const auto* price = ItemManager::UpgradePrice(*item);
    cost->SetActive(price);
    upgradeButton->object->SetActive(price && !IsFree());
    upgradeButtonFree->object->SetActive(price && IsFree());
    if (!price) return;
    static const Color enough = Color::FromHex(0xFFFFFF), tooLittle = Color::FromHex(0xFF8A8A);
    int owned = ItemManager::Instance->ScrollCount(item->itemEquipmentType);
    bool hasScrolls = owned >= price->Scrolls;
    scrollIcon->sprite = ItemManager::ScrollIcon(item->itemEquipmentType);
    upgradeCost->SetText(Text(owned, "/", price->Scrolls));
    upgradeCost->color = hasScrolls ? enough : tooLittle;
    upgradeMaterialText->SetText(Translated(
        Text("Equipment_", ItemManager::GetInfoName(item->itemEquipmentType), "_Blueprint")));
    coinUpgradeCost->SetText(Text("x", IsFree() ? 0 : price->Gold));
    upgradeButton->isInteractable = upgradeButtonFree->isInteractable =
        hasScrolls && !EquipableItem_cached;
    WaitingSign::Show(*(IsFree() ? upgradeButtonFree : upgradeButton)->object,
                      EquipableItem_cached != nullptr);
}

void ItemPanelController::Equip() {
    if (IsSignedIn() && PlayerData.Inventory.size() == 1 &&
        !Preferences::Has("EquipmentTutorial") && !PlayerData.HasFinishedTutorial)
        Preferences::SetInt("EquipmentTutorial", 1);
    EquipmentScreen::Instance->PutOn(*item, iconBackground->object);
    Cancel();
    InGameEvents::ItemEquipped(item->ID);
}

void ItemPanelController::Unequip() {
    EquipmentScreen::Instance->TakeOff(*item);
    Cancel();
}

void ItemPanelController::Cancel() {
    StopAllRoutines();
    PopupManager::Instance->HideAllPopups();
}

void ItemPanelController::Upgrade() {
    const auto* price = ItemManager::UpgradePrice(*item);
    if (price) RequestUpgrade(GamesparksShortCodes::S_DT_LEVEL_UP_ITEM, price->Gold);
}
void ItemPanelController::UpgradeFree() {
    RequestUpgrade(GamesparksShortCodes::S_LEVEL_UP_ITEM_FREE, 0);
}

void ItemPanelController::RequestUpgrade(const char* event, int coins) {
    if (!EnsureCanPay(CurrencyType::Coins, coins)) return;
    if (!GamesparksManager::CanSend()) return OnUpgradeRefused();
    EquipableItem_cached = item;
    GamesparksManager::Instance.LogEventRequest(event, GamesparksShortCodes::E_LOCAL_ID,
                                                item->LocalID, LevelUpItemResponse);
    Sound::Play("LevelUp");
    ShowPrice();
}

// By now the panel may be closed, or show another item.
void ItemPanelController::OnUpgradeComplete() {
    auto upgraded = std::exchange(EquipableItem_cached, nullptr);
    if (!item) return;
    RefreshUIItem();
    if (upgraded != item) return;
    StopRoutine(upgradeCoroutine);
    upgradeCoroutine = StartRoutine(UpgradeAnim());
}

void ItemPanelController::OnUpgradeRefused() {
    EquipableItem_cached = nullptr;
    if (!item) return;
    ShowPrice();
    CanvasMotion::Shake(*cost);
}

// The level, the stats and the icon jump one after another.
Routine ItemPanelController::UpgradeAnim() {
    constexpr float jumpTime = 0.3f, shakeTime = 0.2f;
    shine->SetActive(true);
    CanvasMotion::Grow(*shine);
    CanvasMotion::Pop(*itemLevelText->object, 0.5f);
    co_await RealSeconds(jumpTime);
    CanvasMotion::Shake(*object);
    co_await RealSeconds(shakeTime);
    for (ItemStatLine* line : statsContainer->GetAllInChildren<ItemStatLine>())
        if (line->Increases()) CanvasMotion::Pop(*line->object, 0.08f);
    co_await RealSeconds(jumpTime);
    CanvasMotion::Shake(*object);
    co_await RealSeconds(shakeTime);
    CanvasMotion::Pop(*iconBackground->object, 0.3f);
    co_await RealSeconds(jumpTime);
    CanvasMotion::Shake(*object);
    co_await RealSeconds(shakeTime);
    shine->SetActive(false);
}
