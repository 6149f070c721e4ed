#include "game/multiplayer/bot/FakeCoopItemManager.h"

#include "engine/Describe.h"
#include "engine/Random.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/Indicator.h"
#include "game/stage/GameControl.h"

DESCRIBE(FakeCoopItemManager, PlayerItemController)

void FakeCoopItemManager::OnFirstFrame() {
    SetDefaultWeapon();
    if (GameControl::Instance && !GameControl::Instance->IsEquipmentEnabled()) return;
    InitializeBasePlayerParameters();
    std::vector<std::shared_ptr<Item>> weapons;
    for (auto& [id, item] : GamesparksData::ItemDataGS)
        if (item->itemEquipmentType == ItemEquipmentType::WEAPON &&
            std::dynamic_pointer_cast<EquipableItem>(item))  // not a blueprint
            weapons.push_back(item);
    if (!weapons.empty()) Chance().Pick(weapons)->GetCopy()->Use(*this);
}

// These items aren't the player's, so nothing is saved.
void FakeCoopItemManager::EquipItem(const std::shared_ptr<EquipableItem>& item) {
    ItemController::EquipItem(item);
    if (_IKControl) _IKControl->Refresh();
}
