// Turns part of an object at a wall so that it faces across the room.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

// Returns the rotation that faces across the room or, from its middle, towards the players'
// entrance.
Quaternion RotationTowardsMiddle(Vector3 position);

class FacesMiddle : public Component {
protected:
    void OnFirstFrame() override;
};
