#include <doctest/doctest.h>

#include "game/bosses/jungle/EnemySpliter.h"
#include "tests/game/bosses/BossFight.h"

static std::vector<EnemyBehavior*> Dolls(int wave) {
    std::vector<EnemyBehavior*> dolls;
    for (SplitDamageControl* doll : Scenes::FindAll<SplitDamageControl>())
        if (doll->SplitWave == wave) dolls.push_back(doll->object->Get<EnemyBehavior>());
    return dolls;
}

TEST_CASE("The nesting doll loses what its children lose, and dies with the last of them") {
    BossFight fight("NestingDoll");
    AdvanceFrames(2);
    const int most = 7000;
    EnemyParameters& boss = *fight.enemy->Stats();
    REQUIRE(boss.MaxHealth == most);
    std::vector<EnemyBehavior*> large = Dolls(0);
    REQUIRE(large.size() == 1);
    CHECK(large[0]->Stats()->MaxHealth == 2520);
    CHECK(fight.Stage().EnemyDictionary.Has(large[0]->object));
    large[0]->Stats()->CurrentHP -= 500;
    AdvanceFrame();
    CHECK(boss.CurrentHP == most - 500);
    large[0]->Stats()->CurrentHP += 100;  // what it regains is its own
    AdvanceFrame();
    CHECK(boss.CurrentHP == most - 500);
    large[0]->Stats()->CurrentHP = -300;  // no more than it had
    AdvanceFrames(2);
    CHECK(boss.CurrentHP == most - 500 - 2120);
    std::vector<EnemyBehavior*> normal = Dolls(1);
    REQUIRE(normal.size() == 2);
    CHECK(normal[1]->Stats()->MaxHealth == 1120);
    normal[0]->object->Destroy();  // taken away, not shot
    normal[1]->Stats()->CurrentHP = 0;
    AdvanceFrames(2);
    std::vector<EnemyBehavior*> small = Dolls(2);
    REQUIRE(small.size() == 4);
    CHECK(fight.enemy);
    for (EnemyBehavior* doll : small) doll->Stats()->CurrentHP = 0;
    AdvanceFrames(4);
    CHECK_FALSE(fight.enemy);
    CHECK(fight.RunUntil([&] { return fight.Stage().EndStageFlag; }) < 2);
}

TEST_CASE("Somebody who shoots and steps aside beats the nesting doll") {
    BossFight fight("NestingDoll");
    float length = fight.Play([] {});
    CHECK(length > 20);
    CHECK(length < 90);
}
