// One step of a tutorial room. The room's steps form a chain by their `Order`, from 0 on: each one
// starts the next when it is done, and a gap ends the chain.
#pragma once

#include "engine/Component.h"

class Tutorial : public Component {
public:
    int Order = 0;

    // Its turn has come. The first step of a room starts before its own first frame, and so before
    // it has looked anything up.
    virtual void DoTutorial() { isOn = true; }

protected:
    void OnCreate() override;
    void HandOver();  // it is done: the next one starts inside the call

    bool isOn = false;
};
