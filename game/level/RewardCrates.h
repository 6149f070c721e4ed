// Crates that are shot like enemies. They neither move nor attack, and pay when they break.
#pragma once

#include <optional>

#include "game/backend/records/Hazards.h"
#include "game/backend/records/Profile.h"
#include "game/combat/MatrixMovingEnemies.h"
#include "game/services/IPooledObject.h"

struct BackendReply;

// A room full of them stays clear: their bars appear with the first hit.
class Crate : public NonMatrixMovingEnemies {
public:
    void InstantiateHealthBar() override;

protected:
    void OnFrame() override;
};

class CrateRegularLevel : public Crate {};  // leaves what every enemy leaves

// In bonus rooms. What it holds is drawn from the backend's table.
class CrateBonusLevel : public Crate {
public:
    void DoOnDeath() override;

protected:
    void OnFirstFrame() override;
    virtual void CalculateDropChance();

private:
    void Give(const GamesparksData::DropData& reward);

    std::vector<GamesparksData::DropData> _rewardsToGive;
    bool _rewardGiven = false;
};

// In the hardest bonus room: holds an epic item.
class CrateForEpicBadBonus : public Crate {
public:
    void DoOnDeath() override;

protected:
    void OnFirstFrame() override;

private:
    void TakeItem(const BackendReply& reply);
    std::optional<GamesparksData::InventoryItem> _inventoryItem;
};

// Stands at the end of a run with the crate's modificator. Nobody aims at it before the room is
// clear, and then the exit waits until it is broken.
class ModificatorCrateEnemy : public Crate {
public:
    void DoOnDeath() override;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void TakeItem(const BackendReply& reply);
    bool _iconActivated = false;
};

// Puts that crate before the last gate, when the run has its modificator.
class CrateModificatorInstantiate : public Component, public IPooledObject {
public:
    void Initialize() override;

private:
    Template<ModificatorCrateEnemy> _cratePrefab;
};
