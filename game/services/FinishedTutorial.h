// What tells that this player has been through the first-run tutorial, and has seen what the menu
// offers and asks once. Trials and tests begin so.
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

// The menu's lessons come all the same.
inline void StoreOpenLessons() {
    Preferences::Remove("FinishedMenuLessons");
}

// Whoever played when there was no tutorial yet needs none. The first visit to the menu with a
// session has left the backend's tables.
inline bool HasPlayedBeforeTutorial() {
    return FileEncryptor::FileExists("MapData", true);
}
