// Rings of fire, frost and poison that spread from the hero's feet.
#pragma once

#include "game/skills/Skill.h"

class FireShockwaveSkill : public Shockwaves {
public:
    using Shockwaves::Shockwaves;
    std::shared_ptr<Damage> GetDamage() override;
    void PlayEffect() override { ShowRing("FireShockwave"); }
};

class FrostShockwave : public Shockwaves {
public:
    using Shockwaves::Shockwaves;
    std::shared_ptr<Damage> GetDamage() override;
    void PlayEffect() override { ShowRing("FrostShockwave"); }
};

class PoisonShockwaveSkill : public Shockwaves {
public:
    using Shockwaves::Shockwaves;
    std::shared_ptr<Damage> GetDamage() override;
    void PlayEffect() override { ShowRing("PoisonShockwave"); }
};
