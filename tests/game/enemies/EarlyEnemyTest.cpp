#include <doctest/doctest.h>

#include "game/combat/DamageControl.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/Projectile.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/EarlyEnemies.h"
#include "tests/game/Room.h"

TEST_CASE("Buggies drive at right angles until they are close, and drive on when the hero leaves") {
    for (const char* name : {"Buggy", "BuggyEnemyOld"}) {
        CAPTURE(name);
        Room room;
        room.Hero().InvincibilityStarActivated = true;
        auto* buggy = room.Put(name, {1.5f, 0, 4.5f});
        buggy->Stats()->CurrentHP = buggy->Stats()->MaxHealth = 100000;
        buggy->HasKnockback = false;
        auto position = [&] { return buggy->object->Position(); };
        auto distance = [&] { return Distance(position(), room.Hero().object->Position()); };
        CHECK(room.RunUntil([&] { return position().x > 4.9f; }) < 3);
        CHECK(position().z > 4);
        CHECK(room.RunUntil([&] { return distance() < 2.3f; }) < 6);
        Vector3 stop = position();
        room.Run(1);
        CHECK(Distance(stop, position()) < 0.7f);
        CHECK(Dot(buggy->object->Forward(), Vector3{0, 0, -1}) > 0.9f);
        room.Hero().object->SetPosition({9.5f, 0, 6});
        room.Run(1.5f);
        stop = position();
        room.Pause(true);
        room.Run(1);
        CHECK(Distance(stop, position()) < 0.1f);
        room.Pause(false);
        buggy->Stats()->MovementSpeed = 0.5f;  // as if something slowed it down
        stop = position();
        room.Run(1);
        CHECK(Distance(stop, position()) < 0.7f);
        buggy->Stats()->MovementSpeed = 4;
        CHECK(room.RunUntil([&] { return distance() < 2.3f; }) < 8);
    }
}

TEST_CASE_FIXTURE(Room, "A flyer swoops to where the hero was, and bites him on contact") {
    auto* flyer = Put("AirEnemy", {5.5f, 0, 3});
    flyer->Stats()->CurrentHP = flyer->Stats()->MaxHealth = 100000;
    float speed = flyer->Stats()->MovementSpeed;
    Vector3 before = Hero().object->Position();
    REQUIRE(RunUntil([&] { return flyer->Stats()->State == CharacterState::Hover; }) < 5);
    AdvanceFrames(2);
    auto* marker = Scenes::FindFirst<DangerSign>();
    REQUIRE(marker);
    CHECK(Distance(marker->object->Position(), before) < 0.2f);
    Hero().object->SetPosition({1.5f, 0, 6});
    RunUntil([&] { return flyer->Stats()->State != CharacterState::Hover; });
    CHECK_FALSE(Scenes::FindFirst<DangerSign>());
    CHECK(Distance(flyer->object->Position(), before) < 1);
    CHECK(flyer->Stats()->MovementSpeed == speed);
    CHECK(HeroHealth() == Hero().Stats()->MaxHealth);
    Hero().object->SetPosition(flyer->object->Position());
    Run(0.7f);
    CHECK(HeroHealth() == Hero().Stats()->MaxHealth - 60);
    Run(0.3f);
    CHECK(HeroHealth() == Hero().Stats()->MaxHealth - 120);
}

TEST_CASE_FIXTURE(Room, "A flyer frozen in a swoop does not stalk the hero at that speed later") {
    auto* flyer = Put("AirEnemy", {5.5f, 0, 3});
    flyer->Stats()->CurrentHP = flyer->Stats()->MaxHealth = 100000;
    float speed = flyer->Stats()->MovementSpeed;
    REQUIRE(RunUntil([&] { return flyer->Stats()->MovementSpeed > speed; }) < 5);
    flyer->Stats()->DamageControl->AddDamage(std::make_shared<FreezeDamage>(0.5f), nullptr);
    Run(0.2f);
    REQUIRE(flyer->IsFrozen());
    REQUIRE(RunUntil([&] { return !flyer->IsFrozen(); }) < 1);
    AdvanceFrame();
    CHECK(flyer->Stats()->MovementSpeed == speed);
}

TEST_CASE_FIXTURE(Room, "A helicopter stops to fire at the hero, then flies on") {
    auto* helicopter = Put("AirEnemyHelicopter");
    helicopter->Stats()->CurrentHP = helicopter->Stats()->MaxHealth = 100000;
    REQUIRE(RunUntil([&] { return Scenes::FindFirst<Projectile>() != nullptr; }) < 8);
    Vector3 position = helicopter->object->Position();
    CHECK(Dot(Scenes::FindFirst<Projectile>()->object->Forward(),
              (Hero().object->Position() - position).Normalized()) > 0.95f);
    CHECK(RunUntil([&] { return Distance(helicopter->object->Position(), position) > 1; }) < 6);
}

TEST_CASE("Early enemies do no harm and stay in place once they have died") {
    for (auto [name, maxSeconds] : {std::pair{"AirEnemy", 20},
                                    {"AirEnemyHelicopter", 20},
                                    {"Buggy", 1},
                                    {"BuggyEnemyOld", 1}}) {
        CAPTURE(name);
        Room room;
        Ref<EnemyBehavior> enemy = room.Put(name, {5.5f, 0, 4});
        enemy->Stats()->CurrentHP = enemy->Stats()->MaxHealth = 100000;
        auto shots = [] { return Scenes::FindAll<Projectile>(); };
        // Until it bites or fires; buggies are still driving.
        int health = room.HeroHealth();
        room.RunUntil([&] { return room.HeroHealth() < health || !shots().empty(); },
                      float(maxSeconds));
        room.Run(0.2f);
        health = room.HeroHealth();
        enemy->Stats()->CurrentHP = 0;
        AdvanceFrames(2);
        for (Projectile* shot : shots()) shot->object->Destroy();
        for (Vector3 position = enemy->object->Position(); enemy; AdvanceFrame()) {
            CHECK(Distance(enemy->object->Position(), position) < 0.1f);
            CHECK(shots().empty());
        }
        CHECK(room.HeroHealth() == health);
    }
}
