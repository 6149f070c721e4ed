// Whether the first-run tutorial is going on, for everybody who needs to know no more about it.
#pragma once

#include "game/services/MonoAwakeSingleton.h"

class TutorialManager;

inline bool IsInTutorial() {
    return bool(MonoAwakeSingleton<TutorialManager>::Instance);
}
