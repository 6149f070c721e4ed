#include "game/items/PlayerItemController.h"

#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "game/GameSettings.h"
#include "game/backend/FileEncryptor.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/combat/Indicator.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/Weapon.h"
#include "game/items/ItemManager.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/stage/GameControl.h"

DESCRIBE(PlayerItemController, ItemController, _IKControl)
ANYBODY_CALLS(PlayerItemController, ShowVisibleItem)
DESCRIBE(RemotePlayerItemController, PlayerItemController)
DESCRIBE(PicturedItemController, ItemController)

void PlayerItemController::OnCreate() {
    ItemController::OnCreate();
    if (!_IKControl) _IKControl = object->GetInChildren<IKControl>();
}

void PlayerItemController::OnFirstFrame() {
    SetDefaultWeapon();
    if (GameControl::Instance && !GameControl::Instance->IsEquipmentEnabled()) return;
    ItemController::OnFirstFrame();
    auto* stats = object->Get<PlayerParameters>();
    int healthWithoutItems = stats ? stats->MaxHealth : 0;
    EquipItemsFromItemManager();
    if (stats) stats->BaseHP += float(stats->MaxHealth - healthWithoutItems);
    ShowWeaponToPartner();
}

void PlayerItemController::SetDefaultWeapon() {
    if (auto* weapon = object->Get<Weapon>()) weapon->SetDefaultWeaponEnabled(true);
}

void PlayerItemController::ShowWeaponToPartner() {
    auto* observable = object->Get<PlayerObservable>();
    if (GameSettings::GameState != GameState::Multiplayer || !observable) return;
    auto weapon = EquippedItems.find(ItemEquipmentType::WEAPON);
    int id = weapon == EquippedItems.end() ? -1 : weapon->second->ID;
    PhotonNetworkExtension::RPC("ShowVisibleItem", RpcTarget::Others, {id}, observable->photonView);
    if (auto* player = object->Get<Player>()) player->SendWeaponToPartner();
}

void PlayerItemController::ShowVisibleItem(int id) {
    DestoryVisibleItems(ItemEquipmentType::WEAPON);
    if (id < 0) return SetDefaultWeapon();
    auto found = GamesparksData::ItemDataGS.find(id);
    auto* item = found == GamesparksData::ItemDataGS.end()
                     ? nullptr
                     : dynamic_cast<VisiblyEquipableItem*>(found->second.get());
    if (!item) return LogError("the partner's item ", id, " cannot be shown");
    item->GetAndInstantiatePrefab(*this);
    if (_IKControl) _IKControl->Refresh();
}

void PlayerItemController::EquipItemsFromItemManager() {
    if (!ItemManager::Instance) return;
    ResetItems();
    EquippedItems.clear();
    for (auto& item : ItemManager::Instance->equippedItems)
        EquippedItems[item->itemEquipmentType] = item;
    ApplyItems();
    if (_IKControl) _IKControl->Refresh();
}

static constexpr const char* LoadoutFile = "EquippedItems";

static std::string Loadout() {
    Json worn = Json::NewList();
    if (ItemManager::Instance && ItemManager::Instance->AreItemsLoaded())
        for (auto& item : ItemManager::Instance->equippedItems) worn.Add(item->LocalID);
    else
        for (const std::string& localID : GamesparksData::PlayerData.Loadout) worn.Add(localID);
    return worn.Write();
}

// Kept on this device until the backend has it.
static void StoreLoadout(const std::string& worn) {
    if (FileEncryptor::GetString(LoadoutFile) == worn &&
        FileEncryptor::FileExists(LoadoutFile, true))
        return;
    FileEncryptor::SetString(LoadoutFile, worn);
    FileEncryptor::Save(LoadoutFile, true);
}

void PlayerItemController::SendLoadout() {
    std::string worn = Loadout();
    StoreLoadout(worn);
    GamesparksManager::Instance.LogEventRequest(
        GamesparksShortCodes::S_DT_UPDATE_LOADOUT, GamesparksShortCodes::E_NEW_LOADOUT, worn,
        [worn](const BackendReply& reply) {
            if (!reply.HasErrors && FileEncryptor::GetString(LoadoutFile) == worn)
                FileEncryptor::DeleteFile(LoadoutFile, true);
        });
}

void PlayerItemController::EquipItem(const std::shared_ptr<EquipableItem>& item) {
    ItemManager* items = ItemManager::Instance.Get();
    if (!items || items->FindEquipped(item->LocalID)) return;
    if (auto former = items->FindEquipped(item->itemEquipmentType)) UnequipItem(former);
    items->equippedItems.push_back(item);
    StoreLoadout(Loadout());
    ItemController::EquipItem(item);
    if (_IKControl) _IKControl->Refresh();
}

void PlayerItemController::UnequipItem(const std::shared_ptr<EquipableItem>& item) {
    ItemManager* items = ItemManager::Instance.Get();
    if (items && std::erase(items->equippedItems, items->FindEquipped(item->itemEquipmentType)))
        StoreLoadout(Loadout());
    ItemController::UnequipItem(item);
}

void RemotePlayerItemController::OnFirstFrame() {
    auto* weapon = object->Get<Weapon>();
    bool isWeaponShown = weapon && weapon->WeaponAdapter;
    if (!isWeaponShown) SetDefaultWeapon();
}

void PicturedItemController::OnFrame() {
    const ItemManager* items = ItemManager::Instance.Get();
    auto weapon = items ? items->FindEquipped(ItemEquipmentType::WEAPON) : nullptr;
    if (std::exchange(shown, weapon) == weapon) return;
    DestoryVisibleItems(ItemEquipmentType::WEAPON);
    if (auto* visible = dynamic_cast<const VisiblyEquipableItem*>(weapon.get()))
        visible->GetAndInstantiatePrefab(*this);
}
