// Operations that one client can call by name on another client's objects: which ones exist, who
// may call them, and whether the values fit. A class opens operations next to its description:
//     MASTER_CALLS(SnakeEnemy, SyncPoskokAttack, SyncPoskokMove)
// describes them, and lets only the room's master call them: its client runs the enemies, waves and
// level-ups. ANYBODY_CALLS opens them to every client. The names are part of the network protocol,
// so their spelling must not change.
#pragma once

#include <string>

#include "engine/Describe.h"

class Component;
class NetworkView;

struct RemoteCall {
    Component* receiver = nullptr;  // null if no component on the object has the operation
    const Member* operation = nullptr;
    bool isFromMaster = false;  // only the master may call it
};

class RemoteCalls {
public:
    static bool Open(std::string_view className, std::string_view operations, bool isFromMaster);
    static RemoteCall Find(const NetworkView& view, std::string_view name);
    // True if there is a receiver, and the values match its parameters in number and exact type: 5
    // isn't 5.0.
    static bool Fit(const RemoteCall& call, const Values& values);
    // False for NaN, infinity and broken rotations, which would spread through positions and
    // health.
    static bool AreWellFormed(const Values& values);
    // True if the text is short, and has no characters that would affect the text around it.
    static bool IsSafeText(const std::string& text);
    // Also reaches inactive objects and disabled components. Does nothing if there is no receiver.
    static void Run(const NetworkView& view, const std::string& name, const Values& values,
                    int sender, bool isFromMaster);
    static int Sender() { return currentSender; }  // the actor whose call is running; 0 for none

private:
    static inline int currentSender = 0;
};

#define ANYBODY_CALLS(T, ...) OPEN_CALLS(__COUNTER__, T, false, __VA_ARGS__)
#define MASTER_CALLS(T, ...) OPEN_CALLS(__COUNTER__, T, true, __VA_ARGS__)
#define OPEN_CALLS(number, T, isFromMaster, ...)       \
    DESCRIBE_MORE(T, __VA_ARGS__)                      \
    static const bool DESCRIBE_JOIN(areOpen, number) = \
        RemoteCalls::Open(#T, #__VA_ARGS__, isFromMaster);
