// Game-wide events for quest goals, life steal, badges and screens. Listeners unsubscribe when they
// are done or hidden; only the functions below raise the events.
#pragma once

#include <string>

#include "engine/Event.h"
#include "game/Enumerations.h"

class EnemyBehavior;
class Quest;
class QuestGoal;
class SceneObject;

class InGameEvents {
public:
    static inline Event<EnemyBehavior*> OnEnemyDie;
    static inline Event<QuestGoal*> OnQuestGoalCompleted;
    static inline Event<QuestGoal*> OnQuestGoalProgress;
    static inline Event<Quest*> OnQuestCompleted;
    static inline Event<Quest*> OnQuestRewardCollected;
    static inline Event<int> OnRegularModeStarted;  // the chapter's order number
    static inline Event<int> OnEventStarted;
    static inline Event<int> OnChallengeStarted;
    static inline Event<CrateType> OnChestOpened;
    static inline Event<int> OnItemEquipped;
    static inline Event<int> OnEquipmentUpgraded;
    static inline Event<int> OnTalentUpgraded;
    static inline Event<int> OnEquipmentFused;
    static inline Event<> OnDailyGiftCollected;
    static inline Event<> OnWaveSpawned;
    static inline Event<> OnMultipleLevelUpScreenClose;
    static inline Event<> OnRegularLevelUpScreenClose;
    static inline Event<SceneObject*> OnCurrentlyActiveScreenChanged;
    static inline Event<> OnDailyShopPurchaseMade;
    static inline Event<> OnShopPurchaseMade;
    static inline Event<const std::string&> OnAdWatched;  // the placement
    static inline Event<int> OnTakeDamage;                // the damaged character's ID
    // Raised once the backend has answered and the profile is up to date.
    static inline Event<> OnMenuWheelPaid;
    static inline Event<> OnBossHuntChanged;
    static inline Event<> OnCrateTimesChanged;  // also when the server's time changes

    static void EnemyDied(EnemyBehavior* enemyBehavior) { OnEnemyDie.Raise(enemyBehavior); }
    static void QuestGoalCompleted(QuestGoal* goal) { OnQuestGoalCompleted.Raise(goal); }
    static void QuestGoalProgressMade(QuestGoal* goal) { OnQuestGoalProgress.Raise(goal); }
    static void QuestCompleted(Quest* quest) { OnQuestCompleted.Raise(quest); }
    static void QuestRewardCollected(Quest* quest) { OnQuestRewardCollected.Raise(quest); }
    static void RegularModeStarted(int wheelID) { OnRegularModeStarted.Raise(wheelID); }
    static void EventStarted(int eventID) { OnEventStarted.Raise(eventID); }
    static void ChallengeStarted(int challengeID) { OnChallengeStarted.Raise(challengeID); }
    static void ChestOpened(CrateType crateType) { OnChestOpened.Raise(crateType); }
    static void ItemEquipped(int itemID) { OnItemEquipped.Raise(itemID); }
    static void EquipmentUpgraded(int equipmentID) { OnEquipmentUpgraded.Raise(equipmentID); }
    static void TalentUpgraded(int talentID) { OnTalentUpgraded.Raise(talentID); }
    static void EquipmentFused(int equipmentID) { OnEquipmentFused.Raise(equipmentID); }
    static void DailyGiftCollected() { OnDailyGiftCollected.Raise(); }
    static void WaveSpawned() { OnWaveSpawned.Raise(); }
    static void MultipleLevelUpScreenClose() { OnMultipleLevelUpScreenClose.Raise(); }
    static void RegularLevelUpScreenClose() { OnRegularLevelUpScreenClose.Raise(); }
    static void ActiveScreenChanged(SceneObject* newActiveScreen) {
        OnCurrentlyActiveScreenChanged.Raise(newActiveScreen);
    }
    static void DailyShopPurchaseMade() { OnDailyShopPurchaseMade.Raise(); }
    static void ShopPurchaseMade() { OnShopPurchaseMade.Raise(); }
    static void AdWatched(const std::string& placementID) { OnAdWatched.Raise(placementID); }
    static void DamageTaken(int id) { OnTakeDamage.Raise(id); }
    static void MenuWheelPaid() { OnMenuWheelPaid.Raise(); }
    static void BossHuntChanged() { OnBossHuntChanged.Raise(); }
    static void CrateTimesChanged() { OnCrateTimesChanged.Raise(); }
};
