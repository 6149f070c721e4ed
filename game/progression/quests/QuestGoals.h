// What a quest asks for. Each kind of goal listens to one game event; a filter of -1, or an empty
// one, matches everything. The backend does the counting, and its replies update the goals.
#pragma once

#include <string>

#include "engine/Object.h"
#include "game/services/InGameEvents.h"

class QuestGoal : public Object {
public:
    static constexpr int FirstLevel = 6;  // account level below which nothing counts

    int ID = 0;
    std::string Description;
    int RequiredAmount = 0;
    int CurrentAmount = 0;
    bool IsCompleted = false;

    virtual void InitializeGoal() {}  // listens until the goal is completed
    void SetAmount(int amount);

protected:
    void EvaluateGoal();  // reports one step of progress
    virtual void OnGoalCompleted();
    static bool Matches(int filter, int id) { return filter == -1 || filter == id; }
};

template <class... Args>
class ListeningGoal : public QuestGoal {
public:
    void InitializeGoal() override { event.Add(this, &ListeningGoal::OnEvent); }

protected:
    explicit ListeningGoal(Event<Args...>& event) : event(event) {}
    void OnGoalCompleted() override {
        QuestGoal::OnGoalCompleted();
        event.Remove(this, &ListeningGoal::OnEvent);
    }

private:
    virtual bool Counts(Args...) { return true; }
    void OnEvent(Args... args) {
        if (Counts(args...)) EvaluateGoal();
    }

    Event<Args...>& event;
};

class KillGoal : public ListeningGoal<EnemyBehavior*> {
public:
    KillGoal() : ListeningGoal(InGameEvents::OnEnemyDie) {}
    int EnemyID = -1;

protected:
    bool Counts(EnemyBehavior* enemy) override;
};

class BossKillGoal : public KillGoal {
private:
    bool Counts(EnemyBehavior* enemy) override;
};

class WatchAdGoal : public ListeningGoal<const std::string&> {
public:
    WatchAdGoal() : ListeningGoal(InGameEvents::OnAdWatched) {}
    std::string PlacementID;  // here "MENU_SPINNING_WHEEL" means the lucky wheel on any platform

private:
    bool Counts(const std::string& placement) override;
};

class OpenChestGoal : public ListeningGoal<CrateType> {
public:
    OpenChestGoal() : ListeningGoal(InGameEvents::OnChestOpened) {}
    int ChestType = -1;

private:
    bool Counts(CrateType type) override { return Matches(ChestType, int(type)); }
};

class DailyGiftGoal : public ListeningGoal<> {
public:
    DailyGiftGoal() : ListeningGoal(InGameEvents::OnDailyGiftCollected) {}
};

class ShopPurchaseGoal : public ListeningGoal<> {
public:
    ShopPurchaseGoal() : ListeningGoal(InGameEvents::OnShopPurchaseMade) {}
};

class DailyShopGoal : public ListeningGoal<> {
public:
    DailyShopGoal() : ListeningGoal(InGameEvents::OnDailyShopPurchaseMade) {}
};

// ---- Goals whose event passes the ID of an item, talent, chapter, event or challenge ----

class FuseEquipmentGoal : public ListeningGoal<int> {
public:
    FuseEquipmentGoal() : ListeningGoal(InGameEvents::OnEquipmentFused) {}
    int EquipmentID = -1;

private:
    bool Counts(int id) override { return Matches(EquipmentID, id); }
};

class EquipmentUpgradeGoal : public ListeningGoal<int> {
public:
    EquipmentUpgradeGoal() : ListeningGoal(InGameEvents::OnEquipmentUpgraded) {}
    int EquipmentID = -1;

private:
    bool Counts(int id) override { return Matches(EquipmentID, id); }
};

class TalentUpgradeGoal : public ListeningGoal<int> {
public:
    TalentUpgradeGoal() : ListeningGoal(InGameEvents::OnTalentUpgraded) {}
    int TalentID = -1;

private:
    bool Counts(int id) override { return Matches(TalentID, id); }
};

class PlayNormalStageGoal : public ListeningGoal<int> {
public:
    PlayNormalStageGoal() : ListeningGoal(InGameEvents::OnRegularModeStarted) {}
    int WheelID = -1;    // the chapter
    int SegmentID = -1;  // ignored

private:
    bool Counts(int id) override { return Matches(WheelID, id); }
};

class PlayEventGoal : public ListeningGoal<int> {
public:
    PlayEventGoal() : ListeningGoal(InGameEvents::OnEventStarted) {}
    int EventID = -1;

private:
    bool Counts(int id) override { return Matches(EventID, id); }
};

class PlayChallengeGoal : public ListeningGoal<int> {
public:
    PlayChallengeGoal() : ListeningGoal(InGameEvents::OnChallengeStarted) {}
    int ChallengeID = -1;

private:
    bool Counts(int id) override { return Matches(ChallengeID, id); }
};
