#include "game/modes/plane/CustomTouch.h"

#include "engine/StartOver.h"

STARTS_OVER(CustomTouch, TouchID, StartPosition, EndPosition)

void CustomTouch::InitializeTouch(int touchID, Vector3 place) {
    TouchID = touchID;
    StartPosition = EndPosition = place;
}

void CustomTouch::UpdateTouchPosition(Vector3 place) {
    EndPosition = std::exchange(StartPosition, place);
}
