// A component beside a NetworkView of which the owner's client tells the others some times a second
// how it is. A state may get lost, and never comes after a later one.
#pragma once

#include "engine/Value.h"

class Observed {
public:
    virtual void WriteState(Values& state) const = 0;
    // Only states with the types that WriteState gives on this client too.
    virtual void ReadState(const Values& state) = 0;

protected:
    ~Observed() = default;
};
