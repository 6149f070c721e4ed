// What each skill changes, in numbers.
#include <doctest/doctest.h>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/DamageControl.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/SpawnedEnemies.h"
#include "game/combat/Weapon.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/skills/BulletSkills.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/HealingAura.h"
#include "game/skills/HolyTouchProjectile.h"
#include "game/skills/NewBullet.h"
#include "game/skills/PartnerSkills.h"
#include "game/skills/SkillControl.h"
#include "game/skills/StatBoosts.h"
#include "game/stage/ResourcesManager.h"
#include "tests/game/Room.h"

namespace {
struct Trial : Room {
    Trial() {
        Hero().InvincibilityStarActivated = true;
        stats.BaseHP = 1000;
        stats.MaxHealth = 1000;
        stats.CurrentHP = 500;
        stats.BaseDamage = 55;
        stats.CurrentDamage = 70;
        stats.AttackSpeed = 2;
        stats.CriticalChance = 0.05f;
        stats.CriticalDamagePercentage = 0.5f;
        stats.DodgeChance = stats.HeadshotChance = stats.BloodthirstPercentage = 0;
    }
    std::shared_ptr<Skill> Take(Skills value) const {
        auto skill = EnumToSkillConverter::ConvertEnumToSkill(&Hero(), value);
        Hero().SkillControl->AddSkill(skill);
        return skill;
    }
    // Rounded to whole numbers and thousandths: "MaxHealth 1200, CurrentHP 600".
    std::string Changes() const {
        const std::pair<const char*, float> values[] = {
            {"MaxHealth", float(stats.MaxHealth)},
            {"CurrentHP", float(stats.CurrentHP)},
            {"CurrentDamage", float(stats.CurrentDamage)},
            {"AttackSpeed", stats.AttackSpeed},
            {"CriticalChance", stats.CriticalChance},
            {"CriticalDamage", stats.CriticalDamagePercentage},
            {"Dodge", stats.DodgeChance},
            {"Headshot", stats.HeadshotChance},
            {"Lifesteal", stats.BloodthirstPercentage}};
        const float before[] = {1000, 500, 70, 2, 0.05f, 0.5f, 0, 0, 0};
        std::string changes;
        for (size_t i = 0; i < std::size(values); ++i) {
            auto& [name, value] = values[i];
            if (std::abs(value - before[i]) < 0.0005f) continue;
            if (!changes.empty()) changes += ", ";
            changes += Text(name, " ", float(std::lround(value * 1000)) / 1000);
        }
        return changes;
    }
    // Bullets of a single shot, including its burst.
    int BulletsOfOneShot() const {
        Hero().WeaponInHand->Shoot();
        int bullets = 0;
        for (int frame = 0; frame < 20; ++frame) {
            for (NewBullet* bullet : Scenes::FindAll<NewBullet>()) {
                ++bullets;
                bullet->object->Destroy();
            }
            AdvanceFrame();
        }
        return bullets;
    }
    FakePlayer* PutPartner(Vector3 position) const {
        auto* partner = Create(TemplateNamed<FakePlayer>("HeroPuppet"), position);
        ResourcesManager::Instance->AllPlayers.push_back(partner->PlayerObservable);
        return partner;
    }
    PlayerParameters& stats = *Hero().Stats();
};
}  // namespace

TEST_CASE("Each skill changes the hero by the right amounts, alone and in pairs") {
    using enum Skills;
    struct {
        std::vector<Skills> taken;
        const char* changes;
        int bullets = 1;
    } const cases[] = {
        {{MaxHP}, "MaxHealth 1200, CurrentHP 600"},
        {{MaxHP, MaxHP}, "MaxHealth 1400, CurrentHP 700"},
        {{Heal}, "CurrentHP 900"},
        {{Heal, Heal}, "CurrentHP 1000"},
        {{WeaponPowerMajor}, "CurrentDamage 86"},
        {{WeaponPowerMinor}, "CurrentDamage 78"},
        {{RateOfFireMajor}, "AttackSpeed 2.5"},
        {{RateOfFireMinor, RateOfFireMinor}, "AttackSpeed 2.645"},
        {{CriticalHitMajor}, "CriticalChance 0.15, CriticalDamage 0.9"},
        {{CriticalHitMinor, CriticalHitMajor}, "CriticalChance 0.2, CriticalDamage 1.1"},
        {{Dodge, Dodge}, "Dodge 0.2"},
        {{Headshot}, "Headshot 0.125"},
        {{Lifesteal}, "Lifesteal 0.015"},
        {{DoubleBarrel}, "CurrentDamage 53", 2},
        {{BurstMode}, "CurrentDamage 63, AttackSpeed 1.7", 2},
        {{SprayAndPray}, "", 3},
        {{DoubleBarrel, DoubleBarrel}, "CurrentDamage 40", 3},
        {{DoubleBarrel, BurstMode}, "CurrentDamage 48, AttackSpeed 1.7", 4},
        {{DoubleBarrel, SprayAndPray}, "CurrentDamage 53", 4},
        {{BurstMode, BurstMode}, "CurrentDamage 57, AttackSpeed 1.445", 2},
        {{BurstMode, SprayAndPray}, "CurrentDamage 63, AttackSpeed 1.7", 6},
        {{SprayAndPray, SprayAndPray}, "", 5},
    };
    for (auto& c : cases) {
        Trial room;
        std::string names;
        for (Skills skill : c.taken) names += Text(NameOf(skill), " "), room.Take(skill);
        CAPTURE(names);
        CHECK(room.Changes() == c.changes);
        CHECK(room.BulletsOfOneShot() == c.bullets);
    }
}

TEST_CASE_FIXTURE(Trial, "The critical chance stops at 1, and an item improves a skill only once") {
    for (int i = 0; i < 12; ++i) Take(Skills::CriticalHitMajor);
    CHECK(stats.CriticalChance == 1);
    auto skill = std::static_pointer_cast<CriticalBoost>(Take(Skills::CriticalHitMajor));
    stats.CriticalChance = 0;
    for (int i = 0; i < 2; ++i) skill->ImproveStat(0.3f);
    CHECK(stats.CriticalChance == doctest::Approx(0.03));
}

TEST_CASE_FIXTURE(
    Trial,
    "Burning, poison and frost deal the right damage, with the backend's table and without") {
    struct {
        Skills skill;
        int perTick;
        float interval, seconds;
    } const cases[] = {{Skills::FlameBullet, 8, 0.25f, 2},
                       {Skills::ToxicBullet, 16, 1, 10000},
                       {Skills::FrostBullet, 10, 0.5f, 2}};
    for (auto& c : cases) {
        CAPTURE(NameOf(c.skill));
        auto skill = std::static_pointer_cast<BulletType>(Take(c.skill));
        auto damage = std::static_pointer_cast<DamageOverTime>(skill->GetDamage());
        CHECK(damage->DamagePerTick == c.perTick);
        CHECK(damage->IntervalReset == c.interval);
        CHECK(damage->DurationReset == c.seconds);
    }
    GamesparksAuthenticationManager::GamesparksInitialized = true;
    GamesparksData::SkillData& table =
        GamesparksData::SkillDataGS[SkillsID::FlameBulletsID].SkillData;
    table = {};
    table.DamageToDealPercentage = 20;
    table.TickInterval = 0.5f;
    table.Duration = 3;
    BlazeSkill flames(SkillsID::FlameBulletsID, Skills::FlameBullet, OneTimeSkill::YES);
    flames.DamageImprovement = 4;
    CHECK(std::static_pointer_cast<DamageOverTime>(flames.GetDamage())->DamagePerTick == 15);
}

TEST_CASE_FIXTURE(Trial, "Frost slows an enemy by 30 percent for two seconds") {
    EnemyBehavior* enemy = Put("Beety", {5.5f, 0, 3}, false);
    enemy->Stats()->MaxHealth = enemy->Stats()->CurrentHP = 100000;
    stats.CurrentDamage = 0;
    float speed = enemy->Stats()->MovementSpeed;
    auto skill = std::static_pointer_cast<BulletType>(Take(Skills::FrostBullet));
    enemy->Stats()->DamageControl->AddDamage(skill->GetDamage(), nullptr);
    Run(1.9f);
    CHECK(enemy->Stats()->MovementSpeed == doctest::Approx(0.7f * speed));
    Run(0.2f);
    CHECK(enemy->Stats()->MovementSpeed == doctest::Approx(speed));
}

TEST_CASE_FIXTURE(Trial, "A burning bullet gets its flames only once, however often it hits") {
    Take(Skills::FlameBullet);
    Take(Skills::Ricochet);
    EnemyBehavior* enemy = Put("Beety", {5.5f, 0, 3}, false);
    enemy->Stats()->CurrentHP = enemy->Stats()->MaxHealth = 100000;
    JoinFight(*enemy);
    Hero().SkillControl->Shoot();
    NewBullet* bullet = Scenes::FindFirst<NewBullet>();
    size_t parts = bullet->object->Children().size();
    for (int i = 0; i < 3; ++i) bullet->ApplyDamages(*enemy->object);
    CHECK(bullet->object->Children().size() == parts);
    CHECK(bullet->object->FindChild("BlazeBulletEffectParticles(Clone)"));
}

TEST_CASE_FIXTURE(Trial, "Return fire deals three quarters of the damage back to the attacker") {
    Take(Skills::ReturnFire);
    EnemyBehavior* enemy = Put("Beety", {5.5f, 0, 3}, false);
    struct {
        int dealt, returned;
    } const cases[] = {{10, 8}, {9, 7}};  // halves are rounded to even
    for (auto& c : cases) {
        enemy->Stats()->CurrentDamage = c.dealt;
        int before = enemy->Stats()->CurrentHP;
        stats.DamageControl->AddDamage(std::make_shared<TrapDamage>(1), enemy);
        stats.DamageControl->AddDamage(std::make_shared<TrapDamage>(1), nullptr);
        AdvanceFrames(2);
        CHECK(before - enemy->Stats()->CurrentHP == c.returned);
    }
}

TEST_CASE_FIXTURE(Trial, "Lightning and adrenaline work while the partner is near") {
    GamesparksAuthenticationManager::GamesparksInitialized = true;
    GamesparksData::SkillDataGS[SkillsID::LightningID].SkillData = {};
    GamesparksData::SkillDataGS[SkillsID::LightningID].SkillData.Radius = 5;
    GamesparksData::SkillDataGS[SkillsID::LightningID].SkillData.TickInterval = 1;
    GamesparksData::SkillDataGS[SkillsID::AdrenalineID].SkillData = {};
    GamesparksData::SkillDataGS[SkillsID::AdrenalineID].SkillData.Radius = 3;
    GamesparksData::SkillDataGS[SkillsID::AdrenalineID].SkillData.AttackSpeedPercentage = 30;
    Take(Skills::Lightning);
    Take(Skills::Adrenaline);
    GamesparksAuthenticationManager::GamesparksInitialized = false;
    Hero().object->SetPosition({5.5f, 0, -4});
    EnemyBehavior* enemy = Put("Beety", {5.5f, 0, -2.5f}, false);
    enemy->Stats()->MaxHealth = enemy->Stats()->CurrentHP = 100000;
    EnemyBehavior* behind = Put("Beety", {5.5f, 0, 4}, false);
    int health = behind->Stats()->CurrentHP;
    stats.CurrentDamage = 0;  // only the lightning does damage
    FakePlayer* partner = PutPartner({5.5f, 0, -1.5f});
    struct {
        float distance, speed;
        bool strikes;
    } const cases[] = {{2.5f, 2.3f, true}, {4, 2, true}, {2.9f, 2.3f, true}, {5.1f, 2, false}};
    for (auto& c : cases) {
        partner->object->SetPosition({5.5f, 0, -4 + c.distance});
        int before = enemy->Stats()->CurrentHP;
        Run(2.1f);
        CAPTURE(c.distance);
        CHECK(stats.AttackSpeed == doctest::Approx(c.speed));
        CHECK((before - enemy->Stats()->CurrentHP) / 200 == (c.strikes ? 2 : 0));
    }
    CHECK(behind->Stats()->CurrentHP == health);  // not between the two
    partner->object->SetPosition({5.5f, 0, -1.5f});
    Run(0.1f);
    CHECK(stats.AttackSpeed == doctest::Approx(2.3f));
    partner->object->Destroy();
    Run(0.1f);
    CHECK(stats.AttackSpeed == doctest::Approx(2));
}

TEST_CASE_FIXTURE(Trial, "A healing aura heals a hero inside it by two hearts at a time") {
    auto* aura = Scenes::NewObject("Aura")->Add<HealingAura>();
    for (float distance : {3.0f, 1.0f}) {
        aura->object->SetPosition(Hero().object->Position() + Vector3{distance, 0, 0});
        Run(0.5f);
        CHECK(stats.CurrentHP == (distance < 2 ? 714 : 500));
    }
    Run(1);
    CHECK(stats.CurrentHP == 928);
    stats.CurrentHP = 0;
    Run(2);
    CHECK(stats.CurrentHP == 0);
}

TEST_CASE_FIXTURE(Trial, "A holy touch spares the enemy that it comes out of") {
    EnemyBehavior* enemies[] = {Put("Beety", {5.5f, 0, 0}, false),
                                Put("Beety", {5.5f, 0, 4}, false)};
    for (EnemyBehavior* enemy : enemies) JoinFight(*enemy);
    Hero().object->SetPosition({1, 0, -5});
    SceneObject* touch = Scenes::NewObject("Touch");
    touch->SetPosition({5.5f, 0.5f, -1});
    touch->Add<SphereCollider>()->isTrigger = true;
    touch->Add<Body>()->isKinematic = true;
    touch->Add<HolyTouchProjectile>();
    int before[] = {enemies[0]->Stats()->CurrentHP, enemies[1]->Stats()->CurrentHP};
    Hero().Stats()->CurrentDamage = 0;
    Run(1);
    CHECK(enemies[0]->Stats()->CurrentHP == before[0]);
    CHECK(enemies[1]->Stats()->CurrentHP == before[1] - 15);
}

TEST_CASE_FIXTURE(Trial, "The first enemies of a stage are certain to drop hearts") {
    std::vector<EnemyBehavior*> enemies;
    for (float x : {3.0f, 5.0f, 7.0f}) {
        enemies.push_back(Put("Beety", {x, 0, 4}, false));
        JoinFight(*enemies.back());
    }
    struct {
        int hearts;
        bool areAllAssigned;
        int certain;
    } const cases[] = {{0, false, 0}, {2, true, 2}, {3, true, 3}, {4, false, 3}};
    for (auto& c : cases) {
        for (EnemyBehavior* enemy : enemies) enemy->Stats()->HeartDropChance = 0;
        GamesparksData::HealData level;
        level.HeartPerLevel = c.hearts;
        CAPTURE(c.hearts);
        CHECK(level.AssignHearts() == c.areAllAssigned);
        for (int i = 0; i < 3; ++i)
            CHECK(enemies[size_t(i)]->Stats()->HeartDropChance == (i < c.certain ? 100 : 0));
    }
}
