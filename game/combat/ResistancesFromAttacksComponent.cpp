#include "game/combat/ResistancesFromAttacksComponent.h"

#include "engine/Describe.h"
#include "game/combat/Damage.h"

DESCRIBE(SpecialStatsComponent, Component)
DESCRIBE(ResistancesFromAttacksComponent, SpecialStatsComponent, Resistances)

void ResistancesFromAttacksComponent::ReduceDamage(Damage& damage) const {
    auto found = Resistances.find(damage.Type);
    if (found != Resistances.end()) damage.Reduce(found->second / 100);
}
