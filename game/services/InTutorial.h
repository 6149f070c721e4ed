// Tells whether the first-run tutorial is running, without including its other headers.
#pragma once

#include "game/services/MonoAwakeSingleton.h"

class TutorialManager;

inline bool IsInTutorial() {
    return bool(MonoAwakeSingleton<TutorialManager>::Instance);
}
