// The first-run measurement of the device's speed; exists while its scene runs.
#pragma once

#include "engine/Component.h"

class BenchmarkSC : public Component {
public:
    static inline Ref<BenchmarkSC> Instance;
    bool BenchmarkActive = false;
};
