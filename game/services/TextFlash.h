// Briefly enlarges a text.
#pragma once

#include "engine/Component.h"

class TextFlash : public Component {
public:
    void Flash();

protected:
    void OnFirstFrame() override { _scaleReset = _scale; }
    void OnFrame() override;

private:
    float _scale = 1.3f, _scaleReset = 1.3f;
    bool _lerp = false;
};
