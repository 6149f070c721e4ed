// Turns a part of something that stands at a wall, so that it looks across the room.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

// Across the room; from its middle to where the players come from.
Quaternion TurnToMiddle(Vector3 place);

class FacesMiddle : public Component {
protected:
    void OnFirstFrame() override;
};
