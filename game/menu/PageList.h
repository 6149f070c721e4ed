// On a page's list: its parts rise when the player comes, and it is back at its top once he has
// left.
#pragma once

#include "engine/Component.h"

class PageList : public Component {
protected:
    void OnFrame() override;

private:
    bool isSeen = false;
};
