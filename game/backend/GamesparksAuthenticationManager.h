// Signs the player in to the backend.
#pragma once

#include "engine/Component.h"

class GamesparksAuthenticationManager : public Component {
public:
    static inline bool GamesparksInitialized = false;  // the session can be used
    static inline bool GamesparksAuthenticationSentInTutorial = false;
    static inline bool GamesparksAuthenticatedTutorial = false;
};
