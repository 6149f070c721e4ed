#include <doctest/doctest.h>

#include "game/combat/Arena.h"
#include "game/enemies/core/ParabolBullet.h"
#include "game/enemies/jungle/Mortar.h"
#include "tests/game/Room.h"

TEST_CASE("Zudir lobs its shells at where the hero was, higher if he is close") {
    Room room;
    SceneObject& hero = *room.Hero().object;
    struct Case {
        float distance, angle;
    };
    for (const Case& c : {Case{1.5f, 75}, Case{7, 60}, Case{13, 45}}) {
        INFO(c.distance);
        Vector3 aim{5.5f, 0, -4};
        hero.SetPosition(aim);
        Mortar* zudir = room.Put<Mortar>("Zudir", aim + Vector3{0, 0, c.distance});
        CHECK(IsClaimed(zudir->object->Position()));
        room.RunUntil([&] { return zudir->FinishRotation; });
        hero.SetPosition({1, 0, -6});
        Ref<ParabolBullet> shell;
        CHECK(room.RunUntil([&] { return bool(shell = Scenes::FindFirst<ParabolBullet>()); }) < 4);
        REQUIRE(shell);
        CHECK(shell->FiringAngle == doctest::Approx(c.angle).epsilon(0.01));
        AdvanceFrames(10);
        CHECK(Scenes::FindAll<ParabolBullet>().size() == 1);
        zudir->object->Destroy();
        Vector3 last;
        room.RunUntil([&] {
            if (shell) last = shell->object->Position();
            return !shell;
        });
        CHECK(Distance(last.Flat(), aim) < 0.3f);
    }
}

TEST_CASE("Zudir's barrel is at the firing angle before each shot") {
    Room room;
    Mortar* zudir = room.Put<Mortar>("Zudir", {5.5f, 0, 5});
    for (float distance : {2.0f, 11.0f, 3.0f}) {
        CAPTURE(distance);
        room.Hero().object->SetPosition({5.5f, 0, 5 - distance});
        Ref<ParabolBullet> shell;
        REQUIRE(room.RunUntil([&] { return bool(shell = Scenes::FindFirst<ParabolBullet>()); }) <
                6);
        float tilt = Angle(zudir->Cannon->Up(), Vector3::Up());
        CHECK(tilt == doctest::Approx(90 - shell->FiringAngle).epsilon(0.02));
        shell->object->Destroy();
        AdvanceFrame();
    }
}

TEST_CASE("Zudir's shot on the master client can be seen on the other client too") {
    Room room;
    Mortar* zudir = room.Put<Mortar>("Zudir", {5.5f, 0, 4}, false);
    zudir->SyncMortarRotateMovement({1, 0, 0}, 180);
    zudir->SyncCanonMoveRPC(30, 8);
    room.Run(1.5f);
    CHECK(zudir->Base->Forward().x > 0.99f);
    CHECK(zudir->BulletSpawnPosition->Position().x > 5.8f);
    zudir->SyncEnemyBullet({8, 0, 4}, 30, false);
    auto* shell = Scenes::FindFirst<ParabolBullet>();
    REQUIRE(shell);
    CHECK(shell->GetDestination() == Vector3{8, 0, 4});
    CHECK(shell->FiringAngle == 60);
}
