// Rings of fire, frost and poison that run out from the hero's feet.
#pragma once

#include "game/skills/Skill.h"

class FireShockwaveSkill : public Shockwaves {
public:
    FireShockwaveSkill(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill);
    std::shared_ptr<Damage> GetDamage() override;
    void PlayEffect() override { ShowRing("FireShockwave"); }
};

class FrostShockwave : public Shockwaves {
public:
    FrostShockwave(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill);
    std::shared_ptr<Damage> GetDamage() override;
    void PlayEffect() override { ShowRing("FrostShockwave"); }
};

class PoisonShockwaveSkill : public Shockwaves {
public:
    PoisonShockwaveSkill(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill);
    std::shared_ptr<Damage> GetDamage() override;
    void PlayEffect() override { ShowRing("PoisonShockwave"); }
};
