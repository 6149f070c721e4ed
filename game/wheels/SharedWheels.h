// The partner's remote calls for a reward wheel that both players spin.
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
