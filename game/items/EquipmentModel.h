// The hero on the equipment page, who greets whoever opens it.
#pragma once

#include "engine/Component.h"

class EquipmentModel : public Component {
public:
    void Greet();

protected:
    void OnFirstFrame() override { Greet(); }
};
