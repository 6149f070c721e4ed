#include <doctest/doctest.h>

#include <set>

#include "engine/trees/BehaviourTree.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/DamageControl.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/Weapon.h"
#include "game/skills/BulletAOE.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/NewBullet.h"
#include "game/skills/SkillControl.h"
#include "game/skills/SkillDescriptionScreen.h"
#include "game/stage/Chapters.h"
#include "game/stage/PrefabManager.h"
#include "tests/game/Fight.h"
#include "tests/game/SignedInRoom.h"

namespace {
template <int number>
struct Orb : CloseCombatSkill {
    Orb() : CloseCombatSkill(-1, Skills::FlameOrbs, OneTimeSkill::NO, CloseCombatSkillType::Orb) {}
    void ActivatePerk() override { Perk = Scenes::NewObject("Orb"); }
};
using OrbA = Orb<1>;
using OrbB = Orb<2>;
using OrbC = Orb<3>;

struct Grudge : ActivatedOnHit {
    Grudge() : ActivatedOnHit(-1, Skills::ReturnFire, OneTimeSkill::YES) {}
    void Activate(Ref<CharacterBehavior> damageDealer) override { attacker = damageDealer; }
    Ref<CharacterBehavior> attacker;
};

// The hero doesn't shoot on his own, and the enemies do nothing.
struct ShootingRange : Fight {
    ShootingRange() {
        Hero().Stats()->AttackSpeed = 0.01f;
        Hero().UpdateAttackSpeed();
        Hero().InvincibilityStarActivated = true;
        for (EnemyBehavior* enemy : Enemies()) {
            enemy->object->Get<BehaviourTree>()->SetEnabled(false);
            enemy->Stats()->CurrentHP = enemy->Stats()->MaxHealth = 100000;
        }
        while (Scenes::FindFirst<NewBullet>()) AdvanceFrame();
    }
    void Take(Skills skill) {
        skills.AddSkill(
            EnumToSkillConverter::ConvertEnumToSkill(Ref<PlayerBehavior>(&Hero()), skill));
    }
    NewBullet* Shoot(Vector3 from, Vector3 direction) {
        auto* bullet =
            Create(PrefabManager::Instance->BulletPrefab, from, Quaternion::Look(direction));
        bullet->SetOwner(Ref<CharacterBehavior>(&Hero()));
        return bullet;
    }
    // Moves the first enemies to these positions, and the others out of the room.
    void PutEnemies(const std::vector<Vector3>& positions) {
        std::vector<EnemyBehavior*> enemies = Enemies();
        REQUIRE(enemies.size() >= positions.size());
        for (size_t i = 0; i < enemies.size(); ++i)
            enemies[i]->object->SetPosition(i < positions.size() ? positions[i]
                                                                 : Vector3{200, 0, 200});
    }
    std::string HitEnemies() const {
        std::string hit;
        for (EnemyBehavior* enemy : Enemies())
            hit += enemy->Stats()->CurrentHP < 100000 ? 'x' : '-';
        return hit;
    }
    SkillControl& skills = *Hero().SkillControl;
};
}  // namespace

DESCRIBE(OrbA, CloseCombatSkill)
DESCRIBE(OrbB, CloseCombatSkill)
DESCRIBE(OrbC, CloseCombatSkill)
DESCRIBE(Grudge, ActivatedOnHit)

TEST_CASE_FIXTURE(ShootingRange, "Weapon skills add bullets to a volley at the right angles") {
    struct {
        std::vector<Skills> taken;
        std::vector<int> angles;  // in half degrees to the right of the muzzle, sorted
    } const cases[] = {{{}, {0}},
                       {{Skills::DoubleBarrel}, {0, 0}},
                       {{Skills::DoubleBarrel, Skills::DoubleBarrel}, {0, 0, 0}},
                       {{Skills::SprayAndPray}, {-90, 0, 0, 0, 90}},
                       {{Skills::SprayAndPray}, {-90, -45, 0, 0, 0, 45, 90}}};
    Hero().object->SetPosition({5.5f, 0, 4});
    Hero().object->SetRotation({});
    for (auto& c : cases) {
        for (Skills skill : c.taken) Take(skill);
        skills.Shoot();
        std::vector<int> angles;
        for (NewBullet* bullet : Scenes::FindAll<NewBullet>()) {
            Vector3 localDirection =
                Hero().WeaponInHand->BulletSpawnPosition->Rotation().Inverse() *
                bullet->object->Forward();
            angles.push_back(
                int(std::lround(std::atan2(localDirection.x, localDirection.z) * 2 * 57.29578f)));
            bullet->object->Destroy();
        }
        std::sort(angles.begin(), angles.end());
        CAPTURE(&c - cases);
        CHECK(angles == c.angles);
        AdvanceFrame();
        if (&c - cases == 1) skills.FrontBulletCount = 0;
    }
}

TEST_CASE_FIXTURE(ShootingRange,
                  "A weapon skill taken again cuts the damage again, but is listed only once") {
    PlayerParameters& stats = *Hero().Stats();
    size_t before = skills.GetWeaponSkills().size();
    stats.CurrentDamage = 100;
    int expected[] = {75, 57, 43};
    for (int damage : expected) {
        Take(Skills::DoubleBarrel);
        CHECK(stats.CurrentDamage == damage);
    }
    CHECK(skills.GetWeaponSkills().size() == before + 1);
    CHECK(skills.FrontBulletCount == 2);
    CHECK(skills.GetAllSkills().size() == 3);
    auto taken = skills.GetAllSkills().front();
    CHECK(skills.Contains(*taken));
    skills.RemoveSkill(*taken);
    CHECK(skills.FrontBulletCount == 0);
    CHECK(skills.GetWeaponSkills().size() == before);
}

TEST_CASE_FIXTURE(ShootingRange,
                  "A bouncing bullet loses half its damage at each wall and ends at the fourth") {
    PutEnemies({});
    Hero().Stats()->CurrentDamage = 100;
    Take(Skills::BouncyWall);
    Ref<NewBullet> bullet = Shoot({5.5f, 0.5f, 5}, {1, 0, 0});
    bullet->TimeToLive = 100;
    std::vector<int> damages{bullet->BulletDamage};
    for (int frame = 0; frame < 1000 && bullet; ++frame) {
        if (bullet->BulletDamage != damages.back()) damages.push_back(bullet->BulletDamage);
        AdvanceFrame();
    }
    CHECK_FALSE(bullet);
    CHECK(damages == std::vector{100, 50, 25, 12});
}

TEST_CASE_FIXTURE(ShootingRange, "A bullet also bounces off a wall that the hero touches") {
    PutEnemies({});
    Take(Skills::BouncyWall);
    Hero().object->SetPosition({10.6f, 0, 5});
    Hero().object->SetRotation(Quaternion::Look({1, 0, 0}));
    skills.Shoot();
    Ref<NewBullet> bullet = Scenes::FindFirst<NewBullet>();
    AdvanceFrames(10);
    REQUIRE(bullet);
    CHECK(bullet->object->Position().x < 10);
}

TEST_CASE_FIXTURE(ShootingRange, "A fast bullet bounces off both walls of a corner") {
    PutEnemies({});
    Take(Skills::BouncyWall);
    Ref<NewBullet> bullet = Shoot({9.5f, 0.5f, 8.5f}, {1, 0, 1});
    bullet->Speed = 27;  // as the Thunder Rifle's
    AdvanceFrames(12);
    REQUIRE(bullet);
    CHECK(bullet->object->Position().z < 10);
}

TEST_CASE_FIXTURE(
    ShootingRange,
    "A ricochet hits flying enemies, as does a bouncing bullet if they are above a stone") {
    PutEnemies({{3, 0, 6.5f}});
    auto* flyer = Create(TemplateNamed<EnemyBehavior>("BallDer"), Vector3{5.5f, 0, 7.5f});
    flyer->object->Get<BehaviourTree>()->SetEnabled(false);
    Stage().EnemyDictionary[flyer->object] = flyer;
    AdvanceFrames(2);
    auto isHit = [&] {
        flyer->Stats()->CurrentHP = flyer->Stats()->MaxHealth = 100000;
        AdvanceFrames(40);
        return flyer->Stats()->CurrentHP < 100000;
    };
    Shoot({3, 0.5f, 4}, {0, 0, 1})->RicochetEnabled = true;
    CHECK(isHit());
    Take(Skills::BouncyWall);
    for (float z : {2.0f, 2.05f, 2.1f, 2.15f}) {
        flyer->object->SetPosition({5.5f, 0, 5.5f});  // above a stone
        Shoot({5.5f, 0.5f, z}, {0, 0, 1});
        CHECK(isHit());
    }
}

TEST_CASE_FIXTURE(ShootingRange, "A bouncing bullet doesn't reach who stands behind a stone") {
    Take(Skills::BouncyWall);
    PutEnemies({{6.5f, 0, 5.6f}});
    for (float start : {0.0f, 0.1f, 0.2f, 0.3f}) {
        Vector3 direction = Vector3{1, 0, 1.1f}.Normalized();
        Shoot(Vector3{5.5f, 0.5f, 4.5f} - direction * start, direction);
        AdvanceFrames(40);
    }
    CHECK(HitEnemies() == "----");
}

TEST_CASE_FIXTURE(ShootingRange, "A bullet doesn't ricochet through a stone") {
    Take(Skills::BouncyWall);
    Take(Skills::Ricochet);
    for (float start : {0.0f, 0.1f, 0.2f, 0.3f}) {
        PutEnemies({{4.2f, 0, 5.5f}, {7, 0, 5.5f}});
        AdvanceFrames(2);
        Shoot({4.75f, 0.5f, 3 - start}, {0, 0, 1})->TimeToLive = 0.4f;
        AdvanceFrames(30);
    }
    CHECK(HitEnemies() == "x---");
}

TEST_CASE_FIXTURE(ShootingRange,
                  "A bullet hits the first enemy, all in line, or leaps from one to the next") {
    struct {
        bool pierces, ricochets;
        const char *tag, *hit;
    } const cases[] = {{false, false, "Bullet", "x---"},
                       {true, false, "Bullet", "xx--"},
                       {false, true, "Bullet", "x-x-"},
                       {true, false, "FakeBullet", "----"}};  // the other player's: visual only
    for (auto& c : cases) {
        // Two in the line of fire, one beside the first.
        PutEnemies({{4, 0, 3}, {9.5f, 0, 3}, {4, 0, 5.5f}});
        for (EnemyBehavior* enemy : Enemies()) enemy->Stats()->CurrentHP = 100000;
        AdvanceFrames(2);
        NewBullet* bullet = Shoot({2, 0.5f, 3}, {1, 0, 0});
        bullet->object->tag = c.tag;
        bullet->PiercingEnabled = c.pierces;
        bullet->RicochetEnabled = c.ricochets;
        AdvanceFrames(90);
        CAPTURE(&c - cases);
        CHECK(HitEnemies().substr(0, 4) == c.hit);
    }
    for (int i = 0; i < 8; ++i) {  // never leaps back to the enemy just hit
        PutEnemies({{4, 0, 3}, {4, 0, 5.5f}});
        for (EnemyBehavior* enemy : Enemies()) enemy->Stats()->CurrentHP = 100000;
        AdvanceFrames(2);
        Shoot({2, 0.5f, 3}, {1, 0, 0})->RicochetEnabled = true;
        AdvanceFrames(60);
        CHECK(HitEnemies().substr(0, 2) == "xx");
    }
}

TEST_CASE_FIXTURE(ShootingRange,
                  "An area bullet does area damage at its first hit or wall, then single hits") {
    struct {
        bool bounces;
        Vector3 from;
        std::vector<int> lost;
    } const cases[] = {
        {false, {4, 0.5f, 3}, {100, 30, 0}},  // straight into the first, with another beside it
        {true, {9, 0.5f, 3}, {50, 0, 15}},    // off the wall, with another near it, into the first
    };
    Hero().object->SetPosition({5.5f, 0, -4});
    for (auto& c : cases) {
        PutEnemies({{7, 0, 3}, {7, 0, 4.2f}, {10.4f, 0, 4}});
        for (EnemyBehavior* enemy : Enemies()) enemy->Stats()->CurrentHP = 100000;
        Hero().Stats()->CurrentDamage = 100;
        Hero().Stats()->CriticalChance = Hero().Stats()->HeadshotChance = 0;
        AdvanceFrames(2);
        SceneObject* shot =
            Create(PrefabManager::Instance->BulletPrefab, c.from, Quaternion::Look({1, 0, 0}))
                ->object;
        shot->Get<NewBullet>()->Destroy();
        auto* bullet = shot->Add<BulletAOE>();
        bullet->SetOwner(Ref<CharacterBehavior>(&Hero()));
        bullet->BounceEnabled = c.bounces;
        AdvanceFrames(90);
        std::vector<int> lost;
        for (size_t i = 0; i < 3; ++i) lost.push_back(100000 - Enemies()[i]->Stats()->CurrentHP);
        CAPTURE(c.bounces);
        CHECK(lost == c.lost);
    }
}

TEST_CASE_FIXTURE(ShootingRange, "A bullet ends at the first wall") {
    PutEnemies({});
    Ref<NewBullet> bullet = Shoot({5.5f, 0.5f, 5}, {1, 0, 0});
    AdvanceFrames(20);  // a sixth of its lifetime, enough to get past the wall
    CHECK_FALSE(bullet);
}

TEST_CASE_FIXTURE(ShootingRange,
                  "One-time skills leave the offer, others stay, and boosts act at once") {
    CharacterParameters& stats = *Hero().Stats();
    std::vector<SkillToIcon>& offer = EnumToSkillConverter::Instance->LevelUpSkills;
    offer.clear();
    for (Skills skill : {Skills::FlameBullet, Skills::WeaponPowerMajor, Skills::FlameBullet})
        offer.emplace_back().SkillEnum = skill;
    stats.BaseDamage = 55;
    stats.CurrentDamage = 70;
    size_t before = skills.GetBulletSkills().size();
    Take(Skills::FlameBullet);
    Take(Skills::WeaponPowerMajor);
    REQUIRE(offer.size() == 2);
    CHECK(offer[0].SkillEnum == Skills::WeaponPowerMajor);
    Take(Skills::FlameBullet);  // burns no hotter
    CHECK(offer.size() == 1);
    CHECK(skills.GetBulletSkills().size() == before + 1);
    CHECK(skills.GetAllSkills().size() == 3);
    CHECK(stats.CurrentDamage == 86);
}

TEST_CASE_FIXTURE(ShootingRange,
                  "Orbs are spread over half a circle, and each kind exists only once") {
    std::vector<std::shared_ptr<Skill>> taken{std::make_shared<OrbA>(), std::make_shared<OrbB>(),
                                              std::make_shared<OrbA>(), std::make_shared<OrbC>()};
    for (auto& orb : taken) skills.AddSkill(orb);
    std::vector<int> turns;
    for (auto& orb : skills.GetOrbSkills())
        turns.push_back(int(std::lround(orb->Perk->Rotation().EulerAngles().y)));
    CHECK(turns == std::vector{0, 60, 120});
}

TEST_CASE_FIXTURE(ShootingRange, "A skill that reacts to hits is told who dealt them") {
    auto grudge = std::make_shared<Grudge>();
    skills.AddSkill(grudge);
    Ref<CharacterBehavior> enemy = Enemies()[0];
    Hero().Stats()->DamageControl->AddDamage(std::make_shared<TrapDamage>(1), enemy);
    CHECK(grudge->attacker == enemy);
}

TEST_CASE_FIXTURE(ShootingRange, "A level-up offers three different skills, or whatever is left") {
    EnumToSkillConverter& catalogue = *EnumToSkillConverter::Instance;
    auto draw = [&] {
        catalogue.InitializeSkillToSelect();
        return catalogue.GetSkillsToSelect();
    };
    for (int i = 0; i < 50; ++i) {
        std::vector<Skills> offer = draw();
        REQUIRE(offer.size() == 3);
        CHECK(std::set(offer.begin(), offer.end()).size() == 3);
    }
    catalogue.LevelUpSkills.resize(1);
    CHECK(draw() == std::vector(3, catalogue.LevelUpSkills[0].SkillEnum));
    catalogue.LevelUpSkills.clear();
    CHECK(draw().size() == 3);
}

TEST_CASE_FIXTURE(
    SignedInRoom,
    "Skills and events have the same English names in the game's texts and the backend") {
    std::set<std::string> names;
    for (int value = 0; !NameOf(Skills(value)).empty(); ++value) {
        auto skill = EnumToSkillConverter::ConvertEnumToSkill(&Hero(), Skills(value));
        CHECK(SkillDescriptionScreen::NameOf(*skill) == skill->Name);
        CHECK(names.insert(skill->Name).second);  // otherwise it uses another skill's numbers
        if (auto* wave = dynamic_cast<Shockwaves*>(skill.get())) CHECK(wave->TickReset > 1);
    }
    for (auto& [id, event] : GamesparksData::EventParametersGS) CHECK(EventName(id) == event.Name);
}
