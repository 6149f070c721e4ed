// Maps objects to values, in insertion order. The entry of a destroyed object stays until it is
// removed; its key then reads as null.
#pragma once

#include <utility>
#include <vector>

#include "engine/Object.h"

template <class T, class Value>
class ObjectMap {
public:
    using Entry = std::pair<Ref<T>, Value>;

    Value* Find(const Ref<T>& key) {
        for (Entry& entry : entries)
            if (entry.first.objectID == key.objectID) return &entry.second;
        return nullptr;
    }
    bool Has(const Ref<T>& key) const { return const_cast<ObjectMap*>(this)->Find(key) != nullptr; }
    Value& operator[](const Ref<T>& key) {
        if (Value* found = Find(key)) return *found;
        return entries.emplace_back(key, Value()).second;
    }
    bool Remove(const Ref<T>& key) {
        return std::erase_if(entries, [&](const Entry& entry) {
                   return entry.first.objectID == key.objectID;
               }) > 0;
    }
    template <class Condition>
    void RemoveWhere(Condition condition) {
        std::erase_if(entries, condition);
    }
    void RemoveGone() {
        RemoveWhere([](const Entry& entry) { return !entry.first; });
    }
    void Clear() { entries.clear(); }
    size_t Size() const { return entries.size(); }
    bool IsEmpty() const { return entries.empty(); }
    auto begin() { return entries.begin(); }
    auto end() { return entries.end(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }

private:
    std::vector<Entry> entries;
};
