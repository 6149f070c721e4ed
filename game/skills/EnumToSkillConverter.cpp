#include "game/skills/EnumToSkillConverter.h"

#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/Player.h"
#include "game/combat/Weapon.h"
#include "game/multiplayer/BotPartner.h"
#include "game/skills/BulletSkills.h"
#include "game/skills/CloseCombatSkills.h"
#include "game/skills/PartnerSkills.h"
#include "game/skills/ReturnFire.h"
#include "game/skills/ShockwaveSkills.h"
#include "game/skills/SkillControl.h"
#include "game/skills/StatBoosts.h"
#include "game/skills/WeaponSkills.h"
#include "game/stage/GameControl.h"

DESCRIBE(SkillToIcon, void, SkillEnum, Icon, SkillType)
DESCRIBE(SkillIndicator, void, SkillType, IndicatorIcon)
DESCRIBE(SkillUnlockParameters, void, ChapterToBeat, Skills)
DESCRIBE(EnumToSkillConverter, Component, SkillUnlockParameters, SkillIndicator, LevelUpSkills,
         MultiplayerSkills, AngelSkills)

std::shared_ptr<Skill> EnumToSkillConverter::ConvertEnumToSkill(Ref<PlayerBehavior> target,
                                                                Skills skill) {
    constexpr auto once = OneTimeSkill::YES, often = OneTimeSkill::NO;
    constexpr auto shield = CloseCombatSkillType::Shield, orb = CloseCombatSkillType::Orb,
                   trail = CloseCombatSkillType::Trail;
    // Many ask for a skill's name only, for somebody who cannot shoot.
    Weapon* weapon = target ? target->WeaponInHand.Get() : nullptr;
    Ref<SceneObject> muzzle = weapon ? weapon->BulletSpawnPosition : nullptr;
    switch (skill) {
        case Skills::Heal:
            return std::make_shared<Heal>(SkillsID::HealID, skill, often);
        case Skills::Shield:
            return std::make_shared<ShieldGuardSkill>(SkillsID::SkilNotOnGS, skill, once, shield);
        case Skills::ForceField:
            return std::make_shared<InvincibilityStarSkill>(SkillsID::ForceFieldID, skill, once,
                                                            shield);
        case Skills::FlameBullet:
            return std::make_shared<BlazeSkill>(SkillsID::FlameBulletsID, skill, once);
        case Skills::Ricochet:
            return std::make_shared<RicochetSkill>(SkillsID::RicochetID, skill, once);
        case Skills::BouncyWall:
            return std::make_shared<BouncyWallSkill>(SkillsID::BouncyWallID, skill, once);
        case Skills::BurstMode:
            return std::make_shared<BurstMode>(SkillsID::BurstID, skill, once);
        case Skills::DoubleBarrel:
            return std::make_shared<DoubleBarrel>(SkillsID::DoubleBarrelID, skill, once);
        case Skills::SprayAndPray:
            return std::make_shared<SprayAndPray>(SkillsID::SkilNotOnGS, skill, often, muzzle);
        case Skills::WeaponPowerMajor:
            return std::make_shared<WeaponPower>(SkillsID::WeaponPowerID, skill, often);
        case Skills::WeaponPowerMinor:
            return std::make_shared<MinorAttackBoost>(SkillsID::WeaponPowerJrID);
        case Skills::MaxHP:
            return std::make_shared<MaxHP>(SkillsID::MaxHpID, skill, often);
        case Skills::Lifesteal:
            return std::make_shared<Lifesteal>(SkillsID::LifestealID, skill, once);
        case Skills::CriticalHitMajor:
            return std::make_shared<MajorCriticalBoost>(SkillsID::CriticalHitID, skill, often);
        case Skills::CriticalHitMinor:
            return std::make_shared<MinorCriticalBoost>(SkillsID::CriticalBoostJrID, skill, often);
        case Skills::Headshot:
            return std::make_shared<HeadshotBoost>(SkillsID::HeadshotID, skill, once);
        case Skills::RateOfFireMajor:
            return std::make_shared<RateOfFire>(SkillsID::RateOfFireID, skill, often);
        case Skills::RateOfFireMinor:
            return std::make_shared<MinorAttackSpeedBoost>(SkillsID::RateOfFireJrID, skill, often);
        case Skills::FrostBullet:
            return std::make_shared<SlowSkill>(SkillsID::FrostID, skill, once);
        case Skills::Dodge:
            return std::make_shared<DodgeChanceIncrease>(SkillsID::DodgeID, skill, once);
        case Skills::Adrenaline:
            return std::make_shared<Adrenaline>(SkillsID::AdrenalineID, skill, once);
        case Skills::Lightning:
            return std::make_shared<Lightning>(SkillsID::LightningID, skill, once);
        case Skills::ReturnFire:
            return std::make_shared<ReturnFire>(SkillsID::ReturnFireID, skill, once);
        case Skills::ToxicBullet:
            return std::make_shared<PoisonSkill>(SkillsID::ToxicBulletsID, skill, once);
        case Skills::FlameShockwave:
            return std::make_shared<FireShockwaveSkill>(SkillsID::FireShockwaveID, skill, once);
        case Skills::SlowShockwave:
            return std::make_shared<FrostShockwave>(SkillsID::FrostShockwaveID, skill, once);
        case Skills::ToxicShockwave:
            return std::make_shared<PoisonShockwaveSkill>(SkillsID::ToxicShockwaveID, skill, once);
        case Skills::BlastSteps:
            return std::make_shared<BlastStepsSkill>(SkillsID::BlastStepsID, skill, once, trail);
        case Skills::ToxicOrbs:
            return std::make_shared<PoisonCircleSkill>(SkillsID::SkilNotOnGS, skill, once, orb);
        case Skills::FlameOrbs:
            return std::make_shared<FireCircleSkill>(SkillsID::SkilNotOnGS, skill, once, orb);
        case Skills::FrostOrbs:
            return std::make_shared<IceCircleSkill>(SkillsID::SkilNotOnGS, skill, once, orb);
        default:
            return nullptr;
    }
}

const SkillToIcon* EnumToSkillConverter::Find(Skills skill) {
    if (!Instance) return nullptr;
    for (const SkillToIcon& entry : Instance->AllSkills)
        if (entry.SkillEnum == skill) return &entry;
    return nullptr;
}

void EnumToSkillConverter::CheckContent(ContentReport& report) const {
    auto heals = std::ranges::count(AngelSkills, Skills::Heal, &SkillToIcon::SkillEnum);
    report.Check(heals == 1 && AngelSkills.size() > 1,
                 "AngelSkills needs one Heal, and something else");
}

SpriteName EnumToSkillConverter::IconOf(Skills skill) {
    const SkillToIcon* entry = Find(skill);
    return entry ? entry->Icon : Text("Skill", NameOf(skill));
}

SpriteName EnumToSkillConverter::IndicatorOf(SkillType type) const {
    for (const ::SkillIndicator& entry : SkillIndicator)
        if (entry.SkillType == type) return entry.IndicatorIcon;
    return {};
}

void EnumToSkillConverter::OnCreate() {
    if (!Instance) {
        Instance = this;
        AllSkills = LevelUpSkills;
        AllSkills.insert(AllSkills.end(), AngelSkills.begin(), AngelSkills.end());
    }
    object->KeepAcrossScenes();
}

void EnumToSkillConverter::Offer(const std::vector<SkillToIcon>& skills) {
    LevelUpSkills.insert(LevelUpSkills.end(), skills.begin(), skills.end());
    AllSkills.insert(AllSkills.end(), skills.begin(), skills.end());
}

void EnumToSkillConverter::OnFirstFrame() {
    int chapter = GamesparksData::PlayerData.MapProgress.Chapter;
    if (!IsSignedIn() || !GamesparksData::ChapterDataGS.contains(chapter)) return;
    for (auto& unlock : SkillUnlockParameters)
        if (unlock.ChapterToBeat < chapter) Offer(unlock.Skills);
}

void EnumToSkillConverter::OnFrame() {
    bool isShared = !GameSettings::IsSinglePlayer() || BotPartner::Instance;
    if (isShared == _multiplayerSkillsAdded) return;
    if (isShared) {
        if (!GameSettings::CurrentEvent || !IsSignedIn()) return;
        Offer(MultiplayerSkills);
    } else {
        for (auto* pool : {&LevelUpSkills, &AllSkills}) {
            for (const SkillToIcon& skill : MultiplayerSkills) {
                auto found = std::find(pool->begin(), pool->end(), skill);
                if (found != pool->end()) pool->erase(found);
            }
        }
    }
    _multiplayerSkillsAdded = isShared;
}

// When there are fewer, some come twice; an empty pool gives way to all skills: a choice is never
// empty.
std::vector<SkillToIcon> EnumToSkillConverter::Draw(std::vector<SkillToIcon> pool,
                                                    size_t count) const {
    if (pool.empty()) pool = AllSkills;
    if (pool.empty()) pool = {{Skills::Heal, {}}};
    std::vector<SkillToIcon> left, drawn;
    while (drawn.size() < count) {
        if (left.empty()) left = pool;
        drawn.push_back(Chance().Pick(left));
        std::erase_if(left, [&](const SkillToIcon& entry) {
            return entry.SkillEnum == drawn.back().SkillEnum;
        });
    }
    return drawn;
}

static std::vector<SkillToIcon> UsefulOnes(std::vector<SkillToIcon> pool) {
    const Player* hero = Player::Instance.Get();
    if (hero && hero->SkillControl)
        std::erase_if(pool, [&](const SkillToIcon& entry) {
            return !hero->SkillControl->HasUseFor(entry.SkillEnum);
        });
    return pool;
}

std::vector<SkillToIcon> EnumToSkillConverter::DrawLevelUpSkills(size_t count) const {
    return Draw(UsefulOnes(LevelUpSkills), count);
}

SkillToIcon EnumToSkillConverter::DrawAngelSkill() const {
    std::vector<SkillToIcon> pool = UsefulOnes(AngelSkills);
    std::erase_if(pool, [](const SkillToIcon& entry) { return entry.SkillEnum == Skills::Heal; });
    return pool.empty() ? DrawLevelUpSkills(1).front() : Draw(std::move(pool), 1).front();
}

void EnumToSkillConverter::InitializeSkillToSelect() {
    _skillsToSelect.clear();
    for (const SkillToIcon& drawn : Draw(LevelUpSkills, 3))
        _skillsToSelect.push_back(drawn.SkillEnum);
    GameControl::Instance->GamePause = GamePause::YES;
}

void EnumToSkillConverter::RemoveSkill(Skills skill) {
    auto found = std::find_if(LevelUpSkills.begin(), LevelUpSkills.end(),
                              [&](const SkillToIcon& entry) { return entry.SkillEnum == skill; });
    if (found != LevelUpSkills.end()) LevelUpSkills.erase(found);
}
