// Static variables carry over from one game to the next. One line in a source file lists them,
//     STARTS_OVER(SceneControl, CurrentScene, LevelsToLoad)  // a class or namespace, its variables
// and StartOver() resets each to the value it had when the program began.
#pragma once

#include <optional>
#include <tuple>

#include "engine/Describe.h"

// Resets the engine: no objects exist and no time has passed. Tests call it before anything else,
// and between games.
void StartOver();

// Registers a function that StartOver() calls, for anything that needs more than resetting a
// variable.
bool AtStartOver(void (*reset)());

template <int, auto... values>
struct FirstValues {
    static void Reset() {
        static const auto first = std::make_tuple(*values...);
        std::tie(*values...) = first;
    }
    static inline const bool isAdded = AtStartOver(Reset);
};

#define STARTS_OVER(Scope, ...) \
    template struct FirstValues<0 DESCRIBE_EXPAND(DESCRIBE_MEMBERS(Scope, __VA_ARGS__))>;
