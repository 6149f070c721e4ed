// A character or pickup: all shapes below it get an outline and share a material, and it has a soft
// shadow at its feet. Its parts are children with fixed names: "Body", "Head", "ArmLeft",
// "ArmRight", "LegLeft", "LegRight", "Weapon".
#pragma once

#include "engine/rendering/Drawable.h"

class Figure : public Drawable {
public:
    float outline = 0.055f;  // width in units; 0 for none
    float shadow = 0.5f;     // radius of the soft shadow on the ground; 0 for none

    // How clips tilt, squash and lift all shadow-casting shapes, relative to the feet. This is
    // purely visual: muzzles, colliders and markers on the ground stay where they are.
    struct Pose {
        Vector3 position;
        Quaternion rotation;
        Vector3 scale{1, 1, 1};
        bool operator==(const Pose&) const = default;
    } pose;
};
