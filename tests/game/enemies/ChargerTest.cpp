#include <doctest/doctest.h>

#include <set>

#include "engine/sound/SoundLog.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/snow/ChargerEnemy.h"
#include "tests/game/Room.h"

TEST_CASE("A Charger faces the hero, then charges through the place where he was, up to the wall") {
    Room room;
    SceneObject& hero = *room.Hero().object;
    for (bool stepsAside : {true, false}) {
        CAPTURE(stepsAside);
        hero.SetPosition({5.5f, 0, -4});
        room.Run(2);  // until the hero can be hurt
        int health = room.HeroHealth();
        auto* charger = room.Put<ChargerEnemy>("Charger", {5.5f, 0, 4});
        SoundLog::Clear();
        REQUIRE(room.RunUntil([&] { return SoundLog::Count("Charger_Open") == 1; }, 5) < 5);
        CHECK(Distance(charger->object->Position(), hero.Position()) ==
              doctest::Approx(charger->CheckDistance).epsilon(0.15));
        CHECK(room.RunUntil([&] { return charger->StartAttacking; }) > 0.4f);
        if (stepsAside) hero.SetPosition({7.5f, 0, -4});
        REQUIRE(room.RunUntil([&] { return !charger->StartAttacking; }) < 2);
        CHECK(charger->object->Position().z == doctest::Approx(-9.4f).epsilon(0.02));
        CHECK((room.HeroHealth() == health) == stepsAside);
        charger->object->Destroy();
    }
}

TEST_CASE("A Charger also charges at a hero who touches it, or who is behind another enemy") {
    Room room;
    Vector3 hero = room.Hero().object->Position();
    for (float distance : {0.2f, 4.0f}) {
        CAPTURE(distance);
        auto* charger = room.Put<ChargerEnemy>("Charger", hero + Vector3{0, 0, distance});
        EnemyBehavior* other = room.Put("Dynamate", hero + Vector3{0, 0, 1.5f}, false);
        CHECK(room.RunUntil([&] { return charger->StartAttacking; }, 10) < 10);
        charger->object->Destroy();
        other->object->Destroy();
    }
}

TEST_CASE("A charge ends where its marker does: at stones, and never in water") {
    struct Case {
        const char* tile;
        std::vector<float> obstacleZ;
        float end;
    };
    for (const Case& c :
         {Case{"ArenaStone", {-3.5f}, -2.4f}, Case{"ArenaWater", {-9.5f}, -8.4f},
          Case{"ArenaWater", {-9.5f, -8.5f}, -7.4f}, Case{"ArenaWater", {-1.5f}, -9.4f}}) {
        INFO(c.tile, " ", c.obstacleZ.back());
        Room room;
        room.Hero().object->SetPosition({5.5f, 0, 0.5f});
        auto* charger = room.Put<ChargerEnemy>("Charger", {5.5f, 0, 3.5f});
        REQUIRE(room.RunUntil([&] { return charger->StartAttacking; }) < 5);
        charger->StopAttack();
        room.Hero().object->SetPosition({1, 0, 5});
        for (float z : c.obstacleZ) Create(TemplateNamed(c.tile), {5, 0, z - 0.5f});
        AdvanceFrame();
        charger->StartAttack();
        AdvanceFrame();
        auto* marker = Scenes::FindFirst<DangerSign>();
        REQUIRE(marker);
        float markerEnd = marker->object->Position().z - marker->Length();
        REQUIRE(room.RunUntil([&] { return !charger->StartAttacking; }) < 3);
        CHECK(charger->object->Position().z == doctest::Approx(c.end).epsilon(0.03));
        CHECK(markerEnd == doctest::Approx(c.end).epsilon(0.03));
    }
}

TEST_CASE("A Charger's later charges are as fast as its first") {
    Room room;
    room.Hero().object->SetPosition({1, 0, 5});
    auto* charger = room.Put<ChargerEnemy>("Charger", {5.5f, 0, 4}, false);
    std::set<float> seconds;
    for (int charge = 0; charge < 3; ++charge) {
        charger->object->SetPosition({5.5f, 0, 4});
        charger->StartAttack();
        seconds.insert(room.RunUntil([&] { return !charger->StartAttacking; }));
    }
    CHECK(seconds.size() == 1);
}
