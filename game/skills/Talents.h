// What each talent does for the hero. Create a new one for each use: it reads the player's profile
// and the backend's table only when constructed.
#pragma once

#include <string>

class Talent {
public:
    virtual ~Talent() = default;
    virtual void Activate() = 0;  // applies it to the hero when a run begins

    float GetIncreaseValue() const { return IncreaseStatValue; }  // 0 if it isn't owned
    const std::string& Name() const;
    const std::string& Description() const;

    const int ID;  // in the backend's table and in the texts; not the value in `Talents`

protected:
    explicit Talent(int id);

    const float IncreaseStatValue;
};

template <int Id>
class TalentOf : public Talent {
protected:
    TalentOf() : Talent(Id) {}
};

class RecoverTalent : public TalentOf<1> {
    void Activate() override;
};
class AttackTalent : public TalentOf<2> {
    void Activate() override;
};
class MaxHPTalent : public TalentOf<3> {
    void Activate() override;
};
class CollisionResistanceTalent : public TalentOf<4> {
    void Activate() override;
};
class AttackSpeedTalent : public TalentOf<5> {
    void Activate() override;
};
class LevelUpHealTalent : public TalentOf<6> {
    void Activate() override;
};
class EnhanceEquipmentTalent : public TalentOf<7> {
    void Activate() override {}  // the items read its value
};
class TimeRewardTalent : public TalentOf<8> {
    void Activate() override {}  // no effect during a run
};
class GloryTalent : public TalentOf<9> {
    void Activate() override;
};
class MaxHPAuraTalent : public TalentOf<10> {
    void Activate() override;
};
class AttackAuraTalent : public TalentOf<11> {
    void Activate() override;
};
class MovementSpeedTalent : public TalentOf<12> {
    void Activate() override;
};
class SecondaryAttackPowerTalent : public TalentOf<13> {
    void Activate() override;
};
class SecondaryAttackChargeTalent : public TalentOf<14> {
    void Activate() override;
};
