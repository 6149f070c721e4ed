// The sky behind the planets. The camera changes its colour on the way.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class SpaceSky : public Component {
protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    Color color;  // the initial one
};
