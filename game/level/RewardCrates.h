// Crates that can be shot like enemies. They neither move nor attack, and drop rewards when they
// break.
#pragma once

#include <optional>

#include "engine/Template.h"
#include "game/backend/records/Hazards.h"
#include "game/backend/records/Profile.h"
#include "game/combat/MatrixMovingEnemies.h"
#include "game/services/IPooledObject.h"

struct BackendReply;

// Health bars only appear with the first hit, so that a room full of crates stays uncluttered.
class Crate : public NonMatrixMovingEnemies {
public:
    void InstantiateHealthBar() override;

protected:
    void OnFrame() override;
};

class CrateRegularLevel : public Crate {};  // drops what any enemy drops

// In bonus rooms. Its contents are picked at random from the backend's table.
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
    void ReceiveItem(const BackendReply& reply);
    std::optional<GamesparksData::InventoryItem> _inventoryItem;
};

// Appears at the end of a run with the Crate modificator. It can't be targeted until the room is
// cleared, and the exit stays closed until the crate is broken.
class ModificatorCrateEnemy : public Crate {
public:
    void DoOnDeath() override;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void ReceiveItem(const BackendReply& reply);
    bool _iconActivated = false;
};

// Creates the ModificatorCrateEnemy in front of the last gate if the run has the Crate modificator.
class CrateModificatorInstantiate : public Component, public IPooledObject {
public:
    void Initialize() override;

private:
    Template<ModificatorCrateEnemy> _cratePrefab;
};
