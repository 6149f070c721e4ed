// One step of a tutorial room. The steps of a room form a chain, ordered by `Order` from 0: each
// one starts the next when it is done, and a gap ends the chain.
#pragma once

#include "engine/Component.h"

class Tutorial : public Component {
public:
    int Order = 0;

    // Starts the step. A room's first step is started before its own first frame, and so before it
    // has looked anything up.
    virtual void DoTutorial() { isOn = true; }

protected:
    void OnCreate() override;
    void FinishStep();  // ends this step; the next one starts within the call

    bool isOn = false;
};
