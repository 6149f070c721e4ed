// Follows the hand with which the menu's lessons point at something.
#pragma once

#include "engine/Frame.h"
#include "engine/Input.h"
#include "engine/Scenes.h"
#include "game/onboarding/MenuPointer.h"

// What it lies on; nothing when it is not there.
inline std::string PointedAt() {
    const PointingHand* hand = Scenes::FindFirst<PointingHand>();
    return hand && hand->IsShown() ? hand->target->name : "";
}

inline void TapHand() {
    Input::PostTap(*Scenes::FindFirst<PointingHand>()->object);
    AdvanceFrames(62);
}
