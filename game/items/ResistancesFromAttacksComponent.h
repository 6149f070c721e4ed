// A character's resistance to each kind of damage, in percent.
#pragma once

#include "game/Enumerations.h"
#include "game/items/ItemController.h"

class Damage;

class ResistancesFromAttacksComponent : public SpecialStatsComponent {
public:
    std::map<DamageType, float> Resistances;
    void ReduceDamage(Damage& damage) const;
};
