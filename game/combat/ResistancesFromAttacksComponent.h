// A character's resistance to each kind of damage, in percent.
#pragma once

#include <map>

#include "game/Enumerations.h"
#include "game/combat/SpecialStatsComponent.h"

class Damage;

class ResistancesFromAttacksComponent : public SpecialStatsComponent {
public:
    std::map<DamageType, float> Resistances;
    void ReduceDamage(Damage& damage) const;
};
