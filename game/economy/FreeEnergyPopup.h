// Energy as a gift for who has too little to play.
#pragma once

#include "engine/Component.h"

class FreeEnergyPopup : public Component {
public:
    void ShowPopup() {}
    void OnClaimButtonClick() {}
};
