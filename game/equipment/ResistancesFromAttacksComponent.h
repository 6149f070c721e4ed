// A character's resistance to each kind of damage, in percent.
#pragma once

#include "engine/Component.h"

class ResistancesFromAttacksComponent : public Component {};
