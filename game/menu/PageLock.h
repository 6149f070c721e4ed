// Keeps a page of the menu closed until the player has come to that level. Its tab tells him so.
#pragma once

#include "engine/Component.h"

class ScreenLockTip;

class PageLock : public Component {
public:
    static void OpenAll();

protected:
    void OnFirstFrame() override;
    int Order() const override { return -1; }  // before the pages are laid side by side

private:
    int level = 1;
    Ref<ScreenLockTip> tip;
};
