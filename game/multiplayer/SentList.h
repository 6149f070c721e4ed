// Checks lists of variable length from the other client. Receivers with typed parameters don't need
// this: calls whose values don't fit never reach them.
#pragma once

#include <optional>

#include "engine/Log.h"
#include "engine/Value.h"

// Returns the values if there are exactly `count`, all of type T (which is double for float and
// int64_t for int); otherwise logs a warning and returns nothing.
template <class T>
std::optional<std::vector<T>> ReadSent(const Values& values, size_t count) {
    std::vector<T> list;
    for (const Value& value : values)
        if (const T* held = value.As<T>()) list.push_back(*held);
    if (list.size() == count && values.size() == count) return list;
    LogWarning("The other player sent a list of ", values.size(), " that is none of ", count, " ",
               Value(T{}).KindName(), "s");
    return {};
}
