// The initial state of a new player.
#pragma once

#include "standins/backend/Player.h"

namespace backend {

struct Tables;

// Resets the profile and balances. An existing player keeps their ID and the keys of the client's
// encrypted files, which would be unreadable without them.
void StartAnew(State& state, const Tables& tables, int64_t now);

}  // namespace backend
