// Chooses how fine the picture is drawn, before anything else is shown.
#pragma once

#include "engine/Component.h"

class BenchmarkQualityControll : public Component {
protected:
    void OnFirstFrame() override;
};
