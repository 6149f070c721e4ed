// Draws a straight line between two parts of the interface, which may both move.
#pragma once

#include "engine/Component.h"

class Rect;

class ConnectionHelper : public Component {
protected:
    void OnFrame() override;

private:
    Ref<Rect> start, end;
    Ref<Rect> strechObj;  // 1 wide, with its pivot at the left end
};
