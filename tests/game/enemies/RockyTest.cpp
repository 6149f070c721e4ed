#include <doctest/doctest.h>

#include "engine/animation/Animator.h"
#include "engine/navigation/Agent.h"
#include "engine/sound/Sound.h"
#include "game/enemies/core/SharedShots.h"
#include "game/enemies/jungle/Tank.h"
#include "game/multiplayer/FakePlayer.h"
#include "tests/game/Room.h"
#include "tests/game/multiplayer/Together.h"

TEST_CASE("Rocky stops and fires three bullets, from one gun and then the other") {
    Room room;
    SceneObject& hero = *room.Hero().object;
    hero.SetPosition({1.5f, 0, -6});
    Tank* rocky = room.Put<Tank>("Rocky");
    bool wasRight = !rocky->Spawnleft;
    for (int volley = 0; volley < 3; ++volley) {
        INFO(volley);
        std::vector<EnemyBullet*> bullets;
        REQUIRE(room.RunUntil([&] {
            bullets = Scenes::FindAll<EnemyBullet>();
            return !bullets.empty();
        }) < 8);
        REQUIRE(bullets.size() == 3);
        CHECK_FALSE(rocky->StartMoving);
        Vector3 muzzle = bullets[0]->object->Position(), aim = (hero.Position() - muzzle).Flat();
        bool isRight = rocky->TopPart->ToLocal(muzzle).x > 0;
        CHECK(Angle(rocky->TopPart->Forward(), aim) < 10);
        CHECK(isRight != std::exchange(wasRight, isRight));
        CHECK(rocky->object->Get<Animator>()->State() == (isRight ? "Right" : "Left"));
        for (int i = 0; i < 3; ++i) {
            Vector3 direction = Quaternion::Euler(0, float(i * 45 - 45), 0) * aim;
            CHECK(Angle(bullets[size_t(i)]->object->Forward(), direction) < 1);
        }
        room.RunUntil([] { return !Scenes::FindFirst<EnemyBullet>(); });
    }
}

TEST_CASE(
    "Rocky continues at the same speed to the same tile after a pause, and is silent once dead") {
    Room room;
    Tank* rocky = room.Put<Tank>("Rocky");
    Agent& agent = *rocky->object->Get<Agent>();
    REQUIRE(room.RunUntil([&] { return agent.velocity.Length() > 2.5f; }) < 10);
    CHECK(Sound::IsPlaying("Rocky_Moving"));
    Vector3 oldPosition = rocky->object->Position(), goal = rocky->Destination,
            oldVelocity = agent.velocity;
    room.Pause(true, true);
    room.Run(2);
    CHECK(Distance(rocky->object->Position(), oldPosition) < 0.1f);
    room.Pause(false);
    AdvanceFrames(2);
    CHECK(Distance(agent.velocity, oldVelocity) < 0.5f);
    CHECK(room.RunUntil([&] { return !rocky->StartMoving; }) < 3);
    CHECK(Distance(rocky->object->Position(), goal) < 0.7f);

    REQUIRE(room.RunUntil([&] { return rocky->StartMoving; }) < 5);
    AdvanceFrames(2);
    rocky->Stats()->CurrentHP = 0;
    AdvanceFrames(2);
    CHECK_FALSE(Sound::IsPlaying("Rocky_Moving"));
    room.Run(2);
    CHECK_FALSE(Scenes::FindFirst<Tank>());
    CHECK_FALSE(Scenes::FindFirst<EnemyBullet>());
}

TEST_CASE("Both players see Rocky aim at the same player") {
    Together::Plan plan{{"Jungle_Clearing"}, {"Rocky"}, 8};
    plan.turn = [](Together::Turn& turn) {
        auto* rocky = Scenes::FindFirst<Tank>();
        if (turn.frame < 180 || !rocky || !rocky->Target) return;
        bool isOwn = rocky->Target == Player::Instance->object;
        turn.report = Text("aims-at-", isOwn ? turn.player : 1 - turn.player);
    };
    Together fight(plan);
    CHECK(fight.HistoryOf(0).find("aims") != std::string::npos);
    CHECK(fight.HistoryOf(0) == fight.HistoryOf(1));
}
