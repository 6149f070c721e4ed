#include <doctest/doctest.h>

#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/enemies/core/FireGround.h"
#include "game/enemies/desert/MummyFlyEnemy.h"
#include "tests/game/Room.h"

TEST_CASE("BallDer forms a ball above its head and hurls it at where the hero was") {
    Room room;
    SceneObject& hero = *room.Hero().object;
    Vector3 aim{2, 0, -6};
    auto* waveTrigger = Scenes::NewObject("unseen, like a wave's")->Add<BoxCollider>();
    waveTrigger->object->SetPosition({5.5f, 0, -2});
    waveTrigger->SetSize({11, 9, 1});
    waveTrigger->isTrigger = true;
    auto* ballDer = room.Put<MummyFlyEnemy>("BallDer", {5.5f, 0, 3});
    for (int throws = 0; throws < 2; ++throws) {
        CAPTURE(throws);
        hero.SetPosition(aim);
        REQUIRE(room.RunUntil([] { return bool(Scenes::FindFirst<MagmaBallCreation>()); }) < 8);
        hero.SetPosition({9, 0, -6});
        Ref<MagmaBallProjectile> ball;
        CHECK(room.RunUntil([&] {
            return bool(ball = Scenes::FindFirst<MagmaBallProjectile>());
        }) == doctest::Approx(0.7f).epsilon(0.1));
        CHECK(ball->GetDamage() == ballDer->Stats()->CurrentDamage);
        CHECK(room.RunUntil([&] { return !ball->ManualFireFlag; }) ==
              doctest::Approx(0.2f).epsilon(0.1));
        CHECK_FALSE(Scenes::FindFirst<MagmaBallCreation>());
        CHECK(room.RunUntil([&] { return !ball; }) > 0.8f);
        auto* fire = Scenes::FindFirst<FireGround>();
        REQUIRE(fire);
        CHECK(Distance(fire->object->Position(), aim) < 0.3f);
        CHECK(fire->Damage == ballDer->Stats()->BaseDamage);
        CHECK(fire->Damage > 0);
        fire->object->Destroy();
    }
}

TEST_CASE("BallDer holds its ball through a pause") {
    Room room;
    room.Put<MummyFlyEnemy>("BallDer", {5.5f, 0, 3});
    Ref<MagmaBallProjectile> ball;
    REQUIRE(room.RunUntil([&] { return bool(ball = Scenes::FindFirst<MagmaBallProjectile>()); }) <
            8);
    room.Pause(true, true);
    room.Run(1);
    REQUIRE(ball);
    CHECK(ball->ManualFireFlag);
    room.Pause(false);
    CHECK(room.RunUntil([&] { return !ball->ManualFireFlag; }) < 0.25f);
}

TEST_CASE("A BallDer killed while it forms or holds a ball leaves neither the ball nor its sound") {
    Room room;
    for (bool isHeld : {false, true}) {
        auto* ballDer = room.Put<MummyFlyEnemy>("BallDer", {5.5f, 0, 3});
        auto isThere = [&] {
            return isHeld ? bool(Scenes::FindFirst<MagmaBallProjectile>())
                          : bool(Scenes::FindFirst<MagmaBallCreation>());
        };
        REQUIRE(room.RunUntil(isThere) < 8);
        ballDer->Stats()->CurrentHP = 0;
        AdvanceFrames(3);
        CHECK_FALSE(isThere());
        CHECK_FALSE(Scenes::FindFirst<MagmaBallCreation>());
        room.Run(1);
        CHECK_FALSE(Scenes::FindFirst<MummyFlyEnemy>());
        CHECK_FALSE(Sound::IsPlaying("TornadoRider_Move"));
    }
}
