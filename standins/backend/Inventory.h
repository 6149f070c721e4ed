// Items and blueprints: how they are rolled, promised and handed over.
#pragma once

#include "standins/backend/Call.h"

namespace backend {

const ItemRow& RequireItem(const Call& call, int id);   // refuses unknown IDs
StoredItem NewItem(const ItemRow& row, int level = 1);  // with a new LocalID

// A rolled item is only promised at first: the client claims it later, under an ID of its own.
StoredItem Promise(Call& call, StoredItem item);
StoredItem RollCommon(Call& call);
StoredItem RollEpic(Call& call);

// Moves a promised item, or one from the run's loot, into the inventory. Returns null and changes
// nothing if it was never promised; an item already in the inventory is returned as it is.
const StoredItem* ClaimPromisedItem(Call& call, const StoredItem& wanted);
// Adds an item from a gift on the chapter map. Returns null if no open gift that the player has
// reached contains it, or if it was taken before.
const StoredItem* ClaimMapItem(Call& call, const StoredItem& wanted);
const StoredItem& AddItem(Call& call, StoredItem item);  // needs no promise

int RandomSlot(Call& call);
StoredBlueprints BlueprintsOf(const Call& call, int slot, int count);
const StoredBlueprints& AddBlueprints(Call& call, int slot,
                                      int count);  // returns the stack with its new total
// Returns the slot that a blueprint reward is for, or a random one if it names none.
int SlotOf(Call& call, Reward reward);

bool CanFuse(const ItemRow& row);
// Returns the size of the player's largest group of identical items that can be fused.
int LargestFusableGroup(const Call& call);

}  // namespace backend
