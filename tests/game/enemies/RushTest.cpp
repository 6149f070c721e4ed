#include <doctest/doctest.h>

#include "engine/physics/Physics.h"
#include "engine/sound/SoundLog.h"
#include "game/combat/Walls.h"
#include "game/enemies/jungle/SlimeNewSC.h"
#include "tests/game/Room.h"

TEST_CASE(
    "Rush rears up, then races to where it saw the hero, which leaves him time to step aside") {
    Room room;
    SceneObject& hero = *room.Hero().object;
    for (bool stepsAside : {true, false}) {
        CAPTURE(stepsAside);
        Vector3 aim{5.5f, 0, -4};
        hero.SetPosition(aim);
        room.Run(2);  // until the hero can be hurt
        int health = room.HeroHealth();
        auto* rush = room.Put<SlimeNewSC>("Rush", aim + Vector3{0, 0, 6});
        auto distance = [&] { return Distance(rush->object->Position(), aim); };
        CHECK(room.RunUntil([&] { return distance() < 5.9f; }) ==
              doctest::Approx(0.45f).epsilon(0.1));
        if (stepsAside) hero.SetPosition(aim + Vector3{2, 0, 0});
        CHECK(room.RunUntil([&] { return distance() < 0.3f; }) < 1);
        CHECK((room.HeroHealth() == health) == stepsAside);
        rush->object->Destroy();
    }
}

TEST_CASE("Rush does not charge at a hero who is far away, or behind a stone or water") {
    Room room;
    SceneObject& hero = *room.Hero().object;
    hero.SetPosition({5.5f, 0, -6});
    auto chargesFrom = [&](Vector3 position) {
        SoundLog::Clear();
        auto* rush = room.Put<SlimeNewSC>("Rush", position);
        AdvanceFrames(5);
        rush->object->Destroy();
        return SoundLog::Count("Rush_Rev") > 0;
    };
    CHECK(chargesFrom({5.5f, 0, 0}));
    CHECK_FALSE(chargesFrom({5.5f, 0, 2}));
    for (const char* obstacle : {"ArenaStone", "ArenaWater"}) {
        CAPTURE(obstacle);
        SceneObject* made = Create(TemplateNamed(obstacle), {5, 0, -3});
        AdvanceFrame();
        CHECK_FALSE(chargesFrom({5.5f, 0, 0}));
        made->Destroy();
    }
}

TEST_CASE("Rush gives up a charge that takes too long") {
    Room room;
    room.Hero().object->SetPosition({5.5f, 0, -8});
    auto* rush = room.Put<SlimeNewSC>("Rush", {5.5f, 0, -5});
    rush->Stats()->MovementSpeed = 0.5f;
    REQUIRE(room.RunUntil([&] { return rush->StartMoving; }) < 1);
    CHECK(room.RunUntil([&] { return !rush->StartMoving; }) == doctest::Approx(1.5f).epsilon(0.1));
}

TEST_CASE("Rush never drives through stones") {
    for (const char* scene : {"Jungle_Stones", "Jungle_Clearing", "Desert_Ruins"}) {
        INFO(scene);
        Room room({}, scene);
        auto* rush = room.Put<SlimeNewSC>("Rush", {5.5f, 0, 6.5f});
        auto isInStone = [&] {
            return Physics::CheckSphere(rush->object->Position(), 0.2f, Obstacles);
        };
        CHECK(room.RunUntil(isInStone, 60) > 60);
    }
}

TEST_CASE("Rush stops in pauses, and knows the middle of the arena") {
    Room room;
    room.Hero().object->SetPosition({1, 0, -8});
    LevelToMatrix& grid = *LevelToMatrix::Instance;
    grid.StartPosition->SetPosition({-5, 0, -8});
    grid.EndPosition->SetPosition({5, 0, 12});
    auto* rush = room.Put<SlimeNewSC>("Rush", {3.5f, 0, 4});
    CHECK(rush->GetStartPos() == Vector3{0, 0, 2});
    REQUIRE(room.RunUntil([&] { return rush->StartMoving; }) < 2);
    room.Run(0.1f);
    room.Pause(true);
    AdvanceFrames(2);
    Vector3 position = rush->object->Position();
    room.Run(1);
    CHECK(rush->object->Position() == position);
    CHECK(Angle(rush->RoverBody->Up(), Vector3::Up()) < 1);  // leans only while it drives
    room.Pause(false);
    room.Run(0.1f);
    CHECK(rush->object->Position() != position);
}
