// No scene of the game uses this: a lightning orb, besides those of OffencePerk.
#include "engine/Describe.h"
#include "game/combat/AreaDamage.h"
#include "game/combat/Parameters.h"
#include "game/skills/perks/OffencePerk.h"

class BoltPerk : public OffencePerk {
public:
    std::shared_ptr<Damage> GetDamage() const override;
};

DESCRIBE(BoltPerk, OffencePerk)

std::shared_ptr<Damage> BoltPerk::GetDamage() const {
    return std::make_shared<BoltDamage>(Parameters::BoltDamage, Parameters::BoltRadius);
}
