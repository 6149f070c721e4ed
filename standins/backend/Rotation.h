// Challenges, events and shop offers rotate daily, the same for every player.
#pragma once

#include "standins/backend/Call.h"

namespace backend {

inline size_t DailyIndex(const Call& call, size_t count) {
    return count > 0 ? size_t(call.DayNumber()) % count : 0;
}

inline const ProductRow& DailyProduct(const Call& call) {
    if (call.tables.products.empty()) throw Refusal("NOTHING ON OFFER");
    return call.tables.products[DailyIndex(call, call.tables.products.size())];
}

}  // namespace backend
