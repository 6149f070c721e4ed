#include <doctest/doctest.h>

#include <set>

#include "engine/animation/Animator.h"
#include "game/bosses/core/HomingRocket.h"
#include "game/bosses/jungle/ApeBoss.h"
#include "tests/game/bosses/BossFight.h"

TEST_CASE("General Vizu never makes the same attack twice in a row, and sinks into a portal") {
    BossFight fight("GeneralVizu");
    auto* vizu = static_cast<ApeBoss*>(fight.enemy.Get());
    Animator& signs = *vizu->object->Get<Animator>();
    std::vector<int> attacks;
    int last = 0;
    float length = fight.Play([&] {
        if (!fight.enemy) return;
        int now = signs.GetInteger("Attack");
        if (std::exchange(last, now) != now && now != 0) attacks.push_back(now);
    });
    CHECK(length > 25);
    CHECK(length < 110);
    REQUIRE(attacks.size() > 4);
    for (size_t i = 1; i < attacks.size(); ++i) CHECK(attacks[i] != attacks[i - 1]);
    CHECK(std::set<int>(attacks.begin(), attacks.end()).size() > 2);
}

struct Attacking : Room {
    ApeBoss* vizu = Put<ApeBoss>("GeneralVizu", {5.5f, 0, 4}, false);
    Attacking(ApeBossAttackTypes attack, Vector3 hero) {
        Stage().InitializeLevelParameters();
        Hero().object->SetPosition(hero);
        vizu->SetTarget(Hero().object);
        vizu->BeginAttack(attack);
    }
};

TEST_CASE("General Vizu's beam hurts only on its line, and one can step out of it") {
    Attacking room(ApeBossAttackTypes::LaserAttack, {5.5f, 0, -3});
    int health = room.HeroHealth();
    room.Run(0.8f);
    CHECK(room.HeroHealth() == health);
    room.Hero().object->SetPosition({10, 0, -3});  // stepped aside in time
    room.Run(0.7f);
    CHECK(room.HeroHealth() == health);
    room.Hero().object->SetPosition(room.vizu->object->Position() +
                                    room.vizu->object->Forward() * 4);
    room.Run(0.2f);
    CHECK(room.HeroHealth() < health);
}

TEST_CASE("General Vizu's beam ends when the game whose master fired it has gone") {
    Attacking room(ApeBossAttackTypes::RocketAttack, {5.5f, 0, -3});
    room.vizu->StopAllRoutines();
    room.vizu->object->Get<Animator>()->SetInteger("Attack", 2);  // as the master's calls left it
    room.vizu->SyncStartLaserAttackRPC();
    AdvanceFrames(2);
    CHECK_FALSE(room.vizu->object->FindChild("LaserSpawnPosition")->IsActive());
    CHECK(room.vizu->AttackFinished);
}

TEST_CASE("General Vizu's rocks run on to the wall, and his three rockets go with him") {
    Attacking rocks(ApeBossAttackTypes::MountainAttack, {5.5f, 0, -8});
    float farthest = 10;
    rocks.RunUntil([&] {
        for (ApeMountainSC* rock : Scenes::FindAll<ApeMountainSC>())
            farthest = std::min(farthest, rock->object->Position().z);
        return rocks.vizu->AttackFinished;
    });
    CHECK(rocks.vizu->AttackFinished);
    CHECK(farthest < -7);
    CHECK(farthest >= -10);
    rocks.vizu->BeginAttack(ApeBossAttackTypes::RocketAttack);
    rocks.RunUntil([] { return Scenes::FindAll<HomingRocket>().size() == 3; }, 3);
    CHECK(Scenes::FindAll<HomingRocket>().size() == 3);
    rocks.vizu->Stats()->CurrentHP = 0;
    AdvanceFrames(3);
    CHECK(Scenes::FindAll<HomingRocket>().empty());
}
