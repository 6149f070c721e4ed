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

    static void Resume();         // continues those whose wait is over
    static void ForgetStopped();  // frees them and what they hold
    static size_t Count();
};
