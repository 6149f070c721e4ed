// Balances, and the automatic refill of energy and tickets.
#pragma once

#include <optional>

#include "standins/backend/Call.h"

namespace backend {

void Give(Call& call, Currency currency, int64_t amount);
void Take(Call& call, Currency currency, int amount);  // refuses if the balance is too low

// Remembers the "CREDIT_ID" of a credit or debit, if it has one. Returns false if it was processed
// before: the client repeats requests that got no answer.
bool MarkProcessed(Call& call, const Fields& data);

// Credits everything that has refilled since the last call.
void CatchUpRefills(Call& call);
// Handles the client's request for one refilled unit; credits it only if it is due.
void TakeRefill(Call& call, Currency currency);

// Some things are paid for in one event and received in a later one. If the game ends in between,
// the next session refunds the payment, and the player can open the quest chest again.
namespace held {
inline constexpr char DailyOffer[] = "DAILY SHOP PURCHASE", Coins[] = "DAILY SHOP",
                      Blueprints[] = "BLUEPRINTS", Item[] = "ITEM",
                      Spin[] = "SPINNING_WHEEL_REWARDS", QuestChest[] = "QUEST CHEST";
}
void Hold(Call& call, HeldPayment payment);
// Removes and returns the first payment held for any of these, or returns an empty one.
HeldPayment Release(Call& call, std::initializer_list<std::string_view> purposes);
void RefundHeldPayments(Call& call);

std::optional<Currency> CurrencyOf(Reward reward);  // none if the reward isn't a currency

}  // namespace backend
