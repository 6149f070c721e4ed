#include <doctest/doctest.h>

#include "game/combat/Walls.h"
#include "game/enemies/city/Chapter_04EnemySix.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/desert/WormFireGround.h"
#include "tests/game/Room.h"

static auto* Puddle() {
    return Scenes::FindFirst<WormFireGround>();
}

TEST_CASE("Pogo lands on its marker, and its paint poisons a hero who steps into it") {
    Room room;
    SceneObject& hero = *room.Hero().object;
    auto* pogo = room.Put<Chapter_04EnemySix>("Pogo", {5.5f, 0, 4});
    for (int jump = 0; jump < 5; ++jump) {
        CAPTURE(jump);
        hero.SetPosition({jump % 2 ? 1.5f : 9.5f, 0, -8});
        Vector3 from = pogo->object->Position();
        Ref<DangerSign> ring;
        REQUIRE(room.RunUntil([&] { return bool(ring = Scenes::FindFirst<DangerSign>()); }) < 3);
        Vector3 place = ring->object->Position();
        CHECK(room.RunUntil([&] { return pogo->InAir(); }) >= 0.3f);
        CHECK(room.RunUntil([&] { return !pogo->InAir(); }) < 1.5f);
        CHECK_FALSE(ring);
        CHECK(Distance(pogo->object->Position(), place) < 0.1f);
        CHECK(Distance(from, place) > 1.5f);
        CHECK(Distance(from, place) < 6);
        REQUIRE(Puddle());
        CHECK(Distance(Puddle()->object->Position(), place) < 0.1f);
        int health = room.HeroHealth();
        pogo->object->SetPosition({5.5f, 0, 4});
        hero.SetPosition(place);
        room.Run(1.2f);
        CHECK(room.HeroHealth() < health);
        Puddle()->object->Destroy();
    }
}

TEST_CASE(
    "Pogo's paint disappears during a level-up, but not while the player has paused the game") {
    Room room;
    for (bool byButton : {true, false}) {
        Create(TemplateNamed("Ch_04EnemySixBullet"), {2, 0, 2});
        room.Run(1);
        room.Pause(true, byButton);
        room.Run(9);
        room.Pause(false);
        CHECK(bool(Puddle()) == byButton);
        room.Run(5);
        CHECK_FALSE(Puddle());
    }
}

TEST_CASE("Pogo hangs in the air in a pause, and then completes the rest of its jump") {
    Room room;
    auto* pogo = room.Put<Chapter_04EnemySix>("Pogo");
    REQUIRE(room.RunUntil([&] { return pogo->InAir(); }) < 3);
    room.Run(0.1f);
    room.Pause(true);
    AdvanceFrame();
    Vector3 place = pogo->object->Position();
    room.Run(2);
    CHECK(pogo->object->Position() == place);
    room.Pause(false);
    CHECK(room.RunUntil([&] { return !pogo->InAir(); }) > 0.4f);
}

TEST_CASE("A Pogo killed in the air spills no paint") {
    Room room;
    auto* pogo = room.Put<Chapter_04EnemySix>("Pogo");
    REQUIRE(room.RunUntil([&] { return pogo->InAir(); }) < 3);
    room.Run(0.2f);
    pogo->Stats()->CurrentHP = 0;
    AdvanceFrames(2);
    CHECK_FALSE(Scenes::FindFirst<DangerSign>());
    room.Run(2);
    CHECK_FALSE(Puddle());
}

TEST_CASE("Pogo waits while it has nowhere to jump, and never lands in a stone") {
    Room room({}, "City_Subway");
    auto* pogo = room.Put<Chapter_04EnemySix>("Pogo", {5.5f, 0, 1.5f});
    float nearest = std::exchange(pogo->DistFromLastJumpMin, 100.0f);
    room.Run(5);
    CHECK_FALSE(pogo->InAir());
    pogo->DistFromLastJumpMin = nearest;
    for (int jump = 0; jump < 30; ++jump) {
        REQUIRE(room.RunUntil([&] { return pogo->InAir(); }) < 3);
        REQUIRE(room.RunUntil([&] { return !pogo->InAir(); }) < 2);
        CHECK_FALSE(Physics::CheckSphere(pogo->object->Position(), 0.4f, Obstacles));
    }
}

TEST_CASE("Pogo follows the hero and stays close") {
    Room room({}, "Arena_Boss");
    room.Hero().Stats()->CurrentDamage = 0;
    SceneObject &hero = *room.Hero().object, &pogo = *room.Put("Pogo", {5.5f, 0, 7.5f})->object;
    hero.SetPosition({5.5f, 0, -7});
    room.Run(25);
    int near = 0;
    for (int frame = 0; frame < 1200; ++frame, AdvanceFrame())
        near += Distance(pogo.Position(), hero.Position()) < 6;
    CHECK(near > 900);
}
