// Daily gifts, in cycles of seven. Missing a day loses nothing.
#include <algorithm>

#include "engine/Describe.h"
#include "standins/backend/Events.h"
#include "standins/backend/Inventory.h"
#include "standins/backend/Wallet.h"

namespace backend {

enum GiftStatus { Locked, Unlocked, Collected };

static bool HasUnlockedGift(const Call& call) {
    const std::vector<int>& days = call.profile.DailyGiftData.RewardUnlockStatus;
    return std::ranges::find(days, int(Unlocked)) != days.end();
}

bool HasGift(const Call& call) {
    return HasUnlockedGift(call) || call.LocalDate() > call.memory.GiftDate;
}

// After a full week, the last day stays marked as collected until the next week begins.
Json UnlockNextGift(Call& call) {
    GiftWeek& week = call.profile.DailyGiftData;
    std::vector<int>& days = week.RewardUnlockStatus;
    if (!HasUnlockedGift(call) && HasGift(call)) {
        call.memory.GiftDate = call.LocalDate();
        if (week.NumberOfConsecutiveDays == 0) std::ranges::fill(days, int(Locked));
        days[size_t(week.NumberOfConsecutiveDays)] = Unlocked;
    }
    return WriteField(days);
}

static void Pay(Call& call, const GiftRow& gift, Json& reply) {
    Reward reward = Reward(gift.DailyGiftRewardType);
    if (std::optional<Currency> currency = CurrencyOf(reward)) {
        Give(call, *currency, gift.Amount);
    } else if (reward == Reward::Item) {
        reply["Items"] = WriteRecord(AddItem(call, RollEpic(call)));
    } else {
        reply["Scrolls"] = WriteRecord(AddBlueprints(call, SlotOf(call, reward), gift.Amount));
    }
}

Json ClaimGift(Call& call) {
    GiftWeek& week = call.profile.DailyGiftData;
    std::vector<int>& days = week.RewardUnlockStatus;
    auto day = std::ranges::find(days, int(Unlocked));
    // Deliberately an error: the client pays out on every success.
    if (day == days.end()) throw Refusal("NO GIFT TODAY");
    int number = int(day - days.begin());
    const GiftDayRow* gift = Find(call.tables.gifts, &GiftDayRow::Day, number);
    if (!gift) throw Refusal("UNKNOWN GIFT");

    Json paid = Json::NewMap();
    Pay(call, gift->DayRewards, paid);
    *day = Collected;
    week.NumberOfConsecutiveDays = (number + 1) % int(days.size());
    week.RewardCollectTime = call.Today(call.profile.UtcOffset);
    call.memory.GiftDate = std::max(call.memory.GiftDate, call.LocalDate());
    if (week.NumberOfConsecutiveDays == 0) std::fill(days.begin(), days.end() - 1, int(Locked));

    Json reply{{"DailyGiftData", WriteRecord(week)}, {"Currencies", call.Balances()}};
    for (JsonMember& member : paid.Members()) reply[member.key] = std::move(member.value);
    return reply;
}

}  // namespace backend
