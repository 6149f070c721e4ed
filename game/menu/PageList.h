// On a page's list: its entries rise into place when the page opens, and it scrolls back to the top
// when the page closes.
#pragma once

#include "engine/Component.h"

class PageList : public Component {
protected:
    void OnFrame() override;

private:
    bool isSeen = false;
};
