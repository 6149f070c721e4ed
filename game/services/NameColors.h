// The colours of players' names, by the IDs stored in their profiles.
#pragma once

#include "engine/Math.h"

class NameColors {
public:
    static Color Of(int id);
    // Picks another colour if the partner's is unknown or the same as the player's own.
    static Color OfPartner(int id, int own);
};
