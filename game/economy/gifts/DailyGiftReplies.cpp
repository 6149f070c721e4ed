#include "game/economy/gifts/DailyGiftReplies.h"

#include "game/backend/Replies.h"
#include "game/economy/gifts/NewDailyGiftScreenControl.h"
#include "game/economy/rewards/ChestControllerAlternate.h"
#include "game/economy/rewards/CoinAndDiamondScreen.h"
#include "game/economy/rewards/GenericRewardManager.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/items/ItemManager.h"
#include "game/services/InGameEvents.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"
#include "game/services/UINotification.h"
#include "game/stage/PrefabManager.h"

using namespace GamesparksData;

void DailyGiftResponse(const BackendReply& reply) {
    if (reply.HasErrors) return;
    PlayerData.DailyGiftData.RewardUnlockStatus.clear();
    for (const Json& status : ResponseOf(reply).Items())
        PlayerData.DailyGiftData.RewardUnlockStatus.push_back(DailyGiftRewardStatus(status.Int()));
    if (NewDailyGiftScreenControl::Instance)
        NewDailyGiftScreenControl::Instance->InitializeDailyGiftUI();
    UINotification::RefreshAll();
}

static void TakeGiftItem(const Json& json) {
    if (PlayerData.Inventory.empty() && PopupManager::Instance)
        PopupManager::Instance->HidePopup("DailyGiftScreen");
    PlayerData.Inventory.push_back(Read<InventoryItem>(json));
    std::shared_ptr<Item> item = ItemManager::AddFromRecord(PlayerData.Inventory.back(), true);
    ChestControllerAlternate* chest = ChestControllerAlternate::Instance.Get();
    if (!item || !chest) return;
    chest->SetChestType(ChestType::EPIC);
    chest->ShowScreen({ChestCardOf(*item)});
}

// There is one stack per equipment slot, and the reply contains the whole stack.
static void TakeGiftScrolls(const Json& json) {
    auto record = Read<ScrollItemGS>(json);
    auto stack = std::ranges::find(PlayerData.Scrolls, record.ItemType, &ScrollItemGS::ItemType);
    int before = stack == PlayerData.Scrolls.end() ? 0 : stack->Count;
    if (stack == PlayerData.Scrolls.end())
        PlayerData.Scrolls.push_back(record);
    else
        *stack = record;
    std::shared_ptr<Item> scroll = ItemManager::AddFromRecord(record, true);
    UINotification::RefreshAll();
    EquipmentScreen::RefreshAll();
    if (!CoinAndDiamondScreen::Instance || !ItemManager::Instance) return;
    CoinAndDiamondScreen::Instance->Open(
        scroll->GetIcon(), LocalizationController::GetSingleText("Equipment_Blueprints"),
        Text("x", record.Count - before), scroll->GetBackground(), true);
}

void ClaimDailyGiftResponse(const BackendReply& reply) {
    if (IsError(reply, "Claim Daily Gift Response Error ")) return;
    InGameEvents::DailyGiftCollected();
    const Json& response = ResponseOf(reply);
    PlayerData.DailyGiftData = Read<DailyGiftData>(GetRequired(response, "DailyGiftData"));
    UserData::CopyCurrencies(GetRequired(response, "Currencies"));
    if (const Json* item = response.Find("Items")) TakeGiftItem(*item);
    if (const Json* scrolls = response.Find("Scrolls")) TakeGiftScrolls(*scrolls);
    if (NewDailyGiftScreenControl::Instance)
        NewDailyGiftScreenControl::Instance->PlayLastCollectedDailyGiftAnimation();
}

std::vector<FlipRewards> GiveDailyGiftReward(int numberOfConsecutiveDays) {
    const DayRewards& reward = DailyGiftRewardsGS.at(numberOfConsecutiveDays - 1).DayRewards;
    FlipRewards card{.Sprite = {},
                     .BackgroundSprite = {},
                     .Name = LocalizationController::GetSingleText("Ticket"),
                     .Description = Text("x", reward.Amount),
                     .ToUpper = true};
    auto show = [&](SpriteName PrefabManager::*icon, const char* name) {
        if (PrefabManager::Instance) card.Sprite = PrefabManager::Instance.Get()->*icon;
        card.Name = LocalizationController::GetSingleText(name);
    };
    switch (reward.DailyGiftRewardType) {
        case GenericRewardType::Diamond:
            show(&PrefabManager::DiamondsIcon, "Shop_Gems");
            break;
        case GenericRewardType::Coin:
            show(&PrefabManager::CoinsIcon, "Shop_Gold");
            break;
        case GenericRewardType::Energy:
            show(&PrefabManager::EnergyIcon, "Shop_Energy");
            break;
        case GenericRewardType::Ticket:
            card.Sprite = GenericRewardManager::IconOf(GenericRewardType::Ticket);
            break;
        default:
            return {};
    }
    return {card};
}
