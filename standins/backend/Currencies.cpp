// Credits, debits and exchanges, each checked against the limits for its stated reason.
#include <algorithm>
#include <cmath>

#include "engine/Log.h"
#include "standins/backend/Events.h"
#include "standins/backend/Progress.h"
#include "standins/backend/Wallet.h"

namespace backend {

static constexpr int64_t Unlimited = INT64_MAX;

// Returns the largest amount of this currency in a list of rewards; 0 if none grants any.
static int64_t Largest(const std::vector<SectorRow>& rewards, Currency currency) {
    int64_t largest = 0;
    for (const SectorRow& reward : rewards)
        if (CurrencyOf(Reward(reward.RewardType)) == currency)
            largest = std::max<int64_t>(largest, reward.Amount);
    return largest;
}

template <class Rows, class List>
static int64_t LargestOf(const Rows& rows, List list, Currency currency) {
    int64_t largest = 0;
    for (const auto& row : rows) largest = std::max(largest, Largest(row.*list, currency));
    return largest;
}

namespace {
struct QuestCredit {
    std::string_view reward, reason;
    Currency currency;
};
}  // namespace

static constexpr QuestCredit questCredits[] = {
    {"QuestCoinReward", "Quest Reward", Currency::Coins},
    {"QuestDiamondReward", "Quest Reward", Currency::Diamond},
    {"QuestEnergyReward", "Quest Reward", Currency::Energy},
    {"QuestCrateGemReward", "DAILY_QUEST", Currency::Diamond},
    {"QuestTicketCoinReward", "DAILY_QUEST", Currency::Coins},
};

static int64_t LargestQuestReward(const Tables& tables, const std::string& reason,
                                  Currency currency) {
    int largest = 0;
    for (const QuestCredit& credit : questCredits)
        for (const QuestRewardRow& reward : tables.questRewards)
            if (credit.reason == reason && credit.currency == currency &&
                credit.reward == reward.type)
                largest = std::max(largest, reward.Amount);
    return largest;
}

static int64_t LargestOffer(const Tables& tables, Currency currency) {
    int largest = 0;
    for (const ProductRow& product : tables.products)
        for (const OfferRow& offer : product.Offers)
            if (CurrencyOf(Reward(offer.RewardType)) == currency)
                largest = std::max(largest, offer.Amount);
    return largest;
}

static int64_t LargestEnergyModificator(const Tables& tables) {
    float largest = 0;
    for (int id : {3, 4})
        if (const ModificatorRow* row = FindId(tables.modificators, id))
            largest = std::max(largest, row->Value);
    return int64_t(largest);
}

// Returns the most of a currency that one credit with this reason can bring; 0 if none.
static int64_t MaxCredit(const Tables& tables, const std::string& reason, Currency currency) {
    auto only = [&](Currency wanted, int64_t amount) { return currency == wanted ? amount : 0; };
    if (reason == "LEVEL_END") return only(Currency::Coins, Unlimited);
    if (reason == "MAP_REWARD") return only(Currency::Coins, tables.mapRewards.MostCoins);
    if (reason == "TUTORIAL_REWARD") return only(Currency::Diamond, tables.mapRewards.MostDiamonds);
    if (reason == "ENERGY MAP REWARD") return only(Currency::Energy, tables.mapRewards.MostEnergy);
    if (reason == "EVENT_REWARD")
        return std::max(LargestOf(tables.events, &EventRow::Rewards, currency),
                        LargestOf(tables.challenges, &ChallengeRow::Rewards, currency));
    if (reason == "CHEST_REWARD") {  // 0 is diamonds in the crates' own numbering, too
        return only(Currency::Diamond,
                    LargestOf(tables.crateDrops, &CrateDropRow::RewardDrop, currency));
    }
    if (reason == "DAILY_QUEST" && currency == Currency::Ticket) return 1;
    if (reason == "Quest Reward" || reason == "DAILY_QUEST")
        return LargestQuestReward(tables, reason, currency);
    if (reason == "SPINNING_WHEEL_REWARDS")  // doubled once the video spins are used up
        return 2 * LargestOf(tables.luckyWheels, &LuckyWheelRow::SpinningWheelRewards, currency);
    if (reason == "DAILY SHOP") return LargestOffer(tables, currency);
    if (reason == "AD_WATCHED") return only(Currency::Energy, tables.settings.VideoEnergy);
    if (reason == "Ad watched")
        return std::max(only(Currency::Coins, tables.settings.VideoCoins),
                        only(Currency::Diamond, tables.settings.VideoDiamonds));
    if (reason == "Totem") return only(Currency::Diamond, 5);
    if (reason == "Powerup purchase") return only(Currency::ReviveRune, 1);
    if (reason == "REVIVE REFUND")
        return currency == Currency::Diamond ? 30 : only(Currency::ReviveRune, 1);
    if (reason == "ENERGY REFUND") return only(Currency::Energy, LargestEnergyModificator(tables));
    return 0;
}

static void LogSuspiciousCoins(const Call& call, int64_t coins) {
    int64_t budget =
        call.tables.baseCoins + int64_t(call.tables.LastChapter()) * call.tables.coinIncrease;
    if (coins > 3 * budget) LogWarning("Backend: unusually rich run: ", coins, " coins");
}

// The one-time gift. Asking for it again succeeds, but gives nothing.
static void GiveFreeEnergy(Call& call, int amount) {
    if (amount > 20) throw Refusal("AMOUNT TOO LARGE");
    if (!call.memory.HasFreeEnergyGift) Give(call, Currency::Energy, amount);
    call.memory.HasFreeEnergyGift = call.profile.HasCollectedFreeEnergy = true;
}

Json CreditCurrency(Call& call) {
    Fields data = call.attribute.Map("CURRENCY_DATA");
    Currency currency = data.CurrencyOf("CURRENCY_TYPE");
    int amount = data.Int("CURRENCY_AMMOUNT");
    std::string reason = data.Text("CREDIT_REASON");
    if (amount < 0) throw Refusal("NEGATIVE AMOUNT");
    if (!MarkProcessed(call, data)) return call.Balances();

    if (reason == "TIME_REWARD") {
        TakeRefill(call, currency);
    } else if (reason == "Gift" && currency == Currency::Energy) {
        GiveFreeEnergy(call, amount);
    } else if (reason == "CHEAT") {
        call.RequireCheats();
        Give(call, currency, amount);
    } else {
        if (reason == held::Coins || reason == held::Spin) Release(call, {reason});
        if (reason == "Quest Reward" || reason == "DAILY_QUEST") Release(call, {held::QuestChest});
        if (amount > MaxCredit(call.tables, reason, currency)) throw Refusal("AMOUNT TOO LARGE");
        if (reason == "LEVEL_END") LogSuspiciousCoins(call, amount);
        Give(call, currency, amount);
    }
    return call.Balances();
}

Json DebitCurrency(Call& call) {
    Fields data = call.attribute.Map("CURRENCY_DATA");
    Currency currency = data.CurrencyOf("CURRENCY_TYPE");
    int amount = data.Int("CURRENCY_AMMOUNT");
    std::string reason = data.Text("DEBIT_REASON");
    if (amount < 0) throw Refusal("NEGATIVE AMOUNT");
    if (!MarkProcessed(call, data)) return call.Balances();

    Take(call, currency, amount);
    if (reason == held::DailyOffer) Hold(call, {int(currency), amount, reason});
    if (reason == "Spinning Wheel" || reason == "SPINNING_WHEEL_MENU")
        Hold(call, {int(currency), amount, held::Spin});
    if (reason == "CHALLENGE_PURCHASE" && currency == Currency::Ticket && amount > 0)
        ++call.memory.ChallengeTickets;
    if (reason == "PLAY") BeginLaunch(call, Launch::Chapter, {});
    if (reason == "EVENT_PLAY") {
        // If this comes from a boss hunt, whose entry is free, it remains a hunt.
        bool isHunt = call.memory.LastLaunch == Launch::Hunt;
        BeginLaunch(call, isHunt ? Launch::Hunt : Launch::Event, {int(currency), amount, reason});
    }
    return call.Balances();
}

// Checks an exchange against what the game sells for diamonds.
static bool IsKnownRate(const SettingsTable& settings, const std::string& reason, int price,
                        Currency given, int amount) {
    auto isSold = [&](Currency currency, const std::map<int, int>& prices) {
        auto known = prices.find(amount);
        return given == currency && known != prices.end() && known->second == price;
    };
    if (reason == "BOUGHT REVIVE RUNES")
        return isSold(Currency::ReviveRune, settings.ReviveRunePrices) ||
               isSold(Currency::ReviveRune, settings.DailyShopRunePrices);
    if (reason == "ENERGY_BOUGHT_WITH_DIAMONDS")
        return isSold(Currency::Energy, settings.EnergyPrices);
    if (reason == "BOUGHT GOLD" && given == Currency::Coins)
        return price ==
               std::max(1.0, std::nearbyint(double(amount) / settings.OneDiamondValueInCoins));
    if (reason == "BOUGHT TICKET" && given == Currency::Ticket)
        return isSold(Currency::Ticket, settings.DailyShopTicketPrices) ||
               price == int64_t(amount) * settings.TicketPriceInDiamonds;
    return false;
}

Json ConvertCurrency(Call& call) {
    Fields data = call.attribute.Map("CONVERSION_DATA");
    Currency paid = data.CurrencyOf("CURRENCY_TO_CONVERT");
    Currency given = data.CurrencyOf("CURRENCY_TO_GIVE");
    int price = data.Int("CONVERT_CURRENCY_AMMOUNT");
    int amount = data.Int("RESULT_CURRENCY_AMMOUNT");
    if (price < 1 || amount < 1) throw Refusal("AMOUNT TOO SMALL");
    if (paid != Currency::Diamond ||
        !IsKnownRate(call.tables.settings, data.Text("CONVERSION_REASON"), price, given, amount))
        throw Refusal("UNKNOWN RATE");
    Take(call, paid, price);
    Give(call, given, amount);
    return call.Balances();
}

Json HasCurrency(Call& call) {
    Fields data = call.attribute.Map("DATA");
    CatchUpRefills(call);
    return call.Balance(data.CurrencyOf("CURRENCY_TYPE")) >= data.Int("CURRENCY_NEEDED");
}

}  // namespace backend
