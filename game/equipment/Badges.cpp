// The menu's notification badges, each with its own rule.
#include "engine/Describe.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/economy/shop/DailyShopControl.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/equipment/FuseScreen.h"
#include "game/equipment/ItemPanelController.h"
#include "game/equipment/NotificationManager.h"
#include "game/items/ItemController.h"
#include "game/items/ItemManager.h"
#include "game/platform/AdLimits.h"
#include "game/services/InGameEvents.h"
#include "game/services/MenuTutorialEventController.h"
#include "game/services/UINotification.h"
#include "game/services/Utility.h"

using GamesparksData::PlayerData;
using Rules = NotificationManager;

class FuseButtonNotification : public UINotification {
    void DisplayData() override { Show(Rules::Check_HasAnyItemsToFuse()); }
};
DESCRIBE(FuseButtonNotification, UINotification)

// The following badges are about the item in the tile, slot or panel that contains them.
class FuseSlotNotification : public UINotification {
    void DisplayData() override {
        auto* slot = object->GetInParents<FuseItemSlot>();
        if (slot && slot->item) Show(Rules::Check_CanFuse(*slot->item));
    }
};
DESCRIBE(FuseSlotNotification, UINotification)

class ItemFuseNotification : public UINotification {
    void DisplayData() override {
        auto* tile = object->GetInParents<UI_Item>();
        if (tile && tile->item) Show(Rules::Check_CanFuse(*tile->item));
    }
};
DESCRIBE(ItemFuseNotification, UINotification)

class UpgradeButtonNotification : public UINotification {
    void DisplayData() override {
        auto* panel = object->GetInParents<ItemPanelController>();
        if (panel && panel->GetItem()) Show(Rules::Check_CanUpgradeItem(*panel->GetItem()));
    }
};
DESCRIBE(UpgradeButtonNotification, UINotification)

class EquippedItemUpgradeNotification : public UINotification {
    void DisplayData() override {
        auto* tile = object->GetInParents<UI_Item>();
        if (tile && tile->item && tile->remove)
            Show(Rules::Check_CanUpgradeItem(*tile->item) && Rules::IsItemEquiped(*tile));
    }
};
DESCRIBE(EquippedItemUpgradeNotification, UINotification)

// The hero's slot is empty, and the inventory has an item for it.
class NotEquipedItemNotification : public UINotification {
    void DisplayData() override {
        auto* tile = object->GetInParents<UI_Item>();
        EquipmentScreen* screen = EquipmentScreen::Instance.Get();
        if (!IsSignedIn() || !tile || !screen || !screen->itemController) return;
        auto& worn = screen->itemController->EquippedItems;
        Show(std::ranges::any_of(PlayerData.Inventory, [&](auto& owned) {
            return !worn.contains(owned.ItemType) && screen->GetSlot(owned.ItemType) == tile;
        }));
    }
};
DESCRIBE(NotEquipedItemNotification, UINotification)

static float MainValue(const EquipableItem& item) {
    const ItemStatStruct* stat = item.BaseStat();
    return stat ? stat->ValueAt(item.itemLevel) : 0;
}

// The item is rarer than the one worn in its slot, and its main stat is already higher.
class BetterItemNotification : public UINotification {
    void DisplayData() override {
        auto* tile = object->GetInParents<UI_Item>();
        if (!tile || !tile->item || !ItemManager::Instance) return;
        auto worn = ItemManager::Instance->FindEquipped(tile->item->itemEquipmentType);
        Show(worn && worn->_rarity < tile->item->_rarity &&
             MainValue(*worn) < MainValue(*tile->item));
    }
};
DESCRIBE(BetterItemNotification, UINotification)

class ItemUpgradeAvailableNotification : public UINotification {
    void DisplayData() override {
        Show(Rules::Check_HasItemsToUpgrate() || Rules::Check_HasItemsToEquip() ||
             Rules::Check_HasAnyItemsToFuse());
    }
};
DESCRIBE(ItemUpgradeAvailableNotification, UINotification)

class FreeCrateNotification : public UINotification {
    void DisplayData() override { Show(Rules::Check_HasFreeCrate()); }
};
DESCRIBE(FreeCrateNotification, UINotification)

class CommonChestCountNotification : public UINotification {
    void DisplayData() override { ShowCount(Rules::Check_HasCommonChestsToOpen()); }
};
DESCRIBE(CommonChestCountNotification, UINotification)

class EpicChestCountNotification : public UINotification {
    void DisplayData() override { ShowCount(Rules::Check_HasEpicChestsToOpen()); }
};
DESCRIBE(EpicChestCountNotification, UINotification)

class EpicChestPackCounNotification : public UINotification {
    void DisplayData() override { ShowCount(Rules::Check_HasEpicPackChestsToOpen()); }
    void OnFrame() override { DisplayData(); }  // gems change in many places
};
DESCRIBE(EpicChestPackCounNotification, UINotification)

class FreeCoinsNotification : public UINotification {
    void DisplayData() override { ShowCount(CoinShopAdLimit.GetRemainingAds()); }
};
DESCRIBE(FreeCoinsNotification, UINotification)

class UnclaimedMapRewardsNotification : public UINotification {
    void DisplayData() override { Show(Rules::Check_HasUnclamedRewards()); }
};
DESCRIBE(UnclaimedMapRewardsNotification, UINotification)

// ---- These update themselves ----

class DailyGiftButtonNotification : public Component {
    void OnFrame() override { ShowBadge(object->FindChild("Badge"), Rules::Check_HasDailyGift()); }
};
DESCRIBE(DailyGiftButtonNotification, Component)

// A quest or a chest can be claimed.
class QuestNotification : public Component {
    void OnFrame() override {
        const auto& day = PlayerData.DailyQuestProgress;
        ShowBadge(object->FindChild("Badge"),
                  std::ranges::count(day.DailyQuestStatus, DailyQuestStatus::QuestDone,
                                     &GamesparksData::DailyQuestStatusData::DailyQuestStatus) ||
                      std::ranges::count(day.ProgressBarStatus, RewardStatus::ReadyToCollect,
                                         &GamesparksData::DailyQuestProgressBarChest::Status));
    }
};
DESCRIBE(QuestNotification, Component)

// The first of today's deals is still available.
class DailyShopNotification : public Component {
    void OnFrame() override {
        if (!IsSignedIn()) return;
        auto product = GamesparksData::DailyShopProductsGS.find(GamesparksData::ActiveOffer);
        if (product == GamesparksData::DailyShopProductsGS.end() || product->second.Offers.empty())
            return;
        ShowBadge(object->FindChild("Badge"),
                  DailyShopOffer::BoughtToday(0) < product->second.Offers[0].DailyAvailableAmount);
    }
};
DESCRIBE(DailyShopNotification, Component)
