// The skills of one character: sorts each new one by its kind, and triggers them when they are due.
#pragma once

#include "engine/Component.h"
#include "game/skills/Skill.h"

class SkillControl : public Component {
public:
    // Extra bullets in each volley.
    int FrontBulletCount = 0;
    int DiagonalBulletCount = 0;  // pairs, like the side bullets
    int SideBulletCount = 0;
    int RearBulletCount = 0;

    void AddSkill(std::shared_ptr<Skill> skill);
    std::shared_ptr<Skill> AddSkill(Skills skill);  // a new one from the catalogue
    void RemoveSkill(const Skill& skill);           // the first one of its class
    bool Contains(const Skill& skill) const;
    // The heal is of use to a hurt character, any other skill to one who lacks it or can have it
    // again.
    bool HasUseFor(Skills skill) const;
    void Shoot();
    void ActivateOnHitSkills(Ref<CharacterBehavior> damageDealer);
    void ActivateEnemyDeathSkills(CharacterBehavior& dying);

    template <class Kind>
    using List = std::vector<std::shared_ptr<Kind>>;
    List<Skill>& GetAllSkills() { return _allSkills; }
    List<BulletType>& GetBulletSkills() { return _bulletSkills; }
    List<WeaponSkill>& GetWeaponSkills() { return _weaponSkills; }
    List<BulletBehaviour>& GetBulletBehaviours() { return _bulletBehaviourSkills; }
    List<EnemyDeathSkill>& GetEnemyDeathSkills() { return _onEnemyDeathSkills; }
    List<CloseCombatSkill>& GetShieldSkills() { return CloseCombat(CloseCombatSkillType::Shield); }
    List<CloseCombatSkill>& GetOrbSkills() { return CloseCombat(CloseCombatSkillType::Orb); }
    List<CloseCombatSkill>& GetSwordSkills() { return CloseCombat(CloseCombatSkillType::Trail); }

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    List<CloseCombatSkill>& CloseCombat(CloseCombatSkillType type) {
        return _closeCombatSkills[int(type)];
    }
    void AddByKind(const std::shared_ptr<Skill>& skill);
    void AddCloseCombatSkill(const std::shared_ptr<CloseCombatSkill>& skill);
    void RearangePerks();
    void NotifyPartner(const Skill& skill);

    Ref<PlayerBehavior> _owner;
    List<Skill> _allSkills;
    List<BulletType> _bulletSkills;
    List<WeaponSkill> _weaponSkills;
    List<BoostSkill> _boostSkills;
    List<BulletBehaviour> _bulletBehaviourSkills;
    List<EnemyDeathSkill> _onEnemyDeathSkills;
    List<CloseCombatSkill> _closeCombatSkills[3];
    List<Shockwaves> _activatedOnTickSkills;
    List<ActivatedOnHit> _activatedOnHitSkills;
    List<ActivatedOnDistance> _activatedOnDistanceSkills;
};
