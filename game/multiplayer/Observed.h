// A component next to a NetworkView. The owner's client sends its state to the others several times
// a second. States may get lost, but never arrive out of order.
#pragma once

#include "engine/Value.h"

class Observed {
public:
    virtual void WriteState(Values& state) const = 0;
    // Called only with states whose types match those that WriteState returns on this client.
    virtual void ReadState(const Values& state) = 0;

protected:
    ~Observed() = default;
};
