// Items and blueprints: how they are rolled, promised and handed over.
#pragma once

#include "standins/backend/Call.h"

namespace backend {

const ItemRow& NeedItem(const Call& call, int id);                  // refuses unknown ones
StoredItem NewItem(Call& call, const ItemRow& row, int level = 1);  // with an ID of its own

// A rolled item is only promised: the client asks for it later under an ID that it makes itself.
StoredItem Promise(Call& call, StoredItem item);
StoredItem RollCommon(Call& call);
StoredItem RollEpic(Call& call);

// Puts a promised item, or one of the run's loot, into the inventory. Null, and nothing happens,
// when it was not promised; one that is there already is given back as it is.
const StoredItem* TakePromised(Call& call, const StoredItem& wanted);
// The same with what lies in an open gift on the chapter map, once.
const StoredItem* TakeMapItem(Call& call, const StoredItem& wanted);
const StoredItem& AddItem(Call& call, StoredItem item);  // without a promise

int RandomSlot(Call& call);
StoredBlueprints BlueprintsOf(const Call& call, int slot, int count);
const StoredBlueprints& AddBlueprints(Call& call, int slot,
                                      int count);  // the stack with its new total
// Blueprint rewards name their slot, or leave it to chance.
int SlotOf(Call& call, Reward reward);

bool CanFuse(const ItemRow& row);
// How many items the player could put into one fuse: the largest group of equal ones.
int MostFusable(const Call& call);

}  // namespace backend
