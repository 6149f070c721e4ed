#include <doctest/doctest.h>

#include "engine/rendering/ParticleEffect.h"
#include "engine/sound/Sound.h"
#include "game/enemies/jungle/Drone.h"
#include "tests/game/Room.h"

TEST_CASE("Buzz backs off and dashes to where the hero was, which leaves him time to step aside") {
    Room room;
    SceneObject& hero = *room.Hero().object;
    for (bool stepsAside : {true, false}) {
        CAPTURE(stepsAside);
        Vector3 aim{5.5f, 0, -2};
        hero.SetPosition(aim);
        room.Run(2);  // until the hero can be hurt
        int health = room.HeroHealth();
        Drone* buzz = room.Put<Drone>("Buzz", aim + Vector3{0, 0, 5});
        auto distance = [&] { return Distance(buzz->object->Position(), aim); };
        CHECK(room.RunUntil([&] { return distance() < 1.51f; }) < 2);
        CHECK(room.RunUntil([&] { return distance() > 2.5f; }) < 2);
        CHECK(room.HeroHealth() == health);
        if (stepsAside) hero.SetPosition(aim + Vector3{2, 0, 0});
        CHECK(room.RunUntil([&] { return distance() < 0.4f; }) < 1);
        CHECK((room.HeroHealth() == health) == stepsAside);
        CHECK(room.RunUntil([&] { return buzz->Stats()->MovementSpeed < 6; }) < 1);
        CHECK(buzz->StartAttacking);  // it slows down before the dash is over
        buzz->object->Destroy();
    }
}

TEST_CASE("Buzz leans into its turns, and its booster burns in every dash") {
    Room room;
    SceneObject& hero = *room.Hero().object;
    Drone* buzz = nullptr;
    for (float x : {9.5f, 1.5f}) {
        if (buzz) buzz->object->Destroy();
        hero.SetPosition({x, 0, 1});
        buzz = room.Put<Drone>("Buzz", {5.5f, 0, 1});
        AdvanceFrames(3);
        CHECK(Dot(buzz->BodyToRotate->Up(), hero.Position() - buzz->object->Position()) > 0.1f);
    }
    for (int dash = 0; dash < 3; ++dash) {
        CAPTURE(dash);
        auto isBurning = [&] { return buzz->boosterParticles[0]->IsPlaying(); };
        REQUIRE(room.RunUntil([&] { return buzz->StartAttacking; }) < 4);
        AdvanceFrames(2);
        CHECK(isBurning());
        REQUIRE(room.RunUntil([&] { return !buzz->StartAttacking && !isBurning(); }) < 4);
    }
}

TEST_CASE("A wall sends Buzz back towards the middle, even if there is a pause") {
    Room room;
    for (bool hasPause : {false, true}) {
        CAPTURE(hasPause);
        Drone* buzz = room.Put<Drone>("Buzz", {0.3f, 0, 2});
        AdvanceFrames(2);
        CHECK(buzz->Strafe);
        if (hasPause) {
            room.Pause(true);
            room.Run(1);
            CHECK(buzz->object->Position().x < 0.5f);
            room.Pause(false);
        }
        CHECK(room.RunUntil([&] { return buzz->object->Position().x > 1; }) < 2);
        CHECK(room.RunUntil([&] { return !buzz->Strafe && !buzz->NearStaticWall; }) < 2);
        buzz->object->Destroy();
    }
}

TEST_CASE("The hum of flyers ends with the last of them") {
    Room room;
    EnemyBehavior *first = room.Put("Buzz", {3, 0, 4}), *second = room.Put("Buzz", {8, 0, 4});
    first->Stats()->CurrentHP = 0;
    AdvanceFrames(2);
    CHECK(Sound::IsPlaying("Buzz_Hover"));
    second->Stats()->CurrentHP = 0;
    AdvanceFrames(2);
    CHECK_FALSE(Sound::IsPlaying("Buzz_Hover"));
}
