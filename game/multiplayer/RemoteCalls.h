// Operations that one client calls by name on the objects of another: which ones there are, who may
// call them and whether the values fit. A class opens operations beside its description:
//     MASTER_CALLS(SnakeEnemy, SyncPoskokAttack, SyncPoskokMove)
// describes them, and lets the client call them that runs the room's enemies, waves and level-ups;
// ANYBODY_CALLS lets every one. Their names are a protocol, so their spelling stays.
#pragma once

#include <string>

#include "engine/Describe.h"

class Component;
class NetworkView;

struct RemoteCall {
    Component* receiver = nullptr;  // null when nothing on the object answers to that name
    const Member* operation = nullptr;
    bool isFromMaster = false;  // nobody else may call it
};

class RemoteCalls {
public:
    static bool Open(std::string_view className, std::string_view operations, bool isFromMaster);
    static RemoteCall Find(const NetworkView& view, std::string_view name);
    // Somebody answers, and to their number and exact types: 5 is no 5.0.
    static bool Fit(const RemoteCall& call, const Values& values);
    // Without numbers that are none: they would spread through positions and health.
    static bool AreSound(const Values& values);
    // Short, and without signs that change what is written around them.
    static bool IsPlain(const std::string& text);
    // Also on inactive objects and disabled components. What nobody answers to does nothing.
    static void Run(const NetworkView& view, const std::string& name, const Values& values,
                    int sender, bool isFromMaster);
    static int Sender() { return runningFor; }  // whose call runs, by actor; 0 for none

private:
    static inline int runningFor = 0;
};

#define ANYBODY_CALLS(T, ...) OPEN_CALLS(__COUNTER__, T, false, __VA_ARGS__)
#define MASTER_CALLS(T, ...) OPEN_CALLS(__COUNTER__, T, true, __VA_ARGS__)
#define OPEN_CALLS(number, T, isFromMaster, ...)       \
    DESCRIBE_MORE(T, __VA_ARGS__)                      \
    static const bool DESCRIBE_JOIN(areOpen, number) = \
        RemoteCalls::Open(#T, #__VA_ARGS__, isFromMaster);
