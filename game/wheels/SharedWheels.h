// What the partner tells about a reward wheel that both spin.
#pragma once

#include "engine/Component.h"

class SharedWheels : public Component {
public:
    void SyncSpinnerWheel(int index);
    void SyncShowSpinnerWheel();
    void FinishWithSpinnerWheel();

private:
    Routine FindSpinnerWheel(int index);
};
