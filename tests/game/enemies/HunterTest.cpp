#include <doctest/doctest.h>

#include "engine/rendering/Line.h"
#include "engine/sound/Sound.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/SharedShots.h"
#include "game/enemies/jungle/SniperEnemy.h"
#include "tests/game/Room.h"

TEST_CASE("Hunter aims with a line that ends at the wall, and then fires one bullet along it") {
    Room room;
    SceneObject& hero = *room.Hero().object;
    hero.SetPosition({1.5f, 0, -6});
    SniperEnemy* hunter = room.Put<SniperEnemy>("Hunter");
    auto isAiming = [&] { return hunter->Indicator->object->IsActive(); };
    REQUIRE(room.RunUntil(isAiming) < 6);
    CHECK(Sound::IsPlaying("Hunter_shoot"));
    room.Run(0.9f);
    CHECK_FALSE(Scenes::FindFirst<EnemyBullet>());
    std::vector<Vector3> line = hunter->Indicator->object->GetInChildren<Line>(true)->points;
    Vector3 aim = (hero.Position() - line[0]).Flat();
    CHECK(Angle((line[1] - line[0]).Flat(), aim) < 2);
    CHECK(Distance(line[0], line[1]) > aim.Length());
    CHECK(Distance(line[0], line[1]) < 30);

    room.Pause(true, true);
    AdvanceFrames(3);
    CHECK_FALSE(isAiming());
    room.Pause(false);
    AdvanceFrames(3);
    CHECK(isAiming());
    REQUIRE(room.RunUntil([] { return bool(Scenes::FindFirst<EnemyBullet>()); }) < 0.6f);
    CHECK_FALSE(isAiming());
    AdvanceFrames(5);
    CHECK(Scenes::FindAll<EnemyBullet>().size() == 1);
    CHECK(Angle(Scenes::FindFirst<EnemyBullet>()->object->Forward(), aim) < 2);
    int health = room.HeroHealth();
    CHECK(room.RunUntil([&] { return room.HeroHealth() < health; }) < 2);
}

TEST_CASE("A player who leaves a Hunter's line at the last moment is not hit") {
    Room room;
    SniperEnemy* hunter = room.Put<SniperEnemy>("Hunter");
    REQUIRE(room.RunUntil([&] { return hunter->HoldsAim; }) < 8);
    Vector3 aim = hunter->object->Forward();
    room.Hero().object->SetPosition(room.Hero().object->Position() + Vector3{1.5f, 0, 0});
    int health = room.HeroHealth();
    REQUIRE(room.RunUntil([] { return bool(Scenes::FindFirst<EnemyBullet>()); }) > 0.3f);
    CHECK(Angle(hunter->object->Forward(), aim) < 1);
    room.Run(1);
    CHECK(room.HeroHealth() == health);
}

TEST_CASE(
    "After a pause at the last moment of a Hunter's aim, there is time to see its line again") {
    Room room;
    SniperEnemy* hunter = room.Put<SniperEnemy>("Hunter");
    REQUIRE(room.RunUntil([&] { return hunter->HoldsAim; }) < 8);
    room.Run(0.3f);
    REQUIRE_FALSE(Scenes::FindFirst<EnemyBullet>());
    room.Pause(true);
    room.Run(0.5f);
    room.Pause(false);
    CHECK(room.RunUntil([] { return bool(Scenes::FindFirst<EnemyBullet>()); }) > 0.35f);
}

TEST_CASE("A Hunter killed while it aims leaves no line, no sound and no shot") {
    Room room;
    SniperEnemy* hunter = room.Put<SniperEnemy>("Hunter");
    REQUIRE(room.RunUntil([&] { return hunter->Indicator->object->IsActive(); }) < 6);
    hunter->Stats()->CurrentHP = 0;
    AdvanceFrames(2);
    CHECK_FALSE(Sound::IsPlaying("Hunter_shoot"));
    room.Run(2);
    CHECK_FALSE(Scenes::FindFirst<SniperEnemy>());
    CHECK_FALSE(Scenes::FindFirst<Line>());
    CHECK_FALSE(Scenes::FindFirst<EnemyBullet>());
}
