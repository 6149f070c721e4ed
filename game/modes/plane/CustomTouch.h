// Follows a finger over the ground. What it drags moves by the difference between two frames, and
// so never jumps to the finger.
#pragma once

#include "engine/Math.h"

class CustomTouch {
public:
    static inline int TouchID = -1;  // 1 for the first finger; -1 while nobody drags
    static inline Vector3 StartPosition, EndPosition;  // where the finger is, and where it was

    static bool TouchInitialized() { return TouchID != -1; }
    static Vector3 DeltaMove() { return EndPosition - StartPosition; }  // back to there

    static void InitializeTouch(int touchID, Vector3 place);
    static void UpdateTouchPosition(Vector3 place);
    static void FinishTouch() { TouchID = -1; }
};
