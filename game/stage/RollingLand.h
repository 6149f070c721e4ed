// What shots, signs and wrecks ask a stage whose land rolls towards the hero. Other stages have
// none.
#pragma once

#include "engine/Math.h"
#include "engine/Object.h"

class SceneObject;

class RollingLand {
public:
    static inline Ref<RollingLand> Present;

    virtual ~RollingLand() = default;
    virtual bool HasField() const = 0;
    // Where the hero and whoever flies can get: its near left and its far right corner.
    virtual std::pair<Vector3, Vector3> Field() const = 0;
    virtual bool IsLeftBehind(Vector3 place) const = 0;
    virtual void LeaveOnLand(SceneObject& thing) const = 0;  // it rolls away with the land

    static bool IsFlying() { return Present && Present->HasField(); }
};
