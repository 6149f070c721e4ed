// The menu's buttons for developers.
#include "engine/Describe.h"
#include "engine/Files.h"
#include "engine/Preferences.h"
#include "game/backend/FileEncryptor.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/backend/ReplayChoice.h"
#include "game/backend/Replies.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/items/ItemManager.h"
#include "game/menu/ButtonControl.h"
#include "game/modes/BossHuntInitializer.h"
#include "game/services/PopupManager.h"

DESCRIBE_MORE(ButtonControl, OnCheatButtonClick, OnGetRich, ResetHunt, UnlockAllChapters,
              OnUnlockItemsClick, OnResetButtonClick, DeletePlayerPrefs)

using Codes = GamesparksShortCodes;
using GamesparksData::PlayerData;
using GamesparksData::UserData;

void ButtonControl::OnCheatButtonClick() {
    PopupManager::Instance->ShowPopup("CheatPopup");
}

void ButtonControl::OnGetRich() {
    Json credits = Json::NewList();
    for (CurrencyType currency : {CurrencyType::Coins, CurrencyType::Diamond, CurrencyType::Energy})
        credits.Add(Json{{"CurrencyType", NameOf(currency)}, {"Amount", 100000}});
    GamesparksManager::Instance.LogEventRequest(Codes::S_CREDIT_MULTIPLE_CURRENCIES, Codes::E_DATA,
                                                std::move(credits),
                                                UserData::CreditDebitCurrencyResponse);
}

void ButtonControl::ResetHunt() {
    GamesparksManager::Instance.LogEventRequest(Codes::S_RESET_BOSS_HUNT,
                                                BossHuntInitializer::BossHuntResetResponse);
}

void ButtonControl::UnlockAllChapters() {
    GamesparksManager::Instance.LogEventRequest(Codes::S_UNLOCK_ALL_CHAPTERS,
                                                UserData::UnlockAllChaptersResponse);
}

void ButtonControl::OnUnlockItemsClick() {
    if (!GamesparksManager::CanSend()) return;
    PopupManager::Instance->ShowPopup("UnlockAllItemsPanel");
    GamesparksManager::Instance.LogEventRequest("DT_UNLOCK_ALL_ITEMS", UnlockItemsResponse);
}

// Adds one more item of each kind.
void ButtonControl::UnlockItemsResponse(const BackendReply& reply) {
    if (PopupManager::Instance) PopupManager::Instance->HideAllPopups();
    if (IsError(reply, "Unlock items: ")) return;
    for (const Json& entry : ResponseOf(reply).Items()) {
        GamesparksData::InventoryItem item;
        if (ReadRecord(item, entry)) PlayerData.Inventory.push_back(item);
    }
    if (ItemManager::Instance) ItemManager::Instance->GetSavedItems();
    EquipmentScreen::RefreshGrids();
}

// Resets the player, both here and at the backend.
void ButtonControl::OnResetButtonClick() {
    if (!GamesparksManager::CanSend()) return;
    for (const char* name : {"EquippedItems", "WHEEL_ID"}) FileEncryptor::DeleteFile(name, true);
    ReplayChoice::Forget();
    GamesparksManager::Instance.LogEventRequest("RESET_PLAYERDATA");
    DeleteFile(DataFolder() + "/RewardData.json");
    DeletePlayerPrefs();
    PopupManager::Instance->ShowPopup("ResetPanel");
}

void ButtonControl::DeletePlayerPrefs() {
    Preferences::RemoveAll();
}
