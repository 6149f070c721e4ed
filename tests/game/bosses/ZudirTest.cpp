#include <doctest/doctest.h>

#include "engine/ObjectMap.h"
#include "engine/animation/Animator.h"
#include "game/bosses/jungle/PlantBoss.h"
#include "tests/game/bosses/BossFight.h"

static size_t CountNewShots(ObjectMap<PlantBossBullet, bool>& known) {
    size_t before = known.Size();
    for (PlantBossBullet* shot : Scenes::FindAll<PlantBossBullet>()) known[shot] = true;
    return known.Size() - before;
}

TEST_CASE(
    "Lieutenant Zudir fires three, five and nine in turn, each after its flowers have closed") {
    BossFight fight("LieutenantZudir");
    auto* zudir = static_cast<PlantBossEnemy*>(fight.enemy.Get());
    ObjectMap<PlantBossBullet, bool> known;
    std::vector<size_t> volleys;
    float closed = 0;
    float length = fight.Play([&] {
        if (zudir && fight.enemy && fight.enemy->StartAttacking) closed += FrameTime();
        size_t fresh = CountNewShots(known);
        if (fresh == 0) return;
        volleys.push_back(fresh);
        CHECK(closed >= 0.6f);  // a pause in between does not count
        closed = 0;
    });
    CHECK(length > 20);
    CHECK(length < 75);
    REQUIRE(volleys.size() > 6);
    for (size_t i = 0; i < 6; ++i) CHECK(volleys[i] == std::vector<size_t>{3, 5, 9}[i % 3]);
}

TEST_CASE("Lieutenant Zudir's shots fly level as far as their target was, then drop") {
    Room room;
    room.Hero().object->SetPosition({5.5f, 0, -2});
    auto* zudir = room.Put<PlantBossEnemy>("LieutenantZudir", {5.5f, 0, 4}, false);
    zudir->SetTarget(room.Hero().object);
    room.Hero().object->SetPosition({1, 0, -8});
    zudir->AttackType = PlantBossAttackTypes::FiveBulletsAttack;
    zudir->StartAttack();
    Ref<PlantBossBullet> shot;
    room.RunUntil([&] { return bool(shot = Scenes::FindFirst<PlantBossBullet>()); });
    REQUIRE(shot);
    float height = shot->object->Position().y;
    room.RunUntil([&] { return !shot || shot->object->Position().y < height; });
    REQUIRE(shot);
    CHECK(Distance(shot->object->Position(), zudir->object->Position()) ==
          doctest::Approx(6).epsilon(0.05));
    CHECK(room.RunUntil([&] { return !shot; }) < 1);
}

TEST_CASE("Lieutenant Zudir's flowers stay closed in a pause, which does not count") {
    Room room;
    auto* zudir = room.Put<PlantBossEnemy>("LieutenantZudir");
    room.RunUntil([&] { return zudir->StartAttacking; });
    room.Run(0.4f);
    room.Pause(true, true);
    room.Run(1);
    CHECK(zudir->object->Get<Animator>()->GetInteger("Volley") == 1);
    CHECK(Scenes::FindAll<PlantBossBullet>().empty());
    room.Pause(false);
    auto hasFired = [] { return !Scenes::FindAll<PlantBossBullet>().empty(); };
    CHECK(room.RunUntil(hasFired) == doctest::Approx(0.3f).epsilon(0.2));
}

TEST_CASE("A volley that does not fit the flowers is not fired") {
    Room room;
    auto* zudir = room.Put<PlantBossEnemy>("LieutenantZudir", {5.5f, 0, 4}, false);
    for (const Values& wrong : {Values{}, Values{Vector3{}}, Values{Vector3{}, Vector3{}, 1}})
        zudir->SyncPlantBossAttacks(wrong);
    CHECK(Scenes::FindAll<PlantBossBullet>().empty());
    zudir->SyncPlantBossAttacks({Vector3{}, Vector3{0, 90, 0}, Vector3{}});
    CHECK(Scenes::FindAll<PlantBossBullet>().size() == 3);
}

TEST_CASE("Lieutenant Zudir's nine leave a way through on both sides of the middle one") {
    Room room;
    auto* zudir = room.Put<PlantBossEnemy>("LieutenantZudir", {5.5f, 0, 4}, false);
    zudir->AttackType = PlantBossAttackTypes::RandomBulletsAttack;
    zudir->StartAttack();
    room.RunUntil([&] { return Scenes::FindFirst<PlantBossBullet>() != nullptr; });
    int left = 0, middle = 0, right = 0;
    for (PlantBossBullet* shot : Scenes::FindAll<PlantBossBullet>()) {
        float side = Dot(shot->object->Forward(), zudir->BodyToRotate->Right());
        ++(side < -0.3f ? left : side > 0.3f ? right : middle);
    }
    CHECK(right == 4);
    CHECK(middle == 1);
    CHECK(left == 4);
}
