// Follows the hand with which the menu's lessons point at something.
#pragma once

#include "engine/Frame.h"
#include "engine/Input.h"
#include "engine/Scenes.h"
#include "engine/Screen.h"
#include "engine/canvas/Rect.h"
#include "game/onboarding/MenuPointer.h"

// What it lies on; nothing when it is not there.
inline std::string PointedAt() {
    const PointingHand* hand = Scenes::FindFirst<PointingHand>();
    return hand && hand->IsShown() ? hand->target->name : "";
}

inline void TapHand() {
    const Rect& hand = *Rect::Of(*Scenes::FindFirst<PointingHand>()->object);
    Vector2 place = hand.ToScreen(hand.Center()), screen = Screen::Size();
    for (bool isDown : {true, false}) {
        Input::PostTouch(0, {place.x / screen.x, place.y / screen.y}, isDown);
        AdvanceFrame();
    }
    AdvanceFrames(60);
}
