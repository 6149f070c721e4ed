// Shows one item, to wear or to improve it.
#pragma once

#include "engine/Component.h"

class ItemPanelController : public Component {
public:
    void OnUpgradeComplete() {}
};
