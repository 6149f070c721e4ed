#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/multiplayer/BotPartner.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/platform/AnalyticsManager.h"
#include "game/stage/DropController.h"
#include "game/stage/GameControl.h"
#include "game/stage/LootDropController.h"
#include "game/stage/waves/EnemyInstantiation.h"

// A bot partner leaves if the game stays minimised too long. The coordinator handles humans.
void GameControl::OnApplicationPause(bool isPaused) {
    constexpr uint32_t patience = 10000;  // milliseconds
    int now = PhotonNetworkExtension::ServerTimestamp();
    if (isPaused) {
        AnalyticsManager::LogEvent("on_application_pause");
        minimisedAt = now;
    } else if (BotPartner::Instance && uint32_t(now) - uint32_t(minimisedAt) >= patience) {
        BotPartner::Instance->object->Destroy();
    }
}

// Returns the loot that the enemy carries to the list, to be handed out again.
static void TakeLoot(const SceneObject& carrier) {
    for (DropController* drops : carrier.GetAllInChildren<DropController>(true))
        for (auto& item : std::exchange(drops->itemsToDrop, {}))
            LootDropController::LootToDrop.push_back({item, 0});
}

static void TakePlace(SceneObject& fresh, const EnemyBehavior& old) {
    fresh.SetPosition(old.object->Position().Flat());
    auto& stats = *fresh.Get<EnemyParameters>();
    stats.ReinstantiateHP = stats.ParametersInitialized = true;
    stats.CurrentHP = std::max(old.Stats()->CurrentHP / 2, 1);  // meant for two players
}

void GameControl::ReinstantiateEnemies() {
    if (!EnemyInstantiation || EnemyDictionary.IsEmpty()) return;
    std::vector<SceneObject*> fresh = EnemyInstantiation->InstantiateEnemisWithoutHPBar();
    for (EnemyBehavior* old : UniqueEnemies()) {
        const EnemyParameters& stats = *old->Stats();
        auto same = std::find_if(fresh.begin(), fresh.end(), [&](SceneObject* enemy) {
            auto* found = enemy->Get<EnemyParameters>();
            return found && found->ID == stats.ID;
        });
        bool isNew = !stats.ParametersInitialized;  // its health is not set yet
        if (same != fresh.end() && (isNew || stats.CurrentHP > 0)) {
            if (!isNew) TakePlace(**same, *old);
            fresh.erase(same);
        }
        TakeLoot(*old->object);
        old->object->Destroy();
    }
    for (SceneObject* left : fresh) left->Destroy();
    float experience = TotalXPForLevel;
    InitializeLevelParameters();
    TotalXPForLevel = experience;  // the level pays only once
}
