// The events page, with the player's tickets.
#pragma once

#include "engine/Component.h"

class Label;

class EventScreenController : public Component {
protected:
    void OnFrame() override;

private:
    Ref<Label> _ticketCountText;
    int _ticketCount = -1;  // currently shown
};
