#include "engine/sound/SoundLog.h"

#include <unordered_map>

static std::deque<SoundLog::Entry> entries;
static std::unordered_map<std::string, int> counts;

const std::deque<SoundLog::Entry>& SoundLog::Entries() {
    return entries;
}

int SoundLog::Count(const std::string& name) {
    auto found = counts.find(name);
    return found != counts.end() ? found->second : 0;
}

void SoundLog::Clear() {
    entries.clear();
    counts.clear();
}

void SoundLog::Add(Entry entry) {
    constexpr size_t MaxEntries = 1000;
    if (entries.size() == MaxEntries) entries.pop_front();
    ++counts[entry.name];
    entries.push_back(std::move(entry));
}
