// Balances, and the energy and tickets that refill by themselves.
#pragma once

#include <optional>

#include "standins/backend/Call.h"

namespace backend {

void Give(Call& call, Currency currency, int64_t amount);
void Take(Call& call, Currency currency, int amount);  // refuses when the balance is too small

// Remembers the "CREDIT_ID" of a credit or a debit, if it has one. False when it was paid before:
// the client asks again for what it has no answer about.
bool MarkPaid(Call& call, const Fields& data);

// Credits what has refilled since the last look.
void CatchUpRefills(Call& call);
// The client's request for one refilled unit: credits it only when it is due.
void TakeRefill(Call& call, Currency currency);

// Some things are paid by one event and taken by a later one. If the game ends in between, the next
// session finds the money back in its place, and the chest unopened.
namespace held {
inline constexpr char DailyOffer[] = "DAILY SHOP PURCHASE", Coins[] = "DAILY SHOP",
                      Blueprints[] = "BLUEPRINTS", Item[] = "ITEM",
                      Spin[] = "SPINNING_WHEEL_REWARDS", QuestChest[] = "QUEST CHEST";
}
void Hold(Call& call, HeldPayment payment);
// The first one for any of these; or nothing.
HeldPayment Release(Call& call, std::initializer_list<std::string_view> whats);
void GiveBackHeld(Call& call);

std::optional<Currency> CurrencyOf(Reward reward);  // none for rewards that are no currency

}  // namespace backend
