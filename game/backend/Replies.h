// Helpers for handling the backend's replies.
#pragma once

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Object.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"

// Logs the reply's error, if there is one. Handlers then return early.
inline bool IsError(const BackendReply& reply, std::string_view line,
                    LogLevel level = LogLevel::Error) {
    if (!reply.HasErrors) return false;
    WriteLog(level, Text(line, reply.Errors.Write(), line.starts_with("<") ? "</color>" : ""));
    return true;
}

// Lets a component handle the reply to its request, unless it is gone by then.
template <class Sender>
BackendService::ReplyHandler IfAlive(Sender* self, void (Sender::*handle)(const BackendReply&)) {
    return [handle, self = Ref(self)](const BackendReply& reply) {
        if (self) (self.Get()->*handle)(reply);
    };
}

inline const Json& ResponseOf(const BackendReply& reply) {
    return GetRequired(reply.ScriptData, "RESPONSE");
}

template <class Record>
Record Read(const Json& json) {
    Record record;
    ReadRecord(record, json);
    return record;
}
template <class Record>
std::vector<Record> ReadList(const Json& json) {
    std::vector<Record> list;
    for (const Json& item : json.Items()) list.push_back(Read<Record>(item));
    return list;
}
