// The colours in which players' names are written, by the ids that profiles keep.
#pragma once

#include "engine/Math.h"

class NameColors {
public:
    static Color Of(int id);
    // Two players are told apart by them: another one if it is taken or unknown.
    static Color OfPartner(int id, int own);
};
