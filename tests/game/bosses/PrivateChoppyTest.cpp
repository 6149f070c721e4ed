#include <doctest/doctest.h>

#include "engine/ObjectMap.h"
#include "game/bosses/core/HomingRocket.h"
#include "game/bosses/jungle/BuzzBossForTutorial.h"
#include "game/enemies/core/SharedShots.h"
#include "tests/game/bosses/BossFight.h"

TEST_CASE(
    "Private Choppy fires five shots at a player below him, and rockets while crossing slowly") {
    BossFight fight("PrivateChoppy");
    ObjectMap<EnemyBullet, bool> bullets;
    ObjectMap<HomingRocket, bool> rockets;
    bool isAlwaysFive = true;
    float left = 20, right = -20, fastest = 0, fastestWithRockets = 0, fastestSweep = 0,
          last = 5.5f;
    int frame = 0, lastRocket = -1000, shortestGap = 1000;
    float length = fight.Play([&] {
        size_t before = bullets.Size();
        for (EnemyBullet* shot : Scenes::FindAll<EnemyBullet>()) bullets[shot] = true;
        size_t rocketsBefore = rockets.Size();
        for (HomingRocket* rocket : Scenes::FindAll<HomingRocket>()) rockets[rocket] = true;
        ++frame;
        if (rockets.Size() > rocketsBefore)
            shortestGap = std::min(shortestGap, frame - std::exchange(lastRocket, frame));
        isAlwaysFive &= (bullets.Size() - before) % 5 == 0;
        if (!fight.enemy) return;
        float x = fight.enemy->object->Position().x;
        left = std::min(left, x);
        right = std::max(right, x);
        float speed = std::abs(x - std::exchange(last, x)) * 60;
        fastest = std::max(fastest, speed);
        if (fight.enemy->StartMoving) fastestSweep = std::max(fastestSweep, speed);
        bool isFiringRockets = frame > lastRocket && frame < lastRocket + 20;
        if (isFiringRockets) fastestWithRockets = std::max(fastestWithRockets, speed);
    });
    CHECK(length > 15);
    CHECK(length < 100);  // half as long for a hero with the boot camp's rewards
    CHECK(bullets.Size() >= 15);
    CHECK(isAlwaysFive);
    CHECK(rockets.Size() >= 3);
    CHECK(shortestGap >= 50);  // frames
    CHECK(fastest == doctest::Approx(5.2f).epsilon(0.05));
    CHECK(fastestSweep == doctest::Approx(5.2f).epsilon(0.05));
    CHECK(fastestWithRockets == doctest::Approx(2.6f).epsilon(0.05));
    CHECK(left == doctest::Approx(2).epsilon(0.1));
    CHECK(right == doctest::Approx(9).epsilon(0.1));
}

TEST_CASE("Private Choppy marks a rocket's path before he launches it, even if he moves on") {
    Room room;
    auto* choppy = room.Put<BuzzBossForTutorial>("PrivateChoppy", {5.5f, 0, 4}, false);
    room.Stage().InitializeLevelParameters();  // without enemies, rockets explode at once
    choppy->AttackMultiplayer({5.5f, 0, 4}, 0, true);
    choppy->object->SetPosition({7, 0, 4});
    room.Run(0.55f);
    CHECK(Scenes::FindAll<HomingRocket>().empty());
    SceneObject* line = Scenes::Find("DangerLine(Clone)");
    REQUIRE(line);
    CHECK(line->Position().x == doctest::Approx(5.5));
    room.Run(0.1f);
    auto rockets = Scenes::FindAll<HomingRocket>();
    REQUIRE(rockets.size() == 1);
    CHECK(rockets[0]->object->Position().x == doctest::Approx(5.5));
}

TEST_CASE("Private Choppy stays above the arena, even to fire at a player in a corner") {
    Room room;
    room.Hero().object->SetPosition({0.5f, 0, -3});
    auto* choppy = room.Put<BuzzBossForTutorial>("PrivateChoppy");
    room.Stage().InitializeLevelParameters();
    auto fires = [&] {
        CHECK(choppy->object->Position().x > 1.9f);
        return Scenes::FindFirst<EnemyBullet>() != nullptr;
    };
    CHECK(room.RunUntil(fires) < 3);
    CHECK(choppy->object->Position().x < 2.2f);
}

TEST_CASE("Private Choppy's stage does not wait for his wreck") {
    BossFight fight("PrivateChoppy");
    CHECK(fight.Stage().BossAlive);
    fight.enemy->Stats()->CurrentHP = 0;
    AdvanceFrames(2);
    CHECK_FALSE(fight.Stage().BossAlive);
}

TEST_CASE("The rotors of Private Choppy's cutscene copy keep turning in pauses") {
    Room room;
    SceneObject* copy = Create(TemplateNamed<>("PrivateChoppyCinematic"), {5.5f, 0, 4});
    room.Pause(true, true);
    for (const char* rotor : {"Body/PropellerUpOne", "Body/PropellerSideTwo"}) {
        Quaternion before = copy->FindChild(rotor)->LocalRotation();
        AdvanceFrame();
        CHECK(Angle(before * Vector3::Forward(),
                    copy->FindChild(rotor)->LocalRotation() * Vector3::Forward()) > 5);
    }
}
