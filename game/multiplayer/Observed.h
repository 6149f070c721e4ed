// For components whose state the owner's client sends to the other clients several times a second.
// Their object needs a NetworkView. States may get lost, but never arrive out of order.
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
