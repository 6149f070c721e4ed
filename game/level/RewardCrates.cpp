#include "game/level/RewardCrates.h"

#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/backend/Replies.h"
#include "game/combat/EnemyHealthUI.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Player.h"
#include "game/economy/pickups/CoinHUDAnimation.h"
#include "game/economy/pickups/XP.h"
#include "game/items/DroppedItem.h"
#include "game/items/ItemManager.h"
#include "game/stage/DropController.h"
#include "game/stage/GameControl.h"
#include "game/stage/ModificatorManager.h"
#include "game/stage/PrefabManager.h"
#include "game/stage/RunReport.h"
#include "game/stage/SceneControl.h"

DESCRIBE(Crate, NonMatrixMovingEnemies)
DESCRIBE(CrateRegularLevel, Crate)
DESCRIBE(CrateBonusLevel, Crate)
DESCRIBE(CrateForEpicBadBonus, Crate)
DESCRIBE(ModificatorCrateEnemy, Crate)
DESCRIBE(CrateModificatorInstantiate, Component, _cratePrefab)

// Adds the item to the run's loot at once instead of leaving it on the floor.
static void GiveItem(const SceneObject& crate, std::shared_ptr<Item> item) {
    if (!item || !PrefabManager::Instance) return;
    DroppedItem* dropped = Create(PrefabManager::Instance->droppedItemPrefab, crate.Position());
    if (!dropped) return;
    dropped->item = std::move(item);
    dropped->OnPickUp();
}

void Crate::InstantiateHealthBar() {
    NonMatrixMovingEnemies::InstantiateHealthBar();
    if (HealthBar()) HealthBar()->Hide();
}

void Crate::OnFrame() {
    NonMatrixMovingEnemies::OnFrame();
    bool isHurt = IsAlive() && Stats()->CurrentHP > 0 && Stats()->CurrentHP < Stats()->MaxHealth;
    EnemyHealthUI* bar = isHurt ? HealthBar() : nullptr;
    if (bar && !bar->IsShown()) bar->Show();
}

void CrateBonusLevel::OnFirstFrame() {
    if (!IsSignedIn()) return;
    auto row = GamesparksData::BonusLevelCratesGS.find(Stats()->ID);
    if (row != GamesparksData::BonusLevelCratesGS.end())
        Stats()->HeartDropChance = row->second.HealDropChance;
    CalculateDropChance();
}

// Picks the first reward whose cumulative chance covers the roll, and all after it: a low roll pays
// best.
void CrateBonusLevel::CalculateDropChance() {
    _rewardsToGive.clear();
    auto row = GamesparksData::BonusLevelCratesGS.find(Stats()->ID);
    if (row == GamesparksData::BonusLevelCratesGS.end()) return;
    int roll = Chance().Range(0, 100), total = row->second.HealDropChance;
    for (const GamesparksData::DropData& reward : row->second.RewardDrop)
        if (roll <= (total += reward.Chance)) _rewardsToGive.push_back(reward);
}

void CrateBonusLevel::Give(const GamesparksData::DropData& reward) {
    if (!PrefabManager::Instance) return;
    switch (reward.RewardType) {
        case RewardTypeEventCrate::Coin:
            if (CoinHUDAnimation::Instance) CoinHUDAnimation::Instance->Shake(reward.Amount);
            return XP::Scatter(PrefabManager::Instance->XPPrefab, 4, object->Position());
        case RewardTypeEventCrate::Diamond:
            XP::Scatter(PrefabManager::Instance->DiamondPrefab, reward.Amount, object->Position());
            return RunReport::Pay(
                RunReport::Prize(CurrencyType::Diamond, reward.Amount, "CHEST_REWARD"));
        case RewardTypeEventCrate::Scroll:
            if (std::shared_ptr<ScrollItem> scroll = ItemManager::RandomScroll()) {
                scroll->count = reward.Amount;
                GiveItem(*object, scroll);
            }
            return;
        case RewardTypeEventCrate::Item:
            return;
    }
}

void CrateBonusLevel::DoOnDeath() {
    if (IsSignedIn() && !std::exchange(_rewardGiven, true))
        for (const GamesparksData::DropData& reward : _rewardsToGive) Give(reward);
    if (GameControl::Instance) GameControl::Instance->ManualCoinGather(0, true);
    Crate::DoOnDeath();
}

void CrateForEpicBadBonus::OnFirstFrame() {
    GamesparksManager::Instance.LogEventRequest("GENERATE_EPIC_CRATE_ITEM",
                                                IfAlive(this, &CrateForEpicBadBonus::ReceiveItem));
}

void CrateForEpicBadBonus::ReceiveItem(const BackendReply& reply) {
    if (reply.HasErrors)
        return LogError("Generate Epic Crate Item response: ", reply.Errors.Write());
    ReadRecord(_inventoryItem.emplace(), reply.ScriptData["RESPONSE"]);
}

void CrateForEpicBadBonus::DoOnDeath() {
    if (_inventoryItem) GiveItem(*object, ItemManager::ItemFromRecord(*_inventoryItem));
    Crate::DoOnDeath();
}

void ModificatorCrateEnemy::OnFirstFrame() {
    Crate::OnFirstFrame();
    if (IsSignedIn())
        GamesparksManager::Instance.LogEventRequest(
            "GENERATE_COMMON_CRATE_ITEM", IfAlive(this, &ModificatorCrateEnemy::ReceiveItem));
    InstantiateHealthBar();
}

void ModificatorCrateEnemy::ReceiveItem(const BackendReply& reply) {
    if (reply.HasErrors) return LogError("Modificator crate enemy: ", reply.Errors.Write());
    GamesparksData::InventoryItem record;
    ReadRecord(record, reply.ScriptData["RESPONSE"]);
    std::shared_ptr<Item> item = ItemManager::ItemFromRecord(record);
    if (item && !object->Get<DropController>())
        object->Add<DropController>()->itemsToDrop.push_back(item);
}

void ModificatorCrateEnemy::OnFrame() {
    Crate::OnFrame();
    if (!IsAlive() || !GameControl::Instance) return;
    if (!GameControl::Instance->IsStageFinished()) {
        object->tag = "Untagged";
        return;
    }
    if (object->tag == "CrateModificator") return;
    object->tag = "CrateModificator";
    if (Player::Instance) Player::Instance->ClossestEnemy = object;
    if (!std::exchange(_iconActivated, true))
        ModificatorManager::ActivateGlowImage(Modificators::Crate);
}

void ModificatorCrateEnemy::DoOnDeath() {
    GameSettings::CrateOnFinalLevel = false;
    Crate::DoOnDeath();
}

void CrateModificatorInstantiate::Initialize() {
    const GamesparksData::LevelData* level = SceneControl::CurrentLevel();
    bool isExpected = IsSignedIn() && ModificatorManager::HasModificator(Modificators::Crate) &&
                      level && level->IsFinalLevel;
    if (isExpected) Create(_cratePrefab, object->Position());
}
