#include <doctest/doctest.h>

#include "engine/sound/Sound.h"
#include "engine/sound/SoundLog.h"
#include "game/enemies/desert/TornadoBullet.h"
#include "game/enemies/desert/TornadoEnemy.h"
#include "tests/game/Room.h"

TEST_CASE("Sandy walks, turns upside down and releases a tornado towards the hero") {
    Room room;
    SceneObject& hero = *room.Hero().object;
    hero.SetPosition({5.5f, 0, -4});
    auto* sandy = room.Put<TornadoEnemy>("Sandy", {5.5f, 0, 3});
    for (int cast = 0; cast < 2; ++cast) {
        REQUIRE(room.RunUntil([&] { return sandy->StartMoving; }) < 3);
        CHECK(room.RunUntil([] { return Sound::IsPlaying("TornadoWizard_Move"); }) < 0.1f);
        REQUIRE(room.RunUntil([&] { return sandy->StartAttacking; }) < 5);
        CHECK_FALSE(Sound::IsPlaying("TornadoWizard_Move"));
        CHECK(room.RunUntil([] { return bool(Scenes::FindFirst<TornadoBullet>()); }) > 0.5f);
        auto* tornado = Scenes::FindFirst<TornadoBullet>();
        Vector3 direction = (hero.Position() - sandy->object->Position()).Flat();
        CHECK(Angle(tornado->object->Forward(), direction) < 1);
        tornado->object->Destroy();
    }
}

TEST_CASE("If Sandy and the hero are near the same wall, Sandy aims at the middle of the arena") {
    Room room;
    room.Hero().object->SetPosition({9, 0, -7});
    auto* sandy = room.Put<TornadoEnemy>("Sandy", {1.5f, 0, -7}, false);
    sandy->Stats()->MovementSpeed = 0;
    sandy->BehaviourTree->SetEnabled(true);
    REQUIRE(room.RunUntil([&] { return sandy->StartAttacking; }) < 8);
    CHECK(sandy->object->Forward().z > 0.5f);
}

TEST_CASE("A tornado sways, grows even in pauses, and can be heard until the last one is gone") {
    Room room;
    SoundLog::Clear();
    auto make = [] { return Create(TemplateNamed<TornadoBullet>("TornadoBullet"), {5.5f, 0, 0}); };
    Ref<TornadoBullet> first = make(), second = make();
    first->TimeToFinish = 2;
    first->Offset = 1;
    first->Speed = 0;
    room.Pause(true);
    room.Run(0.6f);
    CHECK(first->object->LocalScale().x == 1);
    CHECK(first->TornadoChild->LocalPosition().x == 0);
    room.Pause(false);
    room.Run(0.5f);
    CHECK(first->TornadoChild->LocalPosition().x == doctest::Approx(1).epsilon(0.02));
    room.Run(1);
    CHECK(first->TornadoChild->LocalPosition().x == doctest::Approx(-1).epsilon(0.02));
    first->object->Destroy();
    AdvanceFrames(2);
    CHECK(Sound::IsPlaying("Tornado_Spining"));
    CHECK(room.RunUntil([&] { return !second; }, 8) < 8);  // at the wall
    CHECK_FALSE(Sound::IsPlaying("Tornado_Spining"));
    CHECK(SoundLog::Count("Disappearance_Of_Tornadoes") == 1);
}

TEST_CASE("A tornado does as much damage as Sandy, and ends") {
    Room room;
    room.Run(2);  // until the hero can be hurt
    auto* sandy = room.Put<TornadoEnemy>("Sandy", {5.5f, 0, 3}, false);
    Vector3 position = room.Hero().object->Position();
    int health = room.HeroHealth();
    sandy->AttackMultiplayer(position + Vector3{0, 0, 3}, 180, false);
    CHECK(room.RunUntil([] { return !Scenes::FindFirst<TornadoBullet>(); }) < 3);
    CHECK(health - room.HeroHealth() == sandy->Stats()->CurrentDamage);
}

TEST_CASE("A tornado whose sway takes no time still has a valid position") {
    Room room;
    auto* tornado = Create(TemplateNamed<TornadoBullet>("TornadoBullet"), {5.5f, 0, 0});
    tornado->TimeToFinish = 0;
    room.Run(0.2f);
    CHECK(std::isfinite(tornado->TornadoChild->Position().x));
}
