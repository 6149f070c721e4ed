#pragma once

#include "engine/ways/Ways.h"

// Whether the hero can walk out through the gate.
inline bool IsWayOutFree() {
    return Ways::Find({5.5f, 0, 8}, {5.5f, 0, 12}).kind == Way::Kind::Complete;
}
