#include <doctest/doctest.h>

#include "engine/sound/SoundLog.h"
#include "game/combat/Arena.h"
#include "game/enemies/jungle/Slime.h"
#include "tests/game/Room.h"

TEST_CASE("A Slime rams the spot where it saw the hero, which leaves him time to step aside") {
    Room room;
    SceneObject& hero = *room.Hero().object;
    Vector3 aim = hero.Position();
    int health = room.HeroHealth();
    Slime* slime = room.Put<Slime>("Slime", aim + Vector3{0, 0, 4});
    room.Run(0.3f);
    CHECK(Distance(slime->object->Position(), aim) == doctest::Approx(4));
    hero.SetPosition(aim + Vector3{2, 0, 0});
    CHECK(room.RunUntil([&] { return Distance(slime->object->Position(), aim) < 0.3f; }) < 2);
    CHECK(room.HeroHealth() == health);
    hero.SetPosition(slime->object->Position());
    room.Run(0.1f);
    CHECK(room.HeroHealth() < health);
}

TEST_CASE("Neither a hit nor a stone in its way ends a Slime's charge") {
    Room room;
    Vector3 aim{5.5f, 0, -4};
    room.Hero().object->SetPosition(aim);
    Create(TemplateNamed("ArenaStone"), aim + Vector3{0, 0, 2.5f});
    room.Run(2);  // until the hero can be hurt
    SoundLog::Clear();
    Slime* slime = room.Put<Slime>("Slime", aim + Vector3{0, 0, 5});
    REQUIRE(room.RunUntil([&] { return slime->StartMoving; }) < 1);
    room.Run(0.3f);
    slime->Knockback();
    CHECK(room.RunUntil([&] { return room.HeroHealth() < 10000; }) < 2);
    CHECK(SoundLog::Count("Slime_Ram") == 1);
}

TEST_CASE("A pause does not make a Slime drive off while it is winding up") {
    Room room;
    Vector3 position = room.Hero().object->Position() + Vector3{0, 0, 4};
    Slime* slime = room.Put<Slime>("Slime", position);
    slime->SetDestination({1.5f, 0, 5.5f});
    slime->StopMove();  // the end of its last drive
    room.Run(0.1f);
    room.Pause(true);
    room.Run(0.1f);
    room.Pause(false);
    room.Run(0.2f);
    CHECK(Distance(slime->object->Position(), position) < 0.01f);
    CHECK(room.RunUntil([&] { return room.HeroHealth() < 10000; }) < 2);
}

TEST_CASE("A Slime stops in pauses, and frees itself after being stuck for too long") {
    Room room;
    room.Hero().object->SetPosition({9, 0, -4});
    Slime* slime = room.Put<Slime>("Slime", {3.5f, 0, 5.5f});
    auto hasLeft = [&] { return slime->object->Position() != Vector3{3.5f, 0, 5.5f}; };
    CHECK(room.RunUntil(hasLeft) < 0.3f);  // it does not wind up if the hero is so far away
    room.Run(0.2f);
    room.Pause(true, true);
    AdvanceFrames(2);
    Vector3 position = slime->object->Position();
    room.Run(1);
    CHECK(slime->object->Position() == position);
    CHECK(slime->IsStuck);
    room.Pause(false);
    room.Run(0.2f);
    CHECK(Arena(3, 3, 6, 4).Has(slime->Destination));
    CHECK(room.RunUntil([&] { return !slime->IsStuck; }) < 3);
    CHECK(Distance(slime->object->Position(), position) > 1);
}
