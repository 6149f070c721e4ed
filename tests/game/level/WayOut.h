#pragma once

#include "engine/navigation/Navigation.h"

// Whether the hero can walk out through the gate.
inline bool IsExitOpen() {
    return Navigation::Find({5.5f, 0, 8}, {5.5f, 0, 12}).kind == NavPath::Kind::Complete;
}
