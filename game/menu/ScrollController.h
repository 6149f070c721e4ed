// No scene of the game uses this: keeps a list still while the finger moves sideways, which then
// means something behind it.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class ScrollView;

class ScrollController : public Component {
protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override { Release(); }

private:
    void Release();

    Ref<ScrollView> scrollRect;
    Vector2 pressedAt;
    bool isDecided = true;  // which way the finger moves
};
