// Tells who is signed in, and to what: players write it to support.
#pragma once

#include "engine/Component.h"

class PlayerIDText : public Component {
protected:
    void OnFirstFrame() override;
};
