#include <doctest/doctest.h>

#include "game/enemies/city/Chapter_04EnemyEight.h"
#include "game/enemies/core/DangerSign.h"
#include "tests/game/Room.h"

TEST_CASE("Lingo approaches, leans back, and licks at where the hero was") {
    Room room;
    SceneObject& hero = *room.Hero().object;
    for (bool stepsAside : {true, false}) {
        CAPTURE(stepsAside);
        Vector3 place{5.5f, 0, -4};
        hero.SetPosition(place);
        room.Run(2);  // until the hero can be hurt
        int health = room.HeroHealth();
        auto* lingo = room.Put<Chapter_04EnemyEight>("Lingo", place + Vector3{0, 0, 4});
        REQUIRE(room.RunUntil([&] { return lingo->StartAttacking; }) < 4);
        CHECK(Distance(lingo->object->Position(), place) > 1.5f);
        if (stepsAside) hero.SetPosition(place + Vector3{1.2f, 0, 0});
        CHECK(room.RunUntil([&] { return lingo->HitObject->IsActive(); }) >= 0.4f);
        CHECK(room.RunUntil([&] { return !lingo->HitObject->IsActive(); }) < 0.3f);
        CHECK((room.HeroHealth() == health) == stepsAside);
        CHECK(room.RunUntil([&] { return lingo->StartAttacking || lingo->StartMoving; }) > 0.8f);
        lingo->object->Destroy();
    }
}

TEST_CASE("Lingo licks across water, but not through a stone") {
    for (const char* obstacle : {"ArenaWater", "ArenaStone"}) {
        Room room;
        room.Hero().object->SetPosition({5.5f, 0, -4});
        for (int x = 0; x < 11; ++x) Create(TemplateNamed(obstacle), {float(x), 0, -3.5f});
        AdvanceFrame();
        auto* lingo = room.Put<Chapter_04EnemyEight>("Lingo", {5.5f, 0, -2.2f});
        lingo->Stats()->MovementSpeed = 0;
        room.RunUntil([&] { return lingo->StartAttacking; }, 3);
        CHECK(lingo->StartAttacking == (std::string(obstacle) == "ArenaWater"));
    }
}

TEST_CASE("A Lingo killed while winding up leaves no marker") {
    Room room;
    room.Hero().object->SetPosition({5.5f, 0, -4});
    auto* lingo = room.Put<Chapter_04EnemyEight>("Lingo", {5.5f, 0, -2.5f});
    REQUIRE(room.RunUntil([] { return bool(Scenes::FindFirst<DangerSign>()); }) < 3);
    lingo->Stats()->CurrentHP = 0;
    AdvanceFrames(3);
    CHECK_FALSE(Scenes::FindFirst<DangerSign>());
    room.Run(1);
    CHECK_FALSE(Scenes::FindFirst<Chapter_04EnemyEight>());
}
