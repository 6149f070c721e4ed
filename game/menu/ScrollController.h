// No scene of the game uses this: keeps a list still while the finger moves sideways, as that is
// meant for something behind the list.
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
    bool isDecided = true;  // whether the direction of the swipe is known
};
