#include <doctest/doctest.h>

#include "engine/Input.h"
#include "engine/physics/Collider.h"
#include "engine/sound/SoundLog.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/DamageControl.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/Projectile.h"
#include "game/multiplayer/NetworkView.h"
#include "game/skills/CloseCombatSkills.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/NewBullet.h"
#include "game/skills/PlayerMine.h"
#include "game/skills/SkillControl.h"
#include "game/skills/perks/BlastStepsPerk.h"
#include "game/skills/perks/InvincibilityStarPerk.h"
#include "game/skills/perks/OffencePerk.h"
#include "game/stage/CinematicScene.h"
#include "tests/game/Room.h"
#include "tests/game/SignedInRoom.h"
#include "tests/game/multiplayer/Together.h"

namespace {
// Nobody shoots or moves on their own.
struct Perks : Room {
    Perks() {
        Hero().object->SetPosition({5.5f, 0, 2});
        Hero().Stats()->AttackSpeed = 0.01f;
        Hero().UpdateAttackSpeed();
        Hero().Stats()->BaseDamage = 150;
        Hero().Stats()->CurrentDamage = 205;
    }
    std::shared_ptr<Skill> Take(Skills skill) const {
        auto taken = EnumToSkillConverter::ConvertEnumToSkill(Player::Instance, skill);
        Hero().SkillControl->AddSkill(taken);
        return taken;
    }
    CloseCombatSkill& TakePerk(Skills skill) const {
        return static_cast<CloseCombatSkill&>(*Take(skill));
    }
    EnemyBehavior* PutBeety(Vector3 position) const {
        EnemyBehavior* beety = Put("Beety", position, false);
        Stage().EnemyDictionary[beety->object] = beety;
        beety->Stats()->CurrentHP = beety->Stats()->MaxHealth = 100000;
        return beety;
    }
    static int HealthLost(EnemyBehavior* enemy) { return 100000 - enemy->Stats()->CurrentHP; }
};

struct CountedShot : Projectile {
    void OnBlocked() override {
        --live;
        Projectile::OnBlocked();
    }
    static inline int live;
};
}  // namespace

DESCRIBE(CountedShot, Projectile)

TEST_CASE_FIXTURE(Perks,
                  "Orbs and shockwaves deal the right lasting damage, with a table or without") {
    using Table = std::map<int, GamesparksData::SkillData>;
    const Table table = {
        {SkillsID::FlameBulletsID,
         {.DamageToDealPercentage = 99, .TickInterval = 0.2f, .Duration = 3}},
        {SkillsID::ToxicBulletsID,
         {.DamageToDealPercentage = 99, .TickInterval = 0.7f, .Duration = 50}},
        {SkillsID::FrostID, {.DamageToDealPercentage = 24, .TickInterval = 0.4f, .Duration = 5}},
        {SkillsID::FireShockwaveID, {.DamageToDealPercentage = 11}},
        {SkillsID::FrostShockwaveID, {.DamageToDealPercentage = 99}},
        {SkillsID::ToxicShockwaveID, {.DamageToDealPercentage = 13}}};
    struct {
        Skills skill;
        bool hasTable;
        int damage;
        float interval, duration;
    } const cases[] = {
        {Skills::FlameOrbs, true, 36, 0.2f, 3},       {Skills::FlameOrbs, false, 22, 0.25f, 2},
        {Skills::FrostOrbs, true, 49, 0.4f, 5},       {Skills::FrostOrbs, false, 30, 0.5f, 2},
        {Skills::ToxicOrbs, true, 36, 0.7f, 50},      {Skills::ToxicOrbs, false, 45, 1, 10000},
        {Skills::FlameShockwave, true, 16, 0.2f, 3},  {Skills::FlameShockwave, false, 15, 0.25f, 2},
        {Skills::SlowShockwave, true, 49, 0.4f, 5},   {Skills::SlowShockwave, false, 30, 0.5f, 2},
        {Skills::ToxicShockwave, true, 19, 0.7f, 50}, {Skills::ToxicShockwave, false, 15, 1, 2000},
    };
    for (auto& c : cases) {
        GamesparksAuthenticationManager::GamesparksInitialized = c.hasTable;
        for (auto& [id, numbers] : table) GamesparksData::SkillDataGS[id].SkillData = numbers;
        std::shared_ptr<Skill> skill = Take(c.skill);
        std::shared_ptr<Damage> damage;
        if (auto* wave = dynamic_cast<Shockwaves*>(skill.get())) {
            damage = wave->GetDamage();
        } else {
            auto& orbs = static_cast<CloseCombatSkill&>(*skill);
            damage = orbs.Perk->Get<OffencePerk>()->GetDamage();
            Hero().SkillControl->RemoveSkill(orbs);
            CHECK_FALSE(orbs.Perk);
        }
        auto& lasting = dynamic_cast<DamageOverTime&>(*damage);
        CAPTURE(NameOf(c.skill));
        CAPTURE(c.hasTable);
        CHECK(lasting.DamagePerTick == c.damage);
        CHECK(lasting.Interval == c.interval);
        CHECK(lasting.Duration == c.duration);
    }
}

TEST_CASE_FIXTURE(Perks, "An enemy takes half a shot's damage each time it touches an orb") {
    auto* orbs = TakePerk(Skills::FlameOrbs).Perk->Get<OffencePerk>();
    orbs->RotationSpeed = 0;
    Vector3 far{5.5f, 0, 8};
    EnemyBehavior* beety = PutBeety(far);
    auto touchOrb = [&](int damage) {
        Hero().Stats()->CurrentDamage = damage;
        int before = HealthLost(beety);
        beety->object->SetPosition(orbs->Orbs[0]->Position().Flat());
        AdvanceFrames(3);
        int lost = HealthLost(beety) - before;
        beety->object->SetPosition(far);
        AdvanceFrames(3);
        return lost;
    };
    CHECK(touchOrb(5) == 2);
    CHECK(touchOrb(7) == 4);
    Run(1);
    CHECK(touchOrb(200) == 100);
    Pause(true);
    SoundLog::Clear();
    CHECK(touchOrb(200) == 0);
    CHECK(SoundLog::Entries().empty());
    Pause(false);
    // It burns only once, counted from the last touch: 22 damage four times a second.
    int before = HealthLost(beety);
    Run(1);
    CHECK(HealthLost(beety) - before == 4 * 22);
}

TEST_CASE_FIXTURE(Perks,
                  "Orbs are spaced evenly, one per kind, follow the hero and hide in cinematics") {
    std::vector<SceneObject*> perks;
    for (Skills skill : {Skills::FlameOrbs, Skills::ToxicOrbs, Skills::FrostOrbs})
        perks.push_back(TakePerk(skill).Perk.Get());
    Take(Skills::FlameOrbs);
    AdvanceFrame();
    CHECK(Scenes::FindAll<OffencePerk>().size() == 3);
    for (int turn : {1, 2}) {
        float angleBetween =
            perks[size_t(turn)]->Rotation().EulerAngles().y - perks[0]->Rotation().EulerAngles().y;
        CHECK(std::remainder(angleBetween - 60 * float(turn), 360.0f) ==
              doctest::Approx(0).epsilon(0.1));
    }
    Vector3 before = perks[0]->Forward();
    Pause(true);
    Hero().object->SetPosition({3.5f, 0, 5});
    AdvanceFrames(2);
    CHECK(perks[0]->Position() == Vector3{3.5f, 0, 5});
    CHECK(perks[0]->Forward() == before);
    Pause(false);
    AdvanceFrames(9);
    CHECK(Angle(perks[0]->Forward(), before) == doctest::Approx(160 * 9 / 60.0f));

    const Ref<SceneObject>& orb = perks[0]->Get<OffencePerk>()->Orbs[0];
    SceneObject* talk = Scenes::NewObject("Talk");
    CinematicScene::Instance = talk->Add<CinematicScene>();
    talk->SetActive(false);
    AdvanceFrame();
    CHECK_FALSE(orb->IsActive());
    talk->Destroy();
    AdvanceFrame();
    CHECK(orb->IsActive());

    Hero().object->Destroy();
    AdvanceFrames(2);
    CHECK(Scenes::FindAll<OffencePerk>().empty());
}

TEST_CASE_FIXTURE(Perks, "Shields and force fields block enemy shots, and notify them") {
    auto shoot = [&](int layer) {
        SceneObject* shot =
            Create(TemplateNamed("Shot"), Hero().object->Position() + Vector3{0, 0.5f, 3});
        shot->layer = layer;
        shot->Add<CountedShot>();
        ++CountedShot::live;
        return Ref(shot);
    };
    constexpr int enemies = 17, own = 11;
    for (Skills skill : {Skills::Shield, Skills::ForceField}) {
        CountedShot::live = 0;
        SceneObject* perk = TakePerk(skill).Perk.Get();
        AdvanceFrames(2);
        for (int layer : {own, enemies}) {
            Ref<SceneObject> shot = shoot(layer);
            // Through the shield on the left, or into the force field.
            Vector3 direction = skill == Skills::Shield ? perk->Right() * -1.02f : Vector3{0, 0, 1};
            AdvanceFrame();
            shot->SetPosition(Hero().object->Position() + direction + Vector3{0, 0.5f, 0});
            AdvanceFrames(2);
            CAPTURE(NameOf(skill));
            CHECK(bool(shot) == (layer == own));
            if (shot) shot->Destroy();
        }
        CHECK(CountedShot::live == 1);
    }
    CHECK(HeroHealth() == Hero().Stats()->MaxHealth);
}

TEST_CASE_FIXTURE(Perks, "A shield stops tornadoes, of which only the funnel can be hit") {
    SceneObject* shield = TakePerk(Skills::Shield).Perk.Get();
    AdvanceFrames(2);
    Vector3 plate = Hero().object->Position() - shield->Right() * 1.02f;
    Ref<SceneObject> tornado = Create(TemplateNamed("TornadoBullet"), plate);
    AdvanceFrames(3);
    CHECK_FALSE(tornado);
}

TEST_CASE_FIXTURE(Perks, "A disabled force field lets shots through") {
    SceneObject& field = *TakePerk(Skills::ForceField).Perk;
    AdvanceFrames(2);
    CHECK(field.Get<Collider>()->IsEnabled());
    field.Get<InvincibilityStarPerk>()->DisablePerk();
    CHECK_FALSE(field.Get<Collider>()->IsEnabled());
}

TEST_CASE_FIXTURE(Perks,
                  "A shield doesn't turn with its owner, and a force field's effect ends with it") {
    SceneObject* shield = TakePerk(Skills::Shield).Perk.Get();
    AdvanceFrames(2);
    Vector3 before = shield->Forward();
    Hero().object->SetRotation(Quaternion::Euler(0, 90, 0));
    AdvanceFrame();
    CHECK(Angle(shield->Forward(), before) < 3);

    SceneObject* field = TakePerk(Skills::ForceField).Perk.Get();
    AdvanceFrames(2);
    REQUIRE(Hero().InvincibilityStarActivated);
    field->Destroy();
    AdvanceFrame();
    CHECK_FALSE(Hero().InvincibilityStarActivated);
}

TEST_CASE_FIXTURE(Perks,
                  "A force field switches on and off, and skips a cycle if there is no enemy") {
    Take(Skills::ForceField);
    auto isOn = [&] { return Hero().InvincibilityStarActivated; };
    EnemyBehavior* beety = PutBeety({1.5f, 0, 8});
    AdvanceFrame();
    REQUIRE(isOn());
    CHECK(RunUntil([&] { return !isOn(); }) == doctest::Approx(2).epsilon(0.02));
    CHECK(RunUntil(isOn) == doctest::Approx(10).epsilon(0.01));
    Run(1);
    Hero().InvincibilityStarActivated = false;  // as when the bubble after a revive ends
    AdvanceFrame();
    CHECK(isOn());
    RunUntil([&] { return !isOn(); });
    Run(9);
    Pause(true);
    Run(5);
    Pause(false);
    CHECK_FALSE(isOn());
    Stage().EnemyDictionary.Clear();
    Run(2);
    CHECK_FALSE(isOn());
    Stage().EnemyDictionary[beety->object] = beety;
    CHECK(RunUntil(isOn) == doctest::Approx(9).epsilon(0.01));
}

TEST_CASE_FIXTURE(Perks, "A shockwave hits every enemy within its radius, at any height") {
    Vector3 hero = Hero().object->Position();
    EnemyBehavior* inside = PutBeety(hero + Vector3{3.99f, 3, 0});
    EnemyBehavior* outside = PutBeety(hero + Vector3{-4.01f, 0, 0});
    auto burns = [](EnemyBehavior* enemy) {
        return enemy->Stats()->DamageControl->ContainsDamage<BlazeDamage>();
    };
    Take(Skills::FlameShockwave);
    Run(1);
    Pause(true);
    Run(3);
    Pause(false);
    CHECK_FALSE(burns(inside));
    Run(0.25f);
    CHECK(burns(inside));
    CHECK_FALSE(burns(outside));
    SoundLog::Clear();
    CHECK(RunUntil([] { return SoundLog::Count("FireShockwave") > 0; }) ==
          doctest::Approx(1.15).epsilon(0.03));
    SoundLog::Clear();
    Stage().EnemyDictionary.Clear();
    Run(1.3f);
    for (auto& sound : SoundLog::Entries()) CHECK(sound.name != "FireShockwave");
}

TEST_CASE_FIXTURE(Perks,
                  "A running hero drops mines in a fight, which explode under the first enemy") {
    GamesparksAuthenticationManager::GamesparksInitialized = true;
    GamesparksData::SkillDataGS[SkillsID::BlastStepsID].SkillData = {
        .DamageToDealPercentage = 40, .TickInterval = 0.5f, .Duration = 4, .Radius = 3};
    Take(Skills::BlastSteps);
    auto mines = [] { return Scenes::FindAll<PlayerMine>(); };
    auto runAbout = [&] {
        for (Key direction : {Key::W, Key::S}) {
            Input::PostKey(direction, true);
            Run(0.9f);
            Input::PostKey(direction, false);
        }
        AdvanceFrame();
    };
    runAbout();
    CHECK(mines().empty());  // nobody to fight
    EnemyBehavior* beety = PutBeety({1.5f, 0, 8});
    Run(1);
    CHECK(mines().empty());
    runAbout();
    REQUIRE(mines().size() == 4);
    CHECK(mines()[0]->Lifetime > 2);
    CHECK(mines()[0]->Lifetime < 2.3f);
    for (PlayerMine* mine : mines()) mine->object->SetPosition(Hero().object->Position());

    EnemyBehavior* near = PutBeety({1.5f, 0, 7});
    Vector3 position = Hero().object->Position();
    near->object->SetPosition(position + Vector3{2.9f, 0, 0});
    EnemyBehavior* farther = PutBeety(position + Vector3{-3.1f, 0, 0});
    beety->object->SetPosition(position);
    AdvanceFrames(4);
    CHECK(HealthLost(farther) == 0);
    CHECK(mines().empty());
    CHECK(HealthLost(beety) == 4 * 60);
    CHECK(HealthLost(near) == 4 * 60);
}

TEST_CASE_FIXTURE(Perks, "A mine explodes when its time is up, and the partner's is only visual") {
    EnemyBehavior* beety = PutBeety({2.5f, 0, 6});
    for (bool isPartners : {false, true}) {
        int before = HealthLost(beety);
        auto* mine = Create(TemplateNamed<PlayerMine>("PlayerMine"), Vector3{4, 0, 6});
        mine->Damage = 75;
        mine->Lifetime = 1;
        mine->IsFakePlayer = isPartners;
        Ref<PlayerMine> left = mine;
        CHECK(RunUntil([&] { return !left; }) == doctest::Approx(1).epsilon(0.02));
        AdvanceFrame();
        CHECK(HealthLost(beety) - before == (isPartners ? 0 : 75));
    }
}

TEST_CASE("Perks survive a revive and the way to the next room, but end with the run") {
    SignedInRoom run;
    Player& hero = run.Hero();
    for (Skills skill : {Skills::FlameOrbs, Skills::Shield, Skills::ForceField, Skills::BlastSteps})
        hero.SkillControl->AddSkill(
            EnumToSkillConverter::ConvertEnumToSkill(Player::Instance, skill));
    auto perks = [] {
        std::string found;
        for (CloseCombatPerk* perk : Scenes::FindAll<CloseCombatPerk>())
            found += ClassOf(*perk)->name[0];
        return found + Text(Scenes::FindAll<BlastStepsPerk>().size());
    };
    CHECK(perks() == "FSI1");
    run.Put("Beety", {9.5f, 0, 8});
    GamesparksData::PlayerData.RemainingRevives = 2;
    hero.Stats()->CurrentHP = 0;
    AdvanceFrames(4 * 60);
    REQUIRE_FALSE(hero.PlayerDied);
    AdvanceFrames(3 * 60);
    CHECK(perks() == "FSI1");

    Create(TemplateNamed("PlayerMine"), Vector3{5, 0, 5});
    SceneControl::Instance->LoadScene();
    AdvanceFrames(5);
    CHECK(perks() == "FSI1");
    CHECK_FALSE(Scenes::FindFirst<PlayerMine>());
    run.Stage().GamePause = GamePause::NO;
    AdvanceFrames(2);
    for (CloseCombatPerk* perk : Scenes::FindAll<CloseCombatPerk>())
        CHECK(Distance(perk->object->Position(), hero.object->Position()) < 0.6f);

    SceneControl::Instance->LoadMenuScene();
    AdvanceFrames(5);
    CHECK(perks() == "0");
    CHECK_FALSE(Scenes::Find("ShieldParent"));
}

TEST_CASE("The partner sees a hero's perks and whom they hurt, but does no damage with them") {
    Together::Plan plan{{"Jungle_Clearing"}, {"Dozer", "Dozer", "Veze"}, 20};
    plan.turn = [](Together::Turn& turn) {
        Player* hero = Player::Instance.Get();
        if (!hero || !hero->HasStarted() || !GameControl::Instance->EnemyParametersAssignedFlag)
            return;
        hero->Stats()->AttackSpeed = 0.01f;
        hero->UpdateAttackSpeed();
        hero->Stats()->CurrentHP = hero->Stats()->MaxHealth;
        if (turn.player == 1) hero->Stats()->CurrentDamage = 100000;  // would kill if it counted
        if (turn.report.empty())
            for (auto& [object, enemy] : GameControl::Instance->EnemyDictionary)
                enemy->Stats()->CurrentHP = enemy->Stats()->MaxHealth = 10000;
        if (turn.player == 0 && hero->SkillControl->GetAllSkills().empty())
            for (Skills skill : {Skills::ToxicOrbs, Skills::FlameOrbs, Skills::FrostOrbs,
                                 Skills::Shield, Skills::ForceField, Skills::SlowShockwave})
                hero->SkillControl->AddSkill(
                    EnumToSkillConverter::ConvertEnumToSkill(Player::Instance, skill));
        turn.report = "perks:";
        for (CloseCombatPerk* perk : Scenes::FindAll<CloseCombatPerk>())
            if (perk->Target && !perk->Target->IsMine()) turn.report += ClassOf(*perk)->name[0];
    };
    Together fight(plan);
    CHECK(fight.HistoryOf(0) == "Jungle_Clearing perks: ");
    CHECK(fight.HistoryOf(1).ends_with(" perks:PFISI "));
    CHECK(fight.Differences() == "");
    CHECK(fight.EnemiesLeft() == 3);
}
