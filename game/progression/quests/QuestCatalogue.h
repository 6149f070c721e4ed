// The backend's catalogue of quests, goals and rewards.
#pragma once

#include <map>
#include <memory>

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Log.h"

// Returns a catalogue record as a copy that the caller may change. If it is missing, logs an error
// and returns null.
template <class Record>
std::shared_ptr<Record> CopyOf(const std::map<int, std::shared_ptr<Record>>& catalogue, int id) {
    std::shared_ptr<Record> copy;
    if (auto found = catalogue.find(id); found != catalogue.end()) {
        ContentReader reader;
        ReadField(copy, WriteField(found->second), reader);
    }
    if (!copy) LogError("The quest catalogue has no ", TypeName<Record>(), " ", id);
    return copy;
}
