// The hero on the equipment page, who greets the player when it opens.
#pragma once

#include "engine/Component.h"

class EquipmentModel : public Component {
public:
    void Greet();

protected:
    void OnFirstFrame() override { Greet(); }
};
