// The started routines of all components, oldest first.
#pragma once

#include "engine/Object.h"
#include "engine/Routine.h"

class Component;

class Routines {
public:
    static RoutineHandle Start(Component* owner, Routine routine);  // runs it to its first wait
    static void Stop(RoutineHandle handle);
    static void StopAllOf(const Component* owner);
    static bool IsRunning(RoutineHandle handle);

    static void Resume();         // everyone whose wait is over
    static void ForgetStopped();  // frees what they held
    static size_t Count();
};
