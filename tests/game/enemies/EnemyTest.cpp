#include <doctest/doctest.h>

#include "engine/sound/Sound.h"
#include "engine/trees/BehaviourTree.h"
#include "game/GameSettings.h"
#include "game/combat/DamageControl.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/Projectile.h"
#include "game/economy/pickups/Heart.h"
#include "game/enemies/core/LightingSpawners.h"
#include "game/enemies/desert/CactusEnemy.h"
#include "game/enemies/desert/SnakeEnemy.h"
#include "game/enemies/desert/StormEnemySc.h"
#include "game/enemies/desert/TornadoBullet.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/services/InGameEvents.h"
#include "game/skills/SkillControl.h"
#include "game/stage/ResourcesManager.h"
#include "tests/game/Fight.h"
#include "tests/game/Room.h"

namespace {
// Records how far a death has progressed whenever it is reported.
class Witness : public EnemyDeathSkill {
public:
    explicit Witness(const Fight& fight)
        : EnemyDeathSkill(0, Skills{}, OneTimeSkill::NO), fight(fight) {
        InGameEvents::OnEnemyDie.Add(this, &Witness::OnDeathReported);
    }
    ~Witness() override { InGameEvents::OnEnemyDie.Remove(this, &Witness::OnDeathReported); }

    void OnDeathReported(EnemyBehavior* dying) { Note("told", *dying); }
    void Activate(CharacterBehavior& dying) override {
        Note("skills", static_cast<EnemyBehavior&>(dying));
    }

    std::vector<std::string> notes;

private:
    void Note(std::string note, EnemyBehavior& dying) {
        if (fight.Hero().ClossestEnemy) note += ", aimed at";
        if (fight.Stage().EnemyDictionary.Find(dying.object)) note += ", listed";
        if (Scenes::FindFirst<Heart>()) note += ", hearts";
        if (dying.IsDead) note += ", falling";
        notes.push_back(note);
    }
    const Fight& fight;
};
}  // namespace

TEST_CASE("A death is reported while the enemy still fights, and skills respond once it has left") {
    Fight fight;
    AdvanceFrames(5);
    auto witness = std::make_shared<Witness>(fight);
    fight.Hero().SkillControl->GetEnemyDeathSkills().push_back(witness);
    EnemyBehavior* enemy = fight.Enemies()[0];
    enemy->WillDropHeal = true;
    enemy->Stats()->CurrentHP = 0;
    AdvanceFrames(5);
    CHECK(witness->notes == std::vector<std::string>{"told, aimed at, listed", "skills, hearts"});
    CHECK(enemy->IsDead);
}

TEST_CASE(
    "A hit knocks an enemy away from the hero, even in a pause, and the next hit starts afresh") {
    Fight fight;
    fight.Stage().GamePause = GamePause::YES;
    fight.Hero().Stats()->KnockbackTime = 0.4f;
    fight.Hero().Stats()->KnockbackForce = 10;
    EnemyBehavior* enemy = fight.Enemies()[0];
    struct Case {
        Vector3 hero;
        int framesToNextHit;
        Vector3 displacement;
    };
    for (Case c : {Case{{5.5f, 0, 4}, 0, {0, 0, -2}}, Case{{7, 0, 3}, 0, {-2, 0, 0}},
                   Case{{5.5f, 0, 4}, 12, {0, 0, -3.6f}}}) {
        Vector3 start{5.5f, 0, 3};
        enemy->object->SetPosition(start);
        fight.Hero().object->SetPosition(c.hero);
        enemy->Knockback();
        AdvanceFrames(c.framesToNextHit);
        if (c.framesToNextHit > 0) enemy->Knockback();
        AdvanceFrames(30);
        CHECK(Distance(enemy->object->Position(), start + c.displacement) < 0.15f);
    }
}

TEST_CASE("An enemy targets players it can see, and never downed ones") {
    Fight fight;
    fight.Stage().GamePause = GamePause::YES;
    std::vector<EnemyBehavior*> enemies = fight.Enemies();
    for (EnemyBehavior* enemy : enemies) enemy->object->SetPosition({200, 0, 200});
    SceneObject* hero = fight.Hero().object;
    enemies[0]->object->SetPosition({5.5f, 0, 4});
    hero->SetPosition({5.5f, 0, 2});
    AdvanceFrame();
    CHECK(enemies[0]->FindClosestOnlyVisiblePlayer() == hero);
    Create(TemplateNamed("ArenaWall"), {5.5f, 0, 3});
    AdvanceFrame();
    CHECK(enemies[0]->FindClosestOnlyVisiblePlayer() == nullptr);
    CHECK(enemies[0]->FindClosestVisiblePlayer() == hero);
    fight.Hero().PlayerDied = true;
    CHECK(enemies[0]->FindClosestVisiblePlayer() == nullptr);
    CHECK(enemies[0]->FindClosestPlayer() == nullptr);
    SceneObject* partner = Create(TemplateNamed("BotPartner"), {5.5f, 0, -4});
    ResourcesManager::Instance->AllPlayers.push_back(partner->Get<PlayerObservable>());
    CHECK(enemies[0]->FindClosestVisiblePlayer() == partner);
    CHECK(enemies[0]->FindClosestPlayer() == partner);
}

TEST_CASE("An enemy whose death animation is playing no longer thinks, even in a shared run") {
    Fight fight;
    EnemyBehavior* enemy = fight.Enemies()[0];
    GameSettings::GameState = GameState::Multiplayer;
    enemy->Stats()->CurrentHP = 0;
    AdvanceFrames(3);
    CHECK(enemy->IsDead);
    CHECK_FALSE(enemy->BehaviourTree->IsEnabled());
    fight.Stage().GamePause = GamePause::YES;
    AdvanceFrames(3);
    CHECK_FALSE(enemy->BehaviourTree->IsEnabled());
    GameSettings::GameState = GameState::SinglePlayer;
}

TEST_CASE("An enemy recreated during a fight keeps its health and fights on") {
    Fight fight;
    auto* enemy = Create(TemplateNamed<EnemyBehavior>("Beety"), {2, 0, 4});
    enemy->Stats()->ReinstantiateHP = true;
    enemy->Stats()->CurrentHP = 100;
    AdvanceFrames(120);
    CHECK(enemy->Stats()->CurrentHP == 100);
    CHECK(enemy->object->Position() != Vector3{2, 0, 4});
}

TEST_CASE("A partner's hit on a newly spawned enemy counts even before its first frame") {
    Room room;
    auto* enemy = Create(TemplateNamed<EnemyBehavior>("Beety"), {2, 0, 4});
    enemy->Stats()->DamageControl->DealDamage(140, false);
    AdvanceFrame();
    CHECK(enemy->Stats()->CurrentHP == enemy->Stats()->MaxHealth - 140);
}

TEST_CASE("An enemy without a death animation disappears in mid-attack, even if the hero is gone") {
    Fight fight;
    EnemyBehavior* enemy = fight.Enemies()[0];
    enemy->HasDeathAnimation = false;
    enemy->StartMoving = enemy->StartAttacking = true;
    enemy->Stats()->CurrentHP = 0;
    fight.Hero().object->Destroy();
    int before = fight.Stage().NumberOfEnemies;
    AdvanceFrame();
    CHECK(fight.Stage().NumberOfEnemies == before - 1);
}

TEST_CASE("An enemy placed in the level from the start waits for the camera flight too") {
    Fight fight;
    auto* enemy = Create(TemplateNamed<EnemyBehavior>("Beety"), {2, 0, 2});
    Scenes::NewObject("Flight")->Add<CinematicCameraControl>();
    AdvanceFrames(2);
    CHECK(enemy->object->tag == "Untagged");
    for (int i = 0; i < 600 && enemy->object->tag != "Enemy"; ++i) AdvanceFrame();
    CHECK(enemy->object->tag == "Enemy");
}

TEST_CASE("A walking enemy stops in pauses, walks on, and gives up a path that gets it nowhere") {
    Room room;
    auto* beety = room.Put("Beety");
    CHECK(room.RunUntil([&] { return beety->StartMoving; }) < 2);
    room.Pause(true);
    AdvanceFrames(2);
    CHECK_FALSE(beety->StartMoving);
    room.Pause(false);
    AdvanceFrames(2);
    CHECK(beety->StartMoving);
    beety->Stats()->MovementSpeed = 0;
    CHECK(room.RunUntil([&] { return !beety->StartMoving; }) < 4);
}

TEST_CASE("A walking enemy soon leaves a corner") {
    Vector3 corner{10.36f, 0, 8.93f};
    for (uint64_t seed = 1; seed <= 6; ++seed) {
        CAPTURE(seed);
        Room room({}, "Jungle_Clearing");
        Chance().Seed(seed);
        EnemyBehavior* hunter = room.Put("Hunter", corner);
        CHECK(room.RunUntil([&] { return Distance(hunter->object->Position(), corner) > 0.4f; }) <
              3);
    }
}

TEST_CASE("Enemies that chase the hero together do not end up in one heap") {
    for (std::string kind : {"Veze", "Buzz", "Dozer", "Dynamate", "Yeti", "Crystal"}) {
        CAPTURE(kind);
        Room room(std::vector<Template<>>(3, TemplateNamed(kind)), "Jungle_Clearing");
        std::vector<SceneObject*> chasers;
        for (auto& [chaser, enemy] : room.Stage().EnemyDictionary) {
            chasers.push_back(chaser.Get());
            chaser->SetPosition({5.5f, 0, 4});
            enemy->Stats()->CurrentHP = 1'000'000;
        }
        REQUIRE(chasers.size() == 3);
        room.Run(5);
        int heaped = 0;
        for (int frame = 0; frame < 300; ++frame, AdvanceFrame())
            for (size_t i = 0; i < 3; ++i)
                heaped += Distance(chasers[i]->Position(), chasers[(i + 1) % 3]->Position()) < 0.5f;
        CHECK(heaped < 90);
    }
}

TEST_CASE("An enemy that is about to shoot can be heard and seen before the shot appears") {
    for (std::string kind : {"Rocky", "Zudir", "Boomer"}) {
        CAPTURE(kind);
        Room room;
        room.Put(kind);
        auto isLoading = [&] { return Sound::IsPlaying(kind + "_Load"); };
        auto hasFired = [] { return bool(Scenes::FindFirst<Projectile>()); };
        auto isLit = [] { return bool(Scenes::Find("Charge")); };
        REQUIRE(room.RunUntil(isLoading) < 8);
        CHECK_FALSE(hasFired());
        CHECK(room.RunUntil(isLit) < 0.3f);
        CHECK_FALSE(hasFired());
        CHECK(room.RunUntil(hasFired) < 0.3f);
    }
}

TEST_CASE("A pause does not restart an attack that is already under way") {
    Room room;
    auto* priest = room.Put<StormEnemySc>("Priest", {5.5f, 0, 4});
    REQUIRE(room.RunUntil([&] { return priest->CounterOfLightings == 2; }) < 6);
    room.Pause(true);
    room.Run(0.5f);
    room.Pause(false);
    CHECK(room.RunUntil([&] { return priest->CounterOfLightings > 2; }) < 1);
    CHECK(priest->CounterOfLightings == 3);
}

TEST_CASE("A pause does not shorten a boss's rest between two attacks") {
    Room room;
    EnemyBehavior* boss = room.Put("PrivateChoppy");
    room.RunUntil([&] { return boss->StartAttacking; }, 8);
    room.RunUntil([&] { return !boss->StartAttacking; }, 8);
    room.Run(0.1f);
    room.Pause(true);
    room.Run(2);
    room.Pause(false);
    CHECK(room.RunUntil([&] { return boss->StartAttacking; }) > 0.9f);
}

// In shared runs, each pause disables the behaviour trees for a frame.
TEST_CASE("An enemy continues its attack or burrowing after its behaviour tree was interrupted") {
    auto check = [](const char* name, auto hasBegun, auto isDone) {
        CAPTURE(name);
        Room room;
        EnemyBehavior* enemy = room.Put(name, {5.5f, 0, 0});
        REQUIRE(room.RunUntil([&] { return hasBegun(*enemy); }) < 10);
        enemy->BehaviourTree->SetEnabled(false);
        AdvanceFrame();
        enemy->BehaviourTree->SetEnabled(true);
        bool doesOtherThings = false;
        CHECK(room.RunUntil([&] {
            doesOtherThings |= enemy->IsHidden ? enemy->StartAttacking : enemy->StartMoving;
            return isDone(*enemy);
        }) < 6);
        CHECK_FALSE(doesOtherThings);
    };
    auto isAttacking = [](EnemyBehavior& enemy) { return enemy.StartAttacking; };
    check(
        "Terra",
        [](auto& enemy) { return static_cast<CactusEnemy&>(enemy).Line->object->IsActive(); },
        [](auto& enemy) { return static_cast<CactusEnemy&>(enemy).AttackFinish; });
    check("Sandy", isAttacking, [](auto&) { return bool(Scenes::FindFirst<TornadoBullet>()); });
    check("Poskok", isAttacking,
          [](auto& enemy) { return static_cast<SnakeEnemy&>(enemy).HasLanded(); });
    for (const char* digger : {"Sting", "Drill"})
        check(
            digger, [](auto& enemy) { return enemy.IsHidden; },
            [](auto& enemy) { return !enemy.IsHidden; });
    check(
        "Priest", [](auto&) { return bool(Scenes::FindFirst<LightingSpawners>()); },
        [](auto& enemy) { return static_cast<StormEnemySc&>(enemy).FinishShooting; });
}
