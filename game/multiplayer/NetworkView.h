// Names the same object on every client. Characters and what they create in a shared run carry one.
#pragma once

#include "engine/Component.h"

class NetworkView : public Component {
public:
    int ViewID = 0;
    bool IsMine = true;
};
