#include <doctest/doctest.h>

#include "engine/ObjectMap.h"
#include "game/bosses/core/HomingRocket.h"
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
