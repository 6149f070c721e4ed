// Covers the shop while the store isn't responding.
#pragma once

#include "engine/Component.h"

class ShopInitPopup : public Component {
public:
    void OnButtonClick();  // tries again
    void OnCloseButtonClick();

protected:
    void OnFrame() override;
};
