// How everybody begins.
#pragma once

#include "standins/backend/Player.h"

namespace backend {

struct Tables;

// Replaces profile and balances. The player's ID and the keys of the client's files stay, if there
// are any: without them the client could not read its own files any more.
void StartAnew(State& state, const Tables& tables, int64_t now);

}  // namespace backend
