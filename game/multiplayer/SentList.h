// Lists of any length that the other client sent. Receivers with typed parameters need no such
// look: a call whose values don't fit never reaches them.
#pragma once

#include <optional>

#include "engine/Log.h"
#include "engine/Value.h"

// The values when there are exactly so many, all of that type (float and int are double and
// int64_t here); else none, and a line in the log.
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
