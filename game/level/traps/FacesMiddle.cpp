#include "game/level/traps/FacesMiddle.h"

#include "engine/SceneObject.h"

DESCRIBE(FacesMiddle, Component)

Quaternion RotationTowardsMiddle(Vector3 position) {
    constexpr float middle = 5.5f;  // x of every arena's centre
    float toMiddle = middle - position.x;
    return Quaternion::Euler(0, toMiddle > 0.5f ? 90 : toMiddle < -0.5f ? 270 : 180, 0);
}

void FacesMiddle::OnFirstFrame() {
    object->SetRotation(RotationTowardsMiddle(object->Position()));
}
