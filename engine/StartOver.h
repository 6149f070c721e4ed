// Static values belong to the program, not to one game in it. One line in a source file names them,
//     STARTS_OVER(SceneControl, CurrentScene, LevelsToLoad)     // a class or namespace, its values
// and StartOver() gives each the value it had when the program began.
#pragma once

#include <optional>
#include <tuple>

#include "engine/Describe.h"

// Nothing exists and no time has passed. Tests call it before anything else, and between games.
void StartOver();

// For what more than a value has to be undone.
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
