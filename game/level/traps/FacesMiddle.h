// Turns a part of something that stands at a wall, so that it looks across the room.
#pragma once

#include "engine/Component.h"

class FacesMiddle : public Component {
protected:
    void OnFirstFrame() override;
};
