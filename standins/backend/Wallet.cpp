#include "standins/backend/Wallet.h"

#include "engine/Text.h"

namespace backend {

namespace {
struct Refill {
    int& balance;
    const int cap;
    int64_t& due;  // when the next unit arrives; None while nothing refills
    const int64_t interval;

    void Start(int64_t now) {
        if (balance >= cap)
            due = None;
        else if (due == None)
            due = now + interval;
    }
    bool Step(const Call& call) {  // credits one unit if it is due
        if (due == None || balance >= cap || !call.IsDue(due)) return false;
        due = ++balance < cap ? due + interval : None;
        return true;
    }
};
}  // namespace

static Refill RefillOf(Call& call, Currency currency) {
    const SettingsTable& settings = call.tables.settings;
    if (currency == Currency::Energy) {
        const RefillTime& time = settings.EnergyRewardTimer;
        return {call.Balance(currency), settings.MaximumEnergyAmount, call.profile.EnergyTimer,
                int64_t((time.Minutes * 60 + time.Seconds) * 1000)};
    }
    return {call.Balance(Currency::Ticket), settings.MaximumTicketAmount, call.profile.TicketTimer,
            settings.TicketTimerInMinutes * int64_t(60'000)};
}

static bool Refills(Currency currency) {
    return currency == Currency::Energy || currency == Currency::Ticket;
}

void CatchUpRefills(Call& call) {
    for (Currency currency : {Currency::Energy, Currency::Ticket}) {
        Refill refill = RefillOf(call, currency);
        while (refill.Step(call)) {
        }
        refill.Start(call.now);
    }
}

void TakeRefill(Call& call, Currency currency) {
    if (!Refills(currency)) throw Refusal("CURRENCY DOES NOT REFILL");
    Refill refill = RefillOf(call, currency);
    refill.Step(call);
    if (refill.balance >= refill.cap) refill.due = None;
}

void Give(Call& call, Currency currency, int64_t amount) {
    if (Refills(currency)) CatchUpRefills(call);
    int& balance = call.Balance(currency);
    balance = AddClamped(balance, amount);
    if (Refills(currency)) RefillOf(call, currency).Start(call.now);
}

void Take(Call& call, Currency currency, int amount) {
    if (Refills(currency)) CatchUpRefills(call);
    int& balance = call.Balance(currency);
    // The client checks for exactly this key.
    if (balance < amount)
        throw Refusal(Json({{"CURRENCY_AMMOUNT_ERROR: ", "INSUFFICIENT_CURRENCY"}}));
    balance -= amount;
    if (Refills(currency)) RefillOf(call, currency).Start(call.now);
}

void Hold(Call& call, HeldPayment payment) {
    call.memory.Held.push_back(std::move(payment));
}

HeldPayment Release(Call& call, std::initializer_list<std::string_view> purposes) {
    std::vector<HeldPayment>& held = call.memory.Held;
    auto found = std::ranges::find_first_of(held, purposes, {}, &HeldPayment::For);
    if (found == held.end()) return {};
    HeldPayment payment = std::move(*found);
    held.erase(found);
    return payment;
}

void RefundHeldPayments(Call& call) {
    for (const HeldPayment& payment : std::exchange(call.memory.Held, {})) {
        Give(call, Currency(payment.Currency), payment.Amount);
        for (OfferPurchases& bought : call.profile.DailyShopPurchase)
            if (bought.Offer == payment.Offer && bought.Amount > 0) --bought.Amount;
        for (ChestProgress& chest : call.profile.DailyQuestProgress.ProgressBarStatus)
            if (chest.ChestID == payment.Chest) chest.Status = int(RewardStatus::ReadyToCollect);
    }
    Give(call, Currency::Ticket, std::exchange(call.memory.ChallengeTickets, 0));
    call.memory.PaidCommonItems = 0;
}

bool MarkProcessed(Call& call, const Fields& data) {
    constexpr size_t maxCount = 50;
    if (!data.Value().Has("CREDIT_ID")) return true;
    std::string id = data.Text("CREDIT_ID");
    std::vector<std::string>& paid = call.memory.PaidCredits;
    if (std::ranges::find(paid, id) != paid.end()) return false;
    if (paid.size() == maxCount) paid.erase(paid.begin());
    paid.push_back(id);
    return true;
}

std::optional<Currency> CurrencyOf(Reward reward) {
    switch (reward) {
        case Reward::Diamond:
            return Currency::Diamond;
        case Reward::Coin:
            return Currency::Coins;
        case Reward::Energy:
            return Currency::Energy;
        case Reward::Ticket:
            return Currency::Ticket;
        case Reward::ReviveRune:
            return Currency::ReviveRune;
        default:
            return {};
    }
}

}  // namespace backend
