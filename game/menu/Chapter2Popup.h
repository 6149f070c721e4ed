// Tells players who have won every chapter that more are coming, and what to do until then.
#pragma once

#include "engine/Component.h"

class Chapter2Popup : public Component {
public:
    void OnGoToEventsClick();
    void Close();
};
