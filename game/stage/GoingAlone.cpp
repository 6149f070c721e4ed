#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/multiplayer/BotPartner.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/platform/AnalyticsManager.h"
#include "game/stage/DropController.h"
#include "game/stage/GameControl.h"
#include "game/stage/LootDropController.h"
#include "game/stage/waves/EnemyInstantiation.h"

// If the game stays minimised too long, a bot partner leaves. GameManagerForMultiplayer separates
// human partners.
void GameControl::OnApplicationPause(bool isPaused) {
    constexpr uint32_t patience = 10000;  // milliseconds
    int now = PhotonNetworkExtension::ServerTimestamp();
    if (isPaused) {
        AnalyticsManager::LogEvent("on_application_pause");
        minimisedAt = now;
    } else if (BotPartner::Instance && uint32_t(now) - uint32_t(minimisedAt) >= patience) {
        bool wasHelping = BotPartner::Instance->RevivingPlayer;
        BotPartner::Instance->object->Destroy();
        if (wasHelping) HandleDeathAlone();
    }
}

// Puts the loot that the enemy carries back into LootToDrop, so that it is handed out again.
static void ReclaimLoot(const SceneObject& carrier) {
    for (DropController* drops : carrier.GetAllInChildren<DropController>(true))
        for (auto& item : std::exchange(drops->itemsToDrop, {}))
            LootDropController::LootToDrop.push_back({item, 0});
}

static void CopyPositionAndHealth(SceneObject& fresh, const EnemyBehavior& old) {
    fresh.SetPosition(old.object->Position().Flat());
    auto& stats = *fresh.Get<EnemyParameters>();
    stats.ReinstantiateHP = stats.ParametersInitialized = true;
    stats.CurrentHP = std::max(old.Stats()->CurrentHP / 2, 1);  // health is doubled for two players
}

void GameControl::ReinstantiateEnemies() {
    if (!EnemyInstantiation || EnemyDictionary.IsEmpty()) return;
    std::vector<SceneObject*> fresh = EnemyInstantiation->InstantiateEnemisWithoutHPBar();
    for (EnemyBehavior* old : UniqueEnemies()) {
        const EnemyParameters& stats = *old->Stats();
        auto match = std::find_if(fresh.begin(), fresh.end(), [&](SceneObject* enemy) {
            auto* found = enemy->Get<EnemyParameters>();
            return found && found->ID == stats.ID;
        });
        bool isNew = !stats.ParametersInitialized;  // its health is not set yet
        if (match != fresh.end() && (isNew || stats.CurrentHP > 0)) {
            if (!isNew) CopyPositionAndHealth(**match, *old);
            fresh.erase(match);
        }
        ReclaimLoot(*old->object);
        old->object->Destroy();
    }
    for (SceneObject* unused : fresh) unused->Destroy();
    float experience = TotalXPForLevel;
    InitializeLevelParameters();
    TotalXPForLevel = experience;  // the level pays only once
}
