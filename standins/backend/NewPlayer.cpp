#include "standins/backend/NewPlayer.h"

#include "engine/Crypto.h"
#include "standins/backend/Tables.h"

namespace backend {

void StartAnew(State& state, const Tables& tables, int64_t now) {
    State fresh;
    const NewPlayerRules& rules = tables.newPlayer;
    fresh.balances = {rules.Diamonds, rules.Coins, rules.Energy, rules.ReviveRunes, rules.Tickets};
    fresh.profile.MapProgress.Chapter = rules.FirstChapter;
    fresh.profile.AccountCreated = now;
    // An immediate free crate would get between the first items and the tutorials about them.
    fresh.profile.CommonCrateRewardTimerStarted = now;
    fresh.profile.EpicCrateRewardTimerStarted = now;
    fresh.profile.Location = state.profile.Location;

    const Memory& old = state.memory;
    bool isFirst = old.PlayerID.empty();
    fresh.memory.PlayerID = isFirst ? ToHex(RandomBytes(12)) : old.PlayerID;
    fresh.memory.PasswordHash = isFirst ? ToHex(RandomBytes(16)) : old.PasswordHash;
    fresh.memory.SaltKey = isFirst ? ToHex(RandomBytes(8)) : old.SaltKey;
    fresh.memory.ViKey = isFirst ? ToHex(RandomBytes(8)) : old.ViKey;
    state = std::move(fresh);
}

}  // namespace backend
