// Balances, and the energy and tickets that refill by themselves.
#pragma once

#include <optional>

#include "standins/backend/Call.h"

namespace backend {

void Give(Call& call, Currency currency, int64_t amount);
void Take(Call& call, Currency currency, int amount);  // refuses when the balance is too small

// Credits what has refilled since the last look.
void CatchUpRefills(Call& call);
// The client's request for one refilled unit: credits it only when it is due.
void TakeRefill(Call& call, Currency currency);

std::optional<Currency> CurrencyOf(Reward reward);  // none for rewards that are no currency

}  // namespace backend
