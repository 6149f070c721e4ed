#include <doctest/doctest.h>

#include "engine/sound/Sound.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/desert/SnakeEnemy.h"
#include "tests/game/Room.h"

TEST_CASE("Poskok approaches, marks its path, and leaps at where the hero was") {
    Room room;
    SceneObject& hero = *room.Hero().object;
    for (bool stepsAside : {true, false}) {
        CAPTURE(stepsAside);
        Vector3 aim{5.5f, 0, -4};
        hero.SetPosition(aim);
        room.Run(2);  // until the hero can be hurt
        int health = room.HeroHealth();
        auto* poskok = room.Put<SnakeEnemy>("Poskok", aim + Vector3{0, 0, 7});
        REQUIRE(room.RunUntil([&] { return poskok->_Trail->object->IsActive(); }) < 3);
        Vector3 from = poskok->object->Position();
        CHECK(Distance(from, aim) == doctest::Approx(4).epsilon(0.1));
        CHECK(Distance(from, aim) == doctest::Approx(poskok->_Trail->object->LocalScale().z));
        if (stepsAside) hero.SetPosition(aim + Vector3{2, 0, 0});
        CHECK(room.RunUntil([&] { return poskok->StartAttackAnim; }) >= 0.4f);
        CHECK(poskok->object->Position() == from);
        CHECK_FALSE(poskok->_Trail->object->IsActive());
        CHECK(room.RunUntil([&] { return poskok->HasLanded(); }) < 0.6f);
        CHECK((room.HeroHealth() == health) == stepsAside);
        auto isActiveAgain = [&] {
            return poskok->StartMoving || poskok->_Trail->object->IsActive();
        };
        CHECK(room.RunUntil(isActiveAgain) > 0.8f);  // leaves the hero time to hit it
        poskok->object->Destroy();
    }
}

TEST_CASE("A Poskok killed while coiling up leaves no marker") {
    Room room;
    room.Hero().object->SetPosition({5.5f, 0, -4});
    auto* poskok = room.Put<SnakeEnemy>("Poskok", {5.5f, 0, -1});
    REQUIRE(room.RunUntil([&] { return poskok->_Trail->object->IsActive(); }) < 2);
    poskok->Stats()->CurrentHP = 0;
    AdvanceFrames(2);
    CHECK_FALSE(poskok->_Trail->object->IsActive());
}

TEST_CASE("Poskok does not leap through a stone, and falls silent when it dies") {
    Room room;
    room.Hero().object->SetPosition({5.5f, 0, -4});
    for (int x = 0; x < 11; ++x) Create(TemplateNamed("ArenaStone"), {float(x), 0, -3});
    AdvanceFrame();
    auto* poskok = room.Put<SnakeEnemy>("Poskok", {5.5f, 0, -1.5f});
    poskok->Stats()->MovementSpeed = 0;
    room.Run(0.5f);
    CHECK_FALSE(poskok->_Trail->object->IsActive());
    CHECK(Sound::IsPlaying("Snakerider_Move"));
    poskok->Stats()->CurrentHP = 0;
    AdvanceFrames(2);
    CHECK_FALSE(Sound::IsPlaying("Snakerider_Move"));
}

TEST_CASE("A Poskok right where the hero is still coils up before it leaps") {
    Room room;
    Vector3 place{5.5f, 0, -4};
    room.Hero().object->SetPosition(place);
    auto* poskok = room.Put<SnakeEnemy>("Poskok", place + Vector3{0, 0, 0.05f});
    REQUIRE(room.RunUntil([&] { return poskok->StartAttacking; }) < 2);
    CHECK(room.RunUntil([&] { return !poskok->StartAttacking; }) >= 0.4f);
}
