// What the menu's buttons do.
#pragma once

#include "engine/Component.h"

struct BackendReply;

class ButtonControl : public Component {
public:
    void OnPopupCloseClick();
    void OnBuyEnergyButtonClick(bool buy);

private:
    static void EnergyBuyResponseCallback(const BackendReply& reply);
};
