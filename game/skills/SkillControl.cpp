#include "game/skills/SkillControl.h"

#include "game/GameSettings.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/SpecialStatsComponent.h"
#include "game/combat/Weapon.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/services/InTutorial.h"
#include "game/skills/BulletSkills.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/WeaponSkills.h"

DESCRIBE(SkillControl, Component)

template <class Kind>
static auto FindSame(std::vector<std::shared_ptr<Kind>>& list, const Skill& skill) {
    return std::find_if(list.begin(), list.end(),
                        [&](auto& held) { return typeid(*held) == typeid(skill); });
}

// Returns the skill as that kind if its class derives from it directly, else null.
template <class Kind>
static std::shared_ptr<Kind> AsKind(const std::shared_ptr<Skill>& skill) {
    return DerivesDirectlyFrom<Kind>(*skill) ? std::static_pointer_cast<Kind>(skill) : nullptr;
}

void SkillControl::OnFirstFrame() {
    _owner = object->Get<PlayerBehavior>();
    if (!_owner->WeaponInHand) return;
    AddSkill(std::make_shared<BasicShoot>(-1, Skills::Heal, OneTimeSkill::YES,
                                          _owner->WeaponInHand->BulletSpawnPosition));
    AddSkill(std::make_shared<BasicSkill>(-1, Skills::Heal, OneTimeSkill::YES));
}

void SkillControl::AddSkill(std::shared_ptr<Skill> skill) {
    if (!skill || !_owner) return;
    if (skill->SkillEnum != Skills::Heal) _allSkills.push_back(skill);
    AddByKind(skill);
    for (auto* special : object->GetAll<SpecialStatsComponent>()) special->ImproveSkill(*skill);
    NotifyPartner(*skill);
    bool isUsedUp = skill->OneTimeSkill == OneTimeSkill::YES && !IsInTutorial();
    if (isUsedUp && EnumToSkillConverter::Instance)
        EnumToSkillConverter::Instance->RemoveSkill(skill->SkillEnum);
}

std::shared_ptr<Skill> SkillControl::AddSkill(Skills skill) {
    std::shared_ptr<Skill> made = EnumToSkillConverter::ConvertEnumToSkill(_owner, skill);
    AddSkill(made);
    return made;
}

void SkillControl::AddByKind(const std::shared_ptr<Skill>& skill) {
    if (auto bullet = AsKind<BulletType>(skill)) {
        if (FindSame(_bulletSkills, *skill) == _bulletSkills.end())
            _bulletSkills.push_back(bullet);
        else
            LogInfo("Skill Of Type ", ClassOf(*skill)->name, " Already Added");
    } else if (auto weapon = AsKind<WeaponSkill>(skill)) {
        // Listed only once, but its effects add up each time it is taken.
        if (FindSame(_weaponSkills, *skill) == _weaponSkills.end()) _weaponSkills.push_back(weapon);
        weapon->SetOwner(_owner);
        weapon->ReduceDamageAndAttackSpeed();
    } else if (auto boost = AsKind<BoostSkill>(skill)) {
        _boostSkills.push_back(boost);
        boost->Target = _owner;
        boost->IncreaseStats();
    } else if (auto behaviour = AsKind<BulletBehaviour>(skill)) {
        _bulletBehaviourSkills.push_back(behaviour);
    } else if (auto onDeath = AsKind<EnemyDeathSkill>(skill)) {
        _onEnemyDeathSkills.push_back(onDeath);
    } else if (auto closeCombat = AsKind<CloseCombatSkill>(skill)) {
        AddCloseCombatSkill(closeCombat);
    } else if (auto wave = AsKind<Shockwaves>(skill)) {
        _activatedOnTickSkills.push_back(wave);
        wave->Owner = _owner;
    } else if (auto onHit = AsKind<ActivatedOnHit>(skill)) {
        _activatedOnHitSkills.push_back(onHit);
        onHit->Owner = _owner;
    } else if (auto onDistance = AsKind<ActivatedOnDistance>(skill)) {
        _activatedOnDistanceSkills.push_back(onDistance);
        onDistance->Owner = _owner;
    } else {
        LogError("the skill ", skill->Name,
                 " does nothing: its class is not described as one of the kinds in Skill.h");
    }
}

void SkillControl::AddCloseCombatSkill(const std::shared_ptr<CloseCombatSkill>& skill) {
    List<CloseCombatSkill>& list = CloseCombat(skill->SkillType);
    if (FindSame(list, *skill) != list.end()) return;
    list.push_back(skill);
    skill->Target = _owner;
    skill->ActivatePerk();
    if (skill->SkillType == CloseCombatSkillType::Orb) RearangePerks();
}

// Spaces the orbs evenly over half a circle.
void SkillControl::RearangePerks() {
    List<CloseCombatSkill>& orbs = GetOrbSkills();
    int step = 180 / int(orbs.size());
    for (size_t i = 1; i < orbs.size(); ++i) {
        if (!orbs[i]->Perk || !orbs[i - 1]->Perk) continue;
        float yaw = orbs[i - 1]->Perk->Rotation().EulerAngles().y;
        orbs[i]->Perk->SetRotation(Quaternion::Euler(0, yaw + float(step), 0));
    }
}

void SkillControl::NotifyPartner(const Skill& skill) {
    if (GameSettings::IsSinglePlayer() || _owner != Player::Instance) return;
    if (IsExactly<BasicShoot>(skill) || IsExactly<BasicSkill>(skill)) return;
    PhotonNetworkExtension::RPC("SendSkillEnum", RpcTarget::Others,
                                {int(skill.SkillEnum), FrontBulletCount, DiagonalBulletCount,
                                 SideBulletCount, RearBulletCount},
                                _owner->photonView);
}

bool SkillControl::HasUseFor(Skills skill) const {
    const PlayerParameters& stats = *_owner->Stats();
    if (skill == Skills::Heal) return stats.CurrentHP < stats.MaxHealth;
    std::shared_ptr<Skill> made = EnumToSkillConverter::ConvertEnumToSkill(_owner, skill);
    return made && (made->OneTimeSkill == OneTimeSkill::NO || !Contains(*made));
}

void SkillControl::RemoveSkill(const Skill& skill) {
    auto held = FindSame(_allSkills, skill);
    if (held == _allSkills.end()) return;
    std::shared_ptr<Skill> removed = *held;  // keeps it alive, as `skill` may be this very one
    _allSkills.erase(held);
    auto remove = [&](auto& list) {
        if (auto found = FindSame(list, skill); found != list.end()) list.erase(found);
    };
    if (DerivesDirectlyFrom<BulletType>(skill)) remove(_bulletSkills);
    if (DerivesDirectlyFrom<WeaponSkill>(skill)) remove(_weaponSkills);
    if (DerivesDirectlyFrom<BoostSkill>(skill)) remove(_boostSkills);
    if (DerivesDirectlyFrom<BulletBehaviour>(skill)) remove(_bulletBehaviourSkills);
    if (DerivesDirectlyFrom<EnemyDeathSkill>(skill)) remove(_onEnemyDeathSkills);
    if (DerivesDirectlyFrom<Shockwaves>(skill)) remove(_activatedOnTickSkills);
    if (DerivesDirectlyFrom<ActivatedOnHit>(skill)) remove(_activatedOnHitSkills);
    if (DerivesDirectlyFrom<ActivatedOnDistance>(skill)) remove(_activatedOnDistanceSkills);
    if (DerivesDirectlyFrom<CloseCombatSkill>(skill)) {
        auto& list = CloseCombat(static_cast<const CloseCombatSkill&>(skill).SkillType);
        auto found = FindSame(list, skill);
        if (found != list.end() && (*found)->Perk) (*found)->Perk->Destroy();
        remove(list);
    }
    // Removing a copy lowers the bullet count by two; removing the last one resets it.
    auto lower = [&](int& count) { count = Contains(*removed) ? std::max(0, count - 2) : 0; };
    if (IsExactly<DoubleBarrel>(skill)) lower(FrontBulletCount);
    if (IsExactly<SprayAndPray>(skill)) lower(DiagonalBulletCount);
    if (IsExactly<SideBullet>(skill)) lower(SideBulletCount);
    if (IsExactly<RearBullet>(skill)) lower(RearBulletCount);
}

bool SkillControl::Contains(const Skill& skill) const {
    return std::any_of(_allSkills.begin(), _allSkills.end(),
                       [&](auto& held) { return typeid(*held) == typeid(skill); });
}

void SkillControl::OnFrame() {
    for (auto& skill : List<Shockwaves>(_activatedOnTickSkills)) skill->Update();
    for (auto& skill : List<ActivatedOnDistance>(_activatedOnDistanceSkills)) {
        skill->CheckDistance();
        skill->ActivateSkill();
    }
}

void SkillControl::Shoot() {
    for (auto& skill : List<WeaponSkill>(_weaponSkills)) skill->Shoot();
}

void SkillControl::ActivateOnHitSkills(Ref<CharacterBehavior> damageDealer) {
    for (auto& skill : List<ActivatedOnHit>(_activatedOnHitSkills)) skill->Activate(damageDealer);
}

void SkillControl::ActivateEnemyDeathSkills(CharacterBehavior& dying) {
    for (auto& skill : List<EnemyDeathSkill>(_onEnemyDeathSkills)) skill->Activate(dying);
}
