// A character's resistance to each kind of damage, in percent.
#pragma once

#include "engine/Component.h"
#include "game/Enumerations.h"

class Damage;

class ResistancesFromAttacksComponent : public Component {
public:
    std::map<DamageType, float> Resistances;
    void ReduceDamage(Damage& damage) const;
};
