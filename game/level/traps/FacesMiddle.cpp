#include "game/level/traps/FacesMiddle.h"

#include "engine/SceneObject.h"

DESCRIBE(FacesMiddle, Component)

// Across the room; who stands in its middle looks to where the players come from.
void FacesMiddle::OnFirstFrame() {
    constexpr float middle = 5.5f;  // of every arena
    float way = middle - object->Position().x;
    object->SetRotation(Quaternion::Euler(0, way > 0.5f ? 90 : way < -0.5f ? 270 : 180, 0));
}
