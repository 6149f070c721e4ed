// Shows the player's ID and the backend they are signed in to, for support requests.
#pragma once

#include "engine/Component.h"

class PlayerIDText : public Component {
protected:
    void OnFirstFrame() override;
};
