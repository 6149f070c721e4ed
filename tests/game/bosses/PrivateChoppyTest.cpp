#include <doctest/doctest.h>

#include "engine/ObjectMap.h"
#include "game/bosses/core/HomingRocket.h"
#include "game/bosses/jungle/BuzzBossForTutorial.h"
#include "game/enemies/core/SharedShots.h"
#include "tests/game/bosses/BossFight.h"

TEST_CASE("Private Choppy fires five at whoever stands below, and rockets on his slow way across") {
    BossFight fight("PrivateChoppy");
    ObjectMap<EnemyBullet, bool> bullets;
    ObjectMap<HomingRocket, bool> rockets;
    bool isAlwaysFive = true;
    float left = 20, right = -20;
    float length = fight.Play([&] {
        size_t before = bullets.Size();
        for (EnemyBullet* shot : Scenes::FindAll<EnemyBullet>()) bullets[shot] = true;
        for (HomingRocket* rocket : Scenes::FindAll<HomingRocket>()) rockets[rocket] = true;
        isAlwaysFive &= (bullets.Size() - before) % 5 == 0;
        if (!fight.enemy) return;
        left = std::min(left, fight.enemy->object->Position().x);
        right = std::max(right, fight.enemy->object->Position().x);
    });
    CHECK(length > 15);
    CHECK(length < 60);
    CHECK(bullets.Size() >= 15);
    CHECK(isAlwaysFive);
    CHECK(rockets.Size() >= 3);
    CHECK(left == doctest::Approx(2).epsilon(0.1));
    CHECK(right == doctest::Approx(9).epsilon(0.1));
}

TEST_CASE("Private Choppy shows where a rocket will fly before it leaves, also when he moves on") {
    Room room;
    auto* choppy = room.Put<BuzzBossForTutorial>("PrivateChoppy", {5.5f, 0, 4}, false);
    room.Stage().InitializeLevelParameters();  // without enemies rockets go off at once
    choppy->AttackMultiplayer({5.5f, 0, 4}, 0, true);
    choppy->object->SetPosition({7, 0, 4});
    room.Run(0.15f);
    CHECK(Scenes::FindAll<HomingRocket>().empty());
    SceneObject* line = Scenes::Find("DangerLine(Clone)");
    REQUIRE(line);
    CHECK(line->Position().x == doctest::Approx(5.5));
    room.Run(0.1f);
    auto rockets = Scenes::FindAll<HomingRocket>();
    REQUIRE(rockets.size() == 1);
    CHECK(rockets[0]->object->Position().x == doctest::Approx(5.5));
}

TEST_CASE("The rotors of Private Choppy's copy for films turn in pauses too") {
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
