// Challenges, events, boss hunts and nightmare mode, and the milestones of the stage wheels.
#include <algorithm>

#include "engine/Describe.h"
#include "standins/backend/Events.h"
#include "standins/backend/Progress.h"
#include "standins/backend/Wallet.h"

namespace backend {

static WheelMilestones& MilestonesOf(Call& call, const WheelRow& wheel) {
    std::vector<WheelMilestones>& all = call.profile.WheelProgressRewardStatus;
    auto found = std::ranges::find(all, wheel.WheelID, &WheelMilestones::WheelID);
    WheelMilestones& milestones = found != all.end() ? *found : all.emplace_back(wheel.WheelID);
    milestones.Status.resize(wheel.Rewards.size(), int(RewardStatus::Inactive));
    return milestones;
}

Json PrepareWheelMilestones(Call& call) {
    for (const WheelRow& wheel : call.tables.wheels) MilestonesOf(call, wheel);
    return WriteField(call.profile.WheelProgressRewardStatus);
}

static void GrantMilestone(Call& call, const MilestoneRow& milestone) {
    const QuestRewardRow* reward = FindId(call.tables.questRewards, milestone.RewardID);
    if (!reward) return;
    if (reward->type == "QuestCoinReward") Give(call, Currency::Coins, milestone.Amount);
    if (reward->type == "QuestDiamondReward") Give(call, Currency::Diamond, milestone.Amount);
    if (reward->type == "QuestEnergyReward") Give(call, Currency::Energy, milestone.Amount);
}

Json SetWheelMilestone(Call& call) {
    Fields data = call.attribute.Map("DATA");
    const WheelRow* wheel = Find(call.tables.wheels, &WheelRow::WheelID, data.Int("WHEEL_ID"));
    int index = data.Int("REWARD_INDEX");
    int wanted = data.Int("REWARD_STATUS");
    if (!wheel || index < 0 || index >= int(wheel->Rewards.size()))
        throw Refusal("UNKNOWN MILESTONE");

    int& status = MilestonesOf(call, *wheel).Status[size_t(index)];
    if (wanted == status + 1 && wanted <= int(RewardStatus::Collected)) {
        status = wanted;
        if (wanted == int(RewardStatus::Collected))
            GrantMilestone(call, wheel->Rewards[size_t(index)]);
    } else if (wanted < int(RewardStatus::ReadyToCollect) || wanted > status) {
        throw Refusal("NOT REACHED YET");
    }
    return WriteField(call.profile.WheelProgressRewardStatus);
}

// May be sent more than once a day, and must not discard the plays already paid for.
Json ResetChallenges(Call& call) {
    Profile& profile = call.profile;
    if (!call.IsNewDay(profile.DailyChallengeTimer)) return {};
    profile.DailyChallengeStatus.clear();
    profile.DailyChallengeVictoryStatus.clear();
    profile.DailyChallengeTimer = call.Today();
    return {};
}

static int RequireChallenge(const Call& call) {
    int id = call.attribute.Int("CHALLENGE_ID");
    if (!FindId(call.tables.challenges, id)) throw Refusal("UNKNOWN CHALLENGE");
    return id;
}

static void UseTicket(Call& call) {
    if (call.memory.ChallengeTickets == 0) throw Refusal("NO TICKET");
    --call.memory.ChallengeTickets;
}

static Json ChallengeReply(Call& call, int id) {
    BeginLaunch(call, Launch::Event, {.For = "CHALLENGE", .Challenge = id});
    return {{"Tickets", call.Balance(Currency::Ticket)},
            {"DailyChallengeStatus", WriteField(call.profile.DailyChallengeStatus)}};
}

Json PlayChallenge(Call& call) {
    int id = RequireChallenge(call);
    std::vector<ChallengePlays>& all = call.profile.DailyChallengeStatus;
    auto plays = std::ranges::find(all, id, &ChallengePlays::ChallengeID);
    if (plays == all.end()) {
        UseTicket(call);
        all.push_back({id, call.tables.settings.DailyChallengesPerTicket - 1});
    } else {
        if (plays->RemainingAmount == 0) throw Refusal("NO PLAYS LEFT");
        --plays->RemainingAmount;
    }
    return ChallengeReply(call, id);
}

Json RefreshChallenge(Call& call) {
    int id = RequireChallenge(call);
    std::vector<ChallengePlays>& all = call.profile.DailyChallengeStatus;
    auto plays = std::ranges::find(all, id, &ChallengePlays::ChallengeID);
    if (plays == all.end() || plays->RemainingAmount > 0) throw Refusal("PLAYS STILL LEFT");
    UseTicket(call);
    plays->RemainingAmount = call.tables.settings.DailyChallengesPerTicket - 1;
    return ChallengeReply(call, id);
}

Json WinChallenge(Call& call) {
    int id = RequireChallenge(call);
    std::vector<int>& won = call.profile.DailyChallengeVictoryStatus;
    if (std::ranges::find(won, id) == won.end()) won.push_back(id);
    return WriteField(won);
}

// Only checks that the player can pay; the price is charged when the run starts.
Json CanPlayEvent(Call& call) {
    const EventRow* event = FindId(call.tables.events, call.attribute.Int("EVENT_ID"));
    if (!event) throw Refusal("UNKNOWN EVENT");
    CatchUpRefills(call);
    return call.Balance(Currency(event->BuyIn.CurrencyType)) >= event->BuyIn.Amount;
}

Json PlayBossHunt(Call& call) {
    BeginHuntDay(call);
    HuntPlays& hunt = call.profile.BossHuntData;
    if (hunt.PlayCount >= 2) throw Refusal("NO HUNT LEFT TODAY");
    CatchUpRefills(call);
    int price = hunt.PlayCount == 0 ? 0 : call.tables.settings.BossHuntPrice;
    // The client checks for exactly this text.
    if (call.Balance(Currency::Energy) < price) throw Refusal("INSUFFICIENT CURRENCY");
    Take(call, Currency::Energy, price);
    hunt = {hunt.PlayCount + 1, call.Today(call.profile.UtcOffset)};
    BeginLaunch(call, Launch::Hunt, {int(Currency::Energy), price, "HUNT"});
    return {{"BOSSHUNT", WriteRecord(hunt)}, {"ENERGY", call.Balance(Currency::Energy)}};
}

Json ResetBossHunt(Call& call) {
    BeginHuntDay(call);
    const HuntPlays& hunt = call.profile.BossHuntData;
    // An unchanged record would make the client ask again endlessly.
    if (hunt.PlayCount > 0) throw Refusal("TOO EARLY");
    return WriteRecord(hunt);
}

// Refunds an event, hunt or challenge during which the game was closed; it can't be resumed.
Json RefundEntryFee(Call& call) {
    HeldPayment entry = std::exchange(call.memory.Entry, {});
    if (entry.For.empty()) throw Refusal("NOTHING WAS PAID");
    Give(call, Currency(entry.Currency), entry.Amount);
    BeginHuntDay(call);
    HuntPlays& hunt = call.profile.BossHuntData;
    if (entry.For == "HUNT" && hunt.PlayCount > 0 && --hunt.PlayCount == 0) hunt = {};
    for (ChallengePlays& plays : call.profile.DailyChallengeStatus)
        if (plays.ChallengeID == entry.Challenge) ++plays.RemainingAmount;
    call.extraReplyData["CURRENCIES"] = call.Balances();
    return WriteRecord(call.profile);
}

Json EnableNightmareMode(Call& call) {
    call.profile.EnabledNightmareMode = true;
    return {};
}

}  // namespace backend
