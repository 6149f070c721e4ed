#include "game/progression/quests/QuestGoals.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Parameters.h"
#include "game/platform/RewardedAds.h"

DESCRIBE(QuestGoal, void, ID, Description, RequiredAmount)
DESCRIBE(KillGoal, QuestGoal, EnemyID)
DESCRIBE(BossKillGoal, KillGoal)
DESCRIBE(FuseEquipmentGoal, QuestGoal, EquipmentID)
DESCRIBE(EquipmentUpgradeGoal, QuestGoal, EquipmentID)
DESCRIBE(TalentUpgradeGoal, QuestGoal, TalentID)
DESCRIBE(WatchAdGoal, QuestGoal, PlacementID)
DESCRIBE(DailyGiftGoal, QuestGoal)
DESCRIBE(ShopPurchaseGoal, QuestGoal)
DESCRIBE(DailyShopGoal, QuestGoal)
DESCRIBE(OpenChestGoal, QuestGoal, ChestType)
DESCRIBE(PlayNormalStageGoal, QuestGoal, WheelID, SegmentID)
DESCRIBE(PlayEventGoal, QuestGoal, EventID)
DESCRIBE(PlayChallengeGoal, QuestGoal, ChallengeID)

void QuestGoal::EvaluateGoal() {
    if (IsSignedIn() && GamesparksData::PlayerData.Level >= FirstLevel)
        InGameEvents::QuestGoalProgressMade(this);
}

void QuestGoal::SetAmount(int amount) {
    CurrentAmount = std::clamp(amount, 0, RequiredAmount);
    if (CurrentAmount < RequiredAmount || std::exchange(IsCompleted, true)) return;
    OnGoalCompleted();
}

void QuestGoal::OnGoalCompleted() {
    InGameEvents::QuestGoalCompleted(this);
}

bool KillGoal::Counts(EnemyBehavior* enemy) {
    return Matches(EnemyID, enemy->Stats()->ID);
}

// A boss with several bodies is beaten only when the last of them dies.
static bool IsLastBody(const SceneObject& boss) {
    const SceneObject* parent = boss.Parent();
    if (!parent || !parent->Get<EnemyBehavior>()) return true;
    return std::ranges::all_of(parent->Children(), [&](SceneObject* other) {
        auto* body = other->Get<EnemyBehavior>();
        return !body || body->IsDead || other == &boss;
    });
}

bool BossKillGoal::Counts(EnemyBehavior* enemy) {
    return enemy->object->layer == Parameters::BossLayer && IsLastBody(*enemy->object) &&
           KillGoal::Counts(enemy);
}

bool WatchAdGoal::Counts(const std::string& placement) {
    if (PlacementID == "MENU_SPINNING_WHEEL")
        return placement == AdPlacementIds::MENU_SPINNING_WHEEL;
    return PlacementID.empty() || PlacementID == placement;
}
