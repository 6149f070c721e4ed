// What tells that this player has been through the first-run tutorial. Trials and tests begin so.
#pragma once

#include "engine/Preferences.h"

inline void StoreFinishedTutorial() {
    for (const char* key : {"TUTORIAL_FINISH_KEY", "FinishedTutorial"}) Preferences::SetInt(key, 1);
    Preferences::Save();
}
