// Whether the game is signed in to its backend and holds its data.
#pragma once

class GamesparksAuthenticationManager {
public:
    static inline bool GamesparksInitialized = false;
    static inline bool GamesparksAuthenticationSentInTutorial = false;
    static inline bool GamesparksAuthenticatedTutorial = false;
};
