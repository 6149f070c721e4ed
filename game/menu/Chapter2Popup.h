// Tells who has played everything that more is to come, and what to do until then.
#pragma once

#include "engine/Component.h"

class Chapter2Popup : public Component {
public:
    void OnGoToEventsClick();
    void Close();
};
