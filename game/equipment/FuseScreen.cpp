#include "game/equipment/FuseScreen.h"

#include <map>

#include "engine/Describe.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Image.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/equipment/ItemReplies.h"
#include "game/items/ItemManager.h"
#include "game/services/InGameEvents.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"
#include "game/services/WaitingSign.h"

DESCRIBE(FuseScreen, Component, content, uiItemPrefab, fuseButton, fuseItemList, resultBackground,
         resultIcon, unknownResult, nothingFits, FuseButton, Back)

void FuseScreen::OnEnable() {
    InGameEvents::OnCurrentlyActiveScreenChanged.Add(this, &FuseScreen::ActiveScreenChanged);
    SetWaiting(isWaiting);
    RefreshGrid();
    CanvasMotion::RiseInTurn(*object);
}
void FuseScreen::OnDisable() {
    InGameEvents::OnCurrentlyActiveScreenChanged.Remove(this, &FuseScreen::ActiveScreenChanged);
}

void FuseScreen::ActiveScreenChanged(SceneObject* page) {
    if (page != object->Parent()) Back();
}

FuseScreen::Items FuseScreen::Chosen() const {
    Items chosen;
    for (auto& slot : fuseItemList)
        if (slot->item) chosen.push_back(slot->item);
    return chosen;
}

bool FuseScreen::IsReady() const {
    return !isWaiting && Chosen().size() == fuseItemList.size();
}

// Returns the items that can be fused with the chosen ones; if none is chosen yet, all but
// legendary ones. The largest group of equal items comes first.
FuseScreen::Items FuseScreen::Candidates(const Items& chosen) const {
    Items candidates;
    std::map<std::pair<std::string, ItemRarity>, std::pair<int, int>> groups;  // size, order
    for (auto& owned : ItemManager::Instance->itemsInInventory) {
        auto item = std::dynamic_pointer_cast<EquipableItem>(owned);
        if (!item || std::ranges::find(chosen, item) != chosen.end()) continue;
        if (chosen.empty() ? item->_rarity == ItemRarity::LEGENDARY : !item->Equals(*chosen[0]))
            continue;
        candidates.push_back(item);
        auto& [size, order] = groups[{item->_name, item->_rarity}];
        if (size++ == 0) order = int(groups.size());
    }
    std::ranges::stable_sort(candidates, {}, [&](auto& item) {
        auto [size, order] = groups[{item->_name, item->_rarity}];
        return std::pair{-size, order};
    });
    return candidates;
}

void FuseScreen::RefreshGrid() {
    for (SceneObject* child : content->Children()) child->Destroy();
    Items chosen = Chosen(), candidates = Candidates(chosen);
    for (auto& item : candidates) Create(uiItemPrefab, content.Get())->Configure(item);
    nothingFits->SetActive(candidates.empty() && chosen.size() < fuseItemList.size());
    fuseButton->isInteractable = IsReady();
    if (IsReady()) CanvasMotion::Pop(*fuseButton->object);
    ShowResult(chosen);
}

void FuseScreen::ShowResult(const Items& chosen) {
    auto& kinds = GamesparksData::ItemDataGS;
    auto result = chosen.empty() ? kinds.end() : kinds.find(chosen[0]->upgradedItemID);
    unknownResult->SetActive(result == kinds.end());
    if (result == kinds.end()) return;
    resultIcon->sprite = result->second->GetIcon();
    resultBackground->sprite = result->second->GetBackground();
}

FuseItemSlot* FuseScreen::FindTile(const std::shared_ptr<EquipableItem>& item) const {
    for (FuseItemSlot* tile : content->GetAllInChildren<FuseItemSlot>())
        if (tile->item == item) return tile;
    return nullptr;
}

void FuseScreen::SelectItem(const std::shared_ptr<EquipableItem>& item) {
    auto empty = std::ranges::find_if(fuseItemList, [](auto& slot) { return !slot->item; });
    if (isWaiting || empty == fuseItemList.end()) return;
    FuseItemSlot& slot = **empty;
    slot.Configure(item);
    if (FuseItemSlot* tile = FindTile(item)) CanvasMotion::FlyFrom(*slot.object, *tile->object);
    RefreshGrid();
}

void FuseScreen::DeselectItem(const std::shared_ptr<EquipableItem>& item) {
    auto taken = std::ranges::find_if(fuseItemList, [&](auto& slot) { return slot->item == item; });
    if (isWaiting || taken == fuseItemList.end()) return;
    FuseItemSlot& slot = **taken;
    slot.Clear();
    RefreshGrid();
    if (FuseItemSlot* tile = FindTile(item)) CanvasMotion::FlyFrom(*tile->object, *slot.object);
}

static void ShowMessage(const char* key) {
    if (!PopupManager::Instance) return;  // a run has begun
    PopupManager::Instance->ShowTextNotification(LocalizationController::GetSingleText(key));
}

void FuseScreen::FuseButton() {
    if (!IsReady()) return;
    if (!GamesparksManager::CanSend()) return ShowMessage("Connection_Lost");
    Items chosen = Chosen();
    Json ids = Json::NewList();
    int level = 0;
    for (auto& item : chosen) {
        ids.Add(item->LocalID);
        level = std::max(level, item->itemLevel);
    }
    SetWaiting(true);
    GamesparksManager::Instance.LogEventRequest(
        "DT_FUSE", "DATA", {{"ITEM_LIST", ids}, {"LEVEL", level}, {"FUSED_ITEM_ID", chosen[0]->ID}},
        [screen = Ref(this)](const BackendReply& reply) {
            if (screen) screen->SetWaiting(false);
            if (reply.HasErrors) ShowMessage("Equipment_Fuse_Refused");
            FuseItemResponse(reply);
        });
}

void FuseScreen::SetWaiting(bool isWaitingNow) {
    isWaiting = isWaitingNow;
    fuseButton->isInteractable = IsReady();
    WaitingSign::Show(*fuseButton->object, isWaiting);
}

void FuseScreen::Back() {
    for (auto& slot : fuseItemList) slot->Clear();
    if (EquipmentScreen::Instance) EquipmentScreen::Instance->ShowFuseScreen(false);
}
