// Covers the shop while the store does not answer.
#pragma once

#include "engine/Component.h"

class ShopInitPopup : public Component {
public:
    void OnButtonClick();  // tries once more
    void OnCloseButtonClick();

protected:
    void OnFrame() override;
};
