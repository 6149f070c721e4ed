#include <doctest/doctest.h>

#include <set>

#include "game/bosses/city/Chapter_04BossMain.h"
#include "game/bosses/city/Chapter_04BossMainShots.h"
#include "game/bosses/city/Chapter_04EnemySmallRatForMainBoss.h"
#include "game/enemies/core/DangerSign.h"
#include "tests/game/bosses/BossFight.h"

using enum Ch_04BossMainAttackTypes;
using Ball = Ch_04BossMainSplitBullet;
using Axe = Ch_04BossMainAxeBullet;
using Rat = Chapter_04EnemySmallRatForMainBoss;

template <class Thing>
static size_t Count() {
    return Scenes::FindAll<Thing>().size();
}

// Who does one thing only; the hero stands out of the way.
static Ref<Chapter_04BossMain> PutChief(Room& room, Ch_04BossMainAttackTypes attack) {
    room.Hero().object->SetPosition({1, 0, 9});
    auto* chief = room.Put<Chapter_04BossMain>("MainCityBoss", {5.5f, 0, 2}, false);
    chief->AttackType = attack;
    chief->StartAttack();
    return chief;
}

TEST_CASE("Chief Hydrant's ball flies back from the wall as three, these as nine, and no further") {
    Room room({}, "Arena_Boss");
    PutChief(room, SplitAttack);
    REQUIRE(room.RunUntil([] { return Count<Ball>() == 1; }) < 1);
    room.Hero().object->SetActive(false);
    float size = Scenes::FindFirst<Ball>()->object->LocalScale().x;
    REQUIRE(room.RunUntil([] { return Count<Ball>() > 1; }) < 3);
    CHECK(Count<Ball>() == 3);
    for (Ball* piece : Scenes::FindAll<Ball>()) {
        CHECK(piece->object->Forward().z > 0.5f);
        CHECK(piece->object->LocalScale().x < 0.7f * size);
    }
    size_t most = 0;
    CHECK(room.RunUntil([&] {
        most = std::max(most, Count<Ball>());
        return Count<Ball>() == 0;
    }) < 10);
    CHECK(most > 3);
    CHECK(most <= 9);
}

TEST_CASE("Chief Hydrant's axe sprays shots and comes back to him; without him it ends at a wall") {
    for (bool isGone : {false, true}) {
        CAPTURE(isGone);
        Room room({}, "Arena_Boss");
        auto chief = PutChief(room, BoomerangAttack);
        REQUIRE(room.RunUntil([] { return Count<Axe>() > 0; }) < 1);
        room.Run(1);
        CHECK_FALSE(chief->HasAxe());
        CHECK(Count<Projectile>() > 1);
        if (isGone) chief->object->Destroy();
        float last = 0;
        CHECK(room.RunUntil([&] {
            if (auto* axe = Scenes::FindFirst<Axe>()) last = axe->object->Position().z;
            return Count<Axe>() == 0;
        }) < 5);
        CHECK((last > -2) == !isGone);
        if (chief) CHECK(chief->HasAxe());
    }
}

TEST_CASE("Chief Hydrant's nozzle falls silent with him") {
    Room room({}, "Arena_Boss");
    auto chief = PutChief(room, GunAttack);
    REQUIRE(room.RunUntil([] { return Count<Projectile>() > 0; }) < 1);
    size_t shots = Count<Projectile>();
    chief->Die();
    room.Run(0.8f);
    CHECK(Count<Projectile>() == shots);
}

TEST_CASE("Six rats come up where signs have told of them, and hold the stage after their chief") {
    BossFight fight("MainCityBoss");
    auto& chief = static_cast<Chapter_04BossMain&>(*fight.enemy);
    chief.BehaviourTree->SetEnabled(false);
    fight.Hero().Stats()->CurrentDamage = 0;
    chief.AttackType = WhistleAttack;
    chief.StartAttack();
    std::vector<Vector3> signs;
    REQUIRE(fight.RunUntil([&] {
        if (signs.empty())
            for (DangerSign* sign : Scenes::FindAll<DangerSign>())
                signs.push_back(sign->object->Position().Flat());
        return Count<Rat>() > 0;
    }) > 0.9f);
    CHECK(signs.size() == 6);
    for (Rat* rat : Scenes::FindAll<Rat>())
        CHECK(std::ranges::any_of(
            signs, [&](Vector3 sign) { return Distance(sign, rat->object->Position()) < 0.1f; }));
    CHECK(chief.HasRats());
    chief.Die();
    fight.Run(6);
    CHECK_FALSE(fight.enemy);
    CHECK_FALSE(fight.Stage().EndStageFlag);
    for (Rat* rat : Scenes::FindAll<Rat>()) rat->Die();
    CHECK(fight.RunUntil([&] { return fight.Stage().EndStageFlag; }) < 1);
}

TEST_CASE("Chief Hydrant does all he can, and nothing twice in a row") {
    BossFight fight("MainCityBoss");
    auto& chief = static_cast<Chapter_04BossMain&>(*fight.enemy);
    std::vector<Ch_04BossMainAttackTypes> attacks;
    bool wasAttacking = false;
    fight.Play([&] {
        if (!fight.enemy || fight.enemy->IsDead) return;
        if (!std::exchange(wasAttacking, chief.StartAttacking) && chief.StartAttacking)
            attacks.push_back(chief.AttackType);
    });
    CHECK(std::set(attacks.begin(), attacks.end()).size() == 4);
    CHECK(std::ranges::adjacent_find(attacks) == attacks.end());
}
