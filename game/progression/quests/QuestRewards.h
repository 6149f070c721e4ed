// The contents of the daily quests' chests. Granting a reward also displays it.
#pragma once

#include <string>

class QuestReward {
public:
    virtual ~QuestReward() = default;

    int ID = 0;
    std::string Description;
    int Amount = 0;

    virtual void GiveReward() const {}
};

class QuestCoinReward : public QuestReward {
    void GiveReward() const override;
};
class QuestDiamondReward : public QuestReward {
    void GiveReward() const override;
};
class QuestEnergyReward : public QuestReward {
    void GiveReward() const override;
};
class QuestXpReward : public QuestReward {  // account experience
    void GiveReward() const override;
};
class QuestCrateGemReward : public QuestReward {  // a common crate's key, and gems
    void GiveReward() const override;
};
class QuestTicketCoinReward : public QuestReward {  // one ticket, and coins
    void GiveReward() const override;
};
class QuestXpBlueprintReward : public QuestReward {  // experience, and some blueprints
    void GiveReward() const override;
};
class QuestTestReward : public QuestReward {
    void GiveReward() const override;
};
