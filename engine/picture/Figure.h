// A character or pickup: all shapes below it get an outline and share a material, and it has a soft
// shadow at its feet. Its parts are children by name: "Body", "Head", "ArmLeft", "ArmRight",
// "LegLeft", "LegRight", "Weapon".
#pragma once

#include "engine/picture/Drawn.h"

class Figure : public Drawn {
public:
    float outline = 0.055f;  // width in units; 0 for none
    float shadow = 0.5f;     // radius of the soft one on the ground; 0 for none

    // How clips lean, press and lift all that casts a shadow, about the feet. Only the picture
    // follows: muzzles and colliders stay, and so do the signs on the ground.
    struct Pose {
        Vector3 position;
        Quaternion rotation;
        Vector3 scale{1, 1, 1};
        bool operator==(const Pose&) const = default;
    } pose;
};
