#include <doctest/doctest.h>

#include <map>
#include <set>

#include "engine/ObjectMap.h"
#include "engine/animation/Animator.h"
#include "engine/sound/SoundLog.h"
#include "game/bosses/core/DestroyedBosses.h"
#include "game/bosses/jungle/PlantBoss.h"
#include "tests/game/bosses/BossFight.h"
#include "tests/game/multiplayer/SharedRun.h"

static size_t CountNewShots(ObjectMap<PlantBossBullet, bool>& known) {
    size_t before = known.Size();
    for (PlantBossBullet* shot : Scenes::FindAll<PlantBossBullet>()) known[shot] = true;
    return known.Size() - before;
}

TEST_CASE(
    "Lieutenant Zudir fires 3, 5 and 9 shots in turn, after the matching flowers have closed") {
    BossFight fight("LieutenantZudir");
    auto* zudir = static_cast<PlantBossEnemy*>(fight.enemy.Get());
    ObjectMap<PlantBossBullet, bool> known;
    std::vector<size_t> volleys;
    std::map<size_t, int> flowers;  // which flowers closed before a volley of that size
    float timeClosed = 0;
    int closedFlowers = 0;
    float duration = fight.Play([&] {
        bool isAlive = bool(fight.enemy);
        if (isAlive && zudir->StartAttacking) timeClosed += FrameTime();
        size_t newShots = CountNewShots(known);
        if (newShots > 0) {
            volleys.push_back(newShots);
            flowers[newShots] = closedFlowers;
            CHECK(timeClosed >= 0.6f);  // longer if there was a pause
            timeClosed = 0;
        }
        if (isAlive) closedFlowers = zudir->object->Get<Animator>()->GetInteger("Volley");
        if (isAlive && !zudir->StartAttacking) CHECK(closedFlowers == 0);
    });
    CHECK(flowers == std::map<size_t, int>{{3, 1}, {5, 2}, {9, 3}});
    CHECK(duration > 30);
    CHECK(duration < 75);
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
    CHECK(room.RunUntil([&] { return !shot || shot->object->Position().y < -0.1f; }) < 1);
    CHECK_FALSE(shot);  // it ends on the ground
}

TEST_CASE(
    "A pause keeps Lieutenant Zudir's flowers closed, and does not count towards their time") {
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

TEST_CASE("Lieutenant Zudir ignores remote volleys that do not match his flowers") {
    Room room;
    auto* zudir = room.Put<PlantBossEnemy>("LieutenantZudir", {5.5f, 0, 4}, false);
    for (const Values& wrong : {Values{}, Values{Vector3{}}, Values{Vector3{}, Vector3{}, 1}})
        zudir->SyncPlantBossAttacks(wrong);
    CHECK(Scenes::FindAll<PlantBossBullet>().empty());
    zudir->SyncPlantBossAttacks({Vector3{}, Vector3{0, 90, 0}, Vector3{}});
    CHECK(Scenes::FindAll<PlantBossBullet>().size() == 3);
}

TEST_CASE("Lieutenant Zudir's nine shots leave a gap on both sides of the middle one") {
    Room room;
    auto* zudir = room.Put<PlantBossEnemy>("LieutenantZudir", {5.5f, 0, 4}, false);
    zudir->AttackType = PlantBossAttackTypes::RandomBulletsAttack;
    zudir->StartAttack();
    room.RunUntil([&] { return Scenes::FindFirst<PlantBossBullet>() != nullptr; });
    int left = 0, middle = 0, right = 0;
    std::set<float> distances;
    for (PlantBossBullet* shot : Scenes::FindAll<PlantBossBullet>()) {
        distances.insert(Distance(shot->object->Position(), zudir->object->Position()));
        float side = Dot(shot->object->Forward(), zudir->BodyToRotate->Right());
        ++(side < -0.3f ? left : side > 0.3f ? right : middle);
    }
    CHECK(right == 4);
    CHECK(middle == 1);
    CHECK(left == 4);
    CHECK(*distances.rbegin() - *distances.begin() > 0.3f);  // staggered, not side by side
}

TEST_CASE("Lieutenant Zudir turns to a player and fires once, and his wreck still faces that way") {
    for (Vector3 position : {Vector3{1.5f, 0, 2}, {9, 0, -3}, {8, 0, 6}}) {
        Room room;
        auto* zudir = room.Put<PlantBossEnemy>("LieutenantZudir", {5.5f, 0, 4}, false);
        room.Hero().object->SetPosition(position);
        zudir->SetTarget(room.Hero().object);
        zudir->StartMove();
        CHECK(room.RunUntil([&] { return zudir->IsAimed(); }) < 1.5f);
        zudir->StopMove();
        Vector3 direction = (position - zudir->object->Position()).Normalized();
        CHECK(Angle(zudir->BodyToRotate->Forward(), direction) < 1);
        zudir->StartAttack();
        room.Run(2);
        CHECK(SoundLog::Count("Lieutenant_Zudir_Shoot") == 1);
        zudir->Stats()->CurrentHP = 0;
        AdvanceFrames(2);
        const auto* wreck = Scenes::FindFirst<DestroyedBosses>();
        REQUIRE(wreck);
        CHECK(Angle(wreck->object->FindChild("BodyToRotate")->Forward(), direction) < 1);
    }
}

TEST_CASE("Lieutenant Zudir's flowers still aim correctly after many volleys") {
    Room room;
    auto* zudir = room.Put<PlantBossEnemy>("LieutenantZudir", {5.5f, 0, 4}, false);
    auto muzzles = [&] {
        std::vector<std::pair<Vector3, Quaternion>> poses;
        for (const SceneObject* part : zudir->BodyToRotate->Children())
            if (part->name.find("SpawnPos") != std::string::npos)
                poses.emplace_back(part->LocalPosition(), part->LocalRotation());
        return poses;
    };
    auto before = muzzles();
    REQUIRE(before.size() == 9);
    for (int volley = 0; volley < 12; ++volley) {
        zudir->AttackType = PlantBossAttackTypes(volley % 3);
        zudir->AttackFinished = false;
        zudir->StartAttack();
        room.RunUntil([&] { return zudir->AttackFinished; });
        if (zudir->AttackType == PlantBossAttackTypes::FiveBulletsAttack)  // three, close together
            for (PlantBossBullet* shot : Scenes::FindAll<PlantBossBullet>())
                CHECK(Angle(shot->object->Forward(), zudir->BodyToRotate->Forward()) < 7);
        room.Run(3);
    }
    CHECK(muzzles() == before);
}

TEST_CASE("Lieutenant Zudir turns on the partner's screen too") {
    SharedRun run(false);
    auto* zudir = Create(TemplateNamed<PlantBossEnemy>("LieutenantZudir"), {5.5f, 0, 4});
    AdvanceFrame();
    zudir->ZudirBossSyncMove({1, 0, 0}, 180, {9, 0, 4});
    AdvanceFrames(60);
    CHECK(zudir->BodyToRotate->Forward().x > 0.99f);
}
