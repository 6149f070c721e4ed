// Skills that change their owner's stats once, when they are taken.
#pragma once

#include "game/skills/Skill.h"

class CharacterParameters;

class MaxHP : public BoostSkill {
public:
    MaxHP(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill);
    void IncreaseStats() override;
    float ReturnMaxHPIncrease() const;  // what it would add

private:
    float _hpToIncreasePercentage;
};

class MinorAttackBoost : public BoostSkill {
public:
    MinorAttackBoost(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill);
    void IncreaseStats() override;

private:
    float _damageIncreasePercentage;
};

class MinorAttackSpeedBoost : public BoostSkill {
public:
    MinorAttackSpeedBoost(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill);
    void IncreaseStats() override;

private:
    float _attackSpeedPercentage;
};

class CriticalBoost : public BoostSkill {
public:
    void IncreaseStats() override;
    void ImproveStat(float fraction);  // an item adds this fraction of the boost, once

protected:
    CriticalBoost(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill, float chance,
                  float damage);

private:
    void Raise(CharacterParameters& stats, float factor) const;

    float _criticalChanceIncrease, _criticalDamageIncrease;  // percent
    bool _alreadyImprove = false;
};

class MinorCriticalBoost : public CriticalBoost {
public:
    MinorCriticalBoost(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill);
};

class MajorCriticalBoost : public CriticalBoost {
public:
    MajorCriticalBoost(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill);
};

class Lifesteal : public BoostSkill {
public:
    Lifesteal(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill);
    void IncreaseStats() override;

private:
    float _healAmmountPercentage;
};

class HeadshotBoost : public BoostSkill {
public:
    HeadshotBoost(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill);
    void IncreaseStats() override;

private:
    float _headshotChance;
};

class DodgeChanceIncrease : public BoostSkill {
public:
    DodgeChanceIncrease(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill);
    void IncreaseStats() override;

private:
    float _dodgeChanceIncreasePercentage;
};

class Heal : public BoostSkill {
public:
    Heal(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill);
    void IncreaseStats() override;

private:
    float _healPercentage;
};

class StrongHeartBoost : public BoostSkill {  // hearts heal more
public:
    using BoostSkill::BoostSkill;
    void IncreaseStats() override;
};

class SmartBoost : public BoostSkill {  // more experience
public:
    using BoostSkill::BoostSkill;
    void IncreaseStats() override;
};

class ExtraLife : public Skill {
public:
    ExtraLife(int id, Skills skillEnum, ::OneTimeSkill oneTimeSkill);
};
