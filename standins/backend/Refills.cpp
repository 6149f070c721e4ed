// Energy and tickets, which refill over time.
#include "standins/backend/Events.h"
#include "standins/backend/Wallet.h"

namespace backend {

static Json Timers(const Call& call) {
    return {{"ServerTime", call.now},
            {"EnergyRewardTimer", call.profile.EnergyTimer},
            {"TicketTimer", call.profile.TicketTimer}};
}

Json GetRewardTimers(Call& call) {
    return Timers(call);
}

Json CalculateTimeRewards(Call& call) {
    CatchUpRefills(call);
    Json reply = Timers(call);
    reply["Currencies"] = call.Balances();
    return reply;
}

Json TakeFreeEnergy(Call& call) {
    call.profile.HasCollectedFreeEnergy = true;
    return {};
}

}  // namespace backend
