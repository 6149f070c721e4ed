#include "game/modes/plane/CustomTouch.h"

#include "engine/StartOver.h"

STARTS_OVER(CustomTouch, TouchID, StartPosition, EndPosition)

void CustomTouch::InitializeTouch(int touchID, Vector3 position) {
    TouchID = touchID;
    StartPosition = EndPosition = position;
}

void CustomTouch::UpdateTouchPosition(Vector3 position) {
    EndPosition = std::exchange(StartPosition, position);
}
