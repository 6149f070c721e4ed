// Remembers that the player has finished the first-run tutorial and has seen the menu's one-time
// offers and requests. Temporary players and tests start out this way.
#pragma once

#include "engine/Preferences.h"
#include "game/backend/FileEncryptor.h"

inline constexpr const char* TutorialFinishKey = "TUTORIAL_FINISH_KEY";

inline bool HasFinishedTutorial() {
    return Preferences::GetInt(TutorialFinishKey) != 0;
}

inline void StoreFinishedTutorial() {
    for (const char* key : {TutorialFinishKey, "FinishedTutorial", "SHOW_STARTER_PACK",
                            "DontShowRateUs", "Tutorial_Finish_Check", "FinishedMenuLessons"})
        Preferences::SetInt(key, 1);
    Preferences::Save();
}

// Makes the menu's lessons appear although the tutorial is finished.
inline void ReopenMenuLessons() {
    Preferences::Remove("FinishedMenuLessons");
}

// Players from before there was a tutorial don't need it. They are recognised by the copy of the
// backend's tables that was stored when they first opened the menu signed in.
inline bool HasPlayedBeforeTutorial() {
    return FileEncryptor::FileExists("MapData", true);
}
