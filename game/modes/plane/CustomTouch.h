// Tracks a finger dragging over the ground. The dragged object moves by the difference between two
// frames, so it never jumps to the finger.
#pragma once

#include "engine/Math.h"

class CustomTouch {
public:
    static inline int TouchID = -1;  // 1 for the first finger; -1 while nothing is dragged
    static inline Vector3 StartPosition, EndPosition;  // despite their names: where the finger is
                                                       // now, and where it was one frame ago

    static bool TouchInitialized() { return TouchID != -1; }
    static Vector3 DeltaMove() {
        return EndPosition - StartPosition;
    }  // the opposite of the finger's latest movement

    static void InitializeTouch(int touchID, Vector3 position);
    static void UpdateTouchPosition(Vector3 position);
    static void FinishTouch() { TouchID = -1; }
};
