// Follows the hand with which the menu's tutorials point at something.
#pragma once

#include "engine/Frame.h"
#include "engine/Input.h"
#include "engine/Scenes.h"
#include "game/onboarding/MenuPointer.h"

// Returns the name of what it points at, or an empty string.
inline std::string HandTarget() {
    const PointingHand* hand = Scenes::FindFirst<PointingHand>();
    return hand && hand->IsShown() ? hand->target->name : "";
}

inline void TapHand() {
    Input::PostTap(*Scenes::FindFirst<PointingHand>()->object);
    AdvanceFrames(62);
}
