// What projectiles, markers and wrecks need from a stage whose land rolls towards the hero.
// `Present` is null in other stages.
#pragma once

#include "engine/Math.h"
#include "engine/Object.h"

class SceneObject;

class ScrollingLand {
public:
    static inline Ref<ScrollingLand> Present;

    virtual ~ScrollingLand() = default;
    virtual bool HasField() const = 0;
    // The area that the hero and flying enemies can reach: its near left and far right corners.
    virtual std::pair<Vector3, Vector3> Field() const = 0;
    virtual bool IsLeftBehind(Vector3 place) const = 0;
    virtual void AttachToLand(SceneObject& thing) const = 0;  // makes it roll away with the land

    static bool IsFlying() { return Present && Present->HasField(); }
};
