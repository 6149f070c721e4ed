#include <doctest/doctest.h>

#include "engine/sound/Sound.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/SharedShots.h"
#include "game/enemies/desert/CactusEnemy.h"
#include "game/enemies/desert/GroundCracks.h"
#include "tests/game/Room.h"

TEST_CASE(
    "Terra's line grows to the wall and rests there; then the ground cracks and a thorn flies") {
    Room room;
    SceneObject& hero = *room.Hero().object;
    hero.SetPosition({5.5f, 0, -4});
    auto* terra = room.Put<CactusEnemy>("Terra", {5.5f, 0, 4});
    for (int strike = 0; strike < 2; ++strike) {
        CAPTURE(strike);
        REQUIRE(room.RunUntil([&] { return terra->StartMoving; }) < 3);
        CHECK(room.RunUntil([] { return Sound::IsPlaying("QuakeWizard_Move"); }) < 0.1f);
        REQUIRE(room.RunUntil([&] { return terra->Line->object->IsActive(); }) < 6);
        CHECK_FALSE(Sound::IsPlaying("QuakeWizard_Move"));
        Vector3 direction = terra->object->Forward();
        CHECK(Angle(direction, (hero.Position() - terra->object->Position()).Flat()) < 1);
        float length = 0;
        auto isResting = [&] {
            float before = std::exchange(length, terra->Line->object->LocalScale().z);
            return before == length;
        };
        REQUIRE(room.RunUntil(isResting) < 2);
        CHECK(length > Distance(hero.Position(), terra->object->Position()));
        CHECK(room.RunUntil([&] { return !terra->Line->object->IsActive(); }) ==
              doctest::Approx(0.6f).epsilon(0.1));
        CHECK_FALSE(Scenes::FindFirst<EnemyBullet>());
        REQUIRE(room.RunUntil([] { return bool(Scenes::FindFirst<EnemyBullet>()); }) < 0.3f);
        auto* thorn = Scenes::FindFirst<EnemyBullet>();
        CHECK(Angle(thorn->object->Forward(), direction) < 1);
        auto* crack = Scenes::FindFirst<CrackControl>();
        REQUIRE(crack);
        CHECK(crack->length == std::trunc(2 * length - 1));
        CHECK(Angle(crack->object->Right(), direction) < 1);
        crack->object->Destroy();
        thorn->object->Destroy();
    }
}

TEST_CASE(
    "Terra's line waits in pauses, ends even without a wall, and disappears when Terra dies") {
    Room room;
    auto* terra = room.Put<CactusEnemy>("Terra", {5.5f, 0, 4});
    for (auto* wall : Scenes::FindAllByTag("StaticWalls")) wall->Destroy();
    REQUIRE(room.RunUntil([&] { return terra->Line->object->IsActive(); }) < 6);
    room.Pause(true);
    AdvanceFrames(2);
    float length = terra->Line->object->LocalScale().z;
    room.Run(2);
    CHECK(terra->Line->object->LocalScale().z == length);
    room.Pause(false);
    CHECK(room.RunUntil([&] { return terra->AttackFinish; }) < 4);
    REQUIRE(room.RunUntil([&] { return terra->Line->object->IsActive(); }) < 8);
    terra->Stats()->CurrentHP = 0;
    AdvanceFrames(2);
    CHECK_FALSE(terra->Line->object->IsActive());
    room.Run(2);
    CHECK_FALSE(Scenes::FindFirst<CactusEnemy>());
}

TEST_CASE("Terra still strikes after a hit has pushed it back from the wall where its line ends") {
    Room room;
    auto* terra = room.Put<CactusEnemy>("Terra", {5.5f, 0, 4});
    REQUIRE(room.RunUntil([&] { return terra->Line->object->IsActive(); }) < 6);
    room.Run(0.7f);
    terra->object->SetPosition(terra->object->Position() - terra->object->Forward());
    CHECK(room.RunUntil([&] { return terra->AttackFinish; }) < 1);
}
