#include <doctest/doctest.h>

#include <set>

#include "game/bosses/city/Chapter_04BossMain.h"
#include "game/bosses/city/Chapter_04BossMainShots.h"
#include "game/bosses/city/Chapter_04EnemySmallRatForMainBoss.h"
#include "game/enemies/core/DangerSign.h"
#include "tests/game/bosses/BossFight.h"
#include "tests/game/multiplayer/Together.h"

using enum Ch_04BossMainAttackTypes;
using Ball = Ch_04BossMainSplitBullet;
using Axe = Ch_04BossMainAxeBullet;
using Rat = Chapter_04EnemySmallRatForMainBoss;

template <class Thing>
static size_t Count() {
    return Scenes::FindAll<Thing>().size();
}

// Places a chief that makes only the given attack, with the hero out of the way.
static Ref<Chapter_04BossMain> PutChief(Room& room, Ch_04BossMainAttackTypes attack) {
    room.Hero().object->SetPosition({1, 0, 9});
    auto* chief = room.Put<Chapter_04BossMain>("MainCityBoss", {5.5f, 0, 2}, false);
    chief->AttackType = attack;
    chief->StartAttack();
    return chief;
}

TEST_CASE(
    "Chief Hydrant's ball splits into three at a wall, and those into nine that split no more") {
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
    size_t maxCount = 0;
    CHECK(room.RunUntil([&] {
        maxCount = std::max(maxCount, Count<Ball>());
        return Count<Ball>() == 0;
    }) < 10);
    CHECK(maxCount > 3);
    CHECK(maxCount <= 9);
}

TEST_CASE("Chief Hydrant's ball never escapes the arena, whatever its speed and angle at a wall") {
    for (float speed : {6.5f, 13.0f}) {
        CAPTURE(speed);
        Room room({}, "Arena_Boss");
        room.Hero().object->SetActive(false);
        for (int yaw = 0; yaw < 360; yaw += 5)
            Create(TemplateNamed<Ball>("Ch_04BossMainSplitBullet"), {5.5f, 0.6f, 0},
                   Quaternion::Euler(0, float(yaw), 0))
                ->Speed = speed;
        CHECK(room.RunUntil([] { return Count<Ball>() == 0; }) < 15);
    }
}

TEST_CASE("Chief Hydrant's axe sprays shots and returns to him, or ends at a wall if he is gone") {
    for (bool isGone : {false, true}) {
        CAPTURE(isGone);
        Room room({}, "Arena_Boss");
        auto chief = PutChief(room, BoomerangAttack);
        REQUIRE(room.RunUntil([] { return Count<Axe>() > 0; }) < 1);
        room.Run(1);
        CHECK_FALSE(chief->HasAxe());
        CHECK_FALSE(chief->object->FindChild("ArmRight/Axe")->IsActive());
        CHECK(Count<Projectile>() > 1);
        if (isGone) chief->object->Destroy();
        size_t shots = Count<Projectile>(), maxCount = 0;
        float lastZ = 0;
        CHECK(room.RunUntil([&] {
            maxCount = std::max(maxCount, Count<Projectile>());
            if (auto* axe = Scenes::FindFirst<Axe>()) lastZ = axe->object->Position().z;
            return Count<Axe>() == 0;
        }) < 5);
        CHECK((lastZ > -2) == !isGone);
        CHECK((maxCount > shots) == !isGone);
        if (chief) CHECK(chief->HasAxe());
    }
}

TEST_CASE("Chief Hydrant's nozzle fires three lines of shots, and stops when he dies") {
    for (bool isDead : {false, true}) {
        Room room({}, "Arena_Boss");
        auto chief = PutChief(room, GunAttack);
        REQUIRE(room.RunUntil([] { return Count<Projectile>() > 0; }) < 1);
        CHECK(Count<Projectile>() == 3);
        if (isDead) chief->Die();
        room.Run(1.5f);
        CHECK(Count<Projectile>() == (isDead ? 3 : 10));
    }
}

TEST_CASE(
    "Six rats appear at their markers, and keep the stage going after Chief Hydrant's death") {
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

TEST_CASE("Both players see the same six rats of Chief Hydrant, and both stages wait for them") {
    Together::Plan plan{{"Arena_Boss"}, {"MainCityBoss"}, 8};
    plan.turn = [](Together::Turn& turn) {
        auto* chief = Scenes::FindFirst<Chapter_04BossMain>();
        if (!chief || !Player::Instance) return;
        Player::Instance->Stats()->CurrentDamage = 0;
        if (chief->BehaviourTree) chief->BehaviourTree->SetEnabled(false);
        chief->BehaviourTree = nullptr;
        chief->AttackType = WhistleAttack;
        if (turn.player == 0 && turn.frame == 300) chief->StartAttack();
        auto rats = Scenes::FindAll<Rat>();
        const auto& fighters = GameControl::Instance->EnemyDictionary;
        bool areKnown =
            std::ranges::all_of(rats, [&](Rat* rat) { return fighters.Has(rat->object); });
        if (!rats.empty() && areKnown) turn.report = Text(rats.size());
    };
    Together fight(plan);
    for (int player : {0, 1}) CHECK(fight.HistoryOf(player) == "Arena_Boss 6 ");
}

TEST_CASE("A rat never rests, but raises its tail before it runs at a player") {
    Room room({}, "Arena_Boss");
    room.Hero().Stats()->CurrentDamage = 0;
    auto* rat = room.Put<Rat>("Rat", {5.5f, 0, 4});
    Vector3 position;
    int restFrames = 0, longest = 0;
    for (int frame = 0; frame < 18000; ++frame, AdvanceFrame()) {
        restFrames =
            std::exchange(position, rat->object->Position()) == position ? restFrames + 1 : 0;
        longest = std::max(longest, restFrames);
    }
    CHECK(longest < 25);
    rat->BehaviourTree->SetEnabled(false);
    position = {5.5f, 0, 0};
    rat->object->SetPosition(position);
    rat->SetNewPos({5.5f, 0, -6}, true);
    CHECK(room.RunUntil([&] { return rat->object->Position() != position; }) >= 0.3f);
}

TEST_CASE("Chief Hydrant uses all his attacks, never the same one twice in a row") {
    BossFight fight("MainCityBoss");
    auto& chief = static_cast<Chapter_04BossMain&>(*fight.enemy);
    fight.Hero().Stats()->CurrentDamage /= 2;  // so that he has time for all of them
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
