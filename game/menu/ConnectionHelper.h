// Draws a straight line of the interface from one part to another, which may both move.
#pragma once

#include "engine/Component.h"

class Rect;

class ConnectionHelper : public Component {
protected:
    void OnFrame() override;

private:
    Ref<Rect> start, end;
    Ref<Rect> strechObj;  // 1 wide, and held at its left end
};
