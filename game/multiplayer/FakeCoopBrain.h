// Decides where the bot partner goes and whom it fights.
#pragma once

#include "engine/Component.h"

class FakeCoopBrain : public Component {
public:
    void OnStageStart() {}
    void OnLevelParametersInitialize() {}
    void OnStageEnd() {}
};
