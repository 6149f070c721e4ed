#include <doctest/doctest.h>

#include "game/enemies/core/Remains.h"
#include "tests/game/BossFight.h"

TEST_CASE("A boss can be beaten, and its stage ends when its wreck says so") {
    BossFight fight("Pepper");
    CHECK(fight.Stage().BossAlive);
    CHECK(fight.Play(60) > 60);
    CHECK_FALSE(fight.enemy);
    fight.Stage().BossAlive = false;
    CHECK(fight.Play(1) < 1);
}

TEST_CASE("Only who was killed leaves a wreck") {
    Room room;
    EnemyBehavior* boss = room.Put("Pepper", {5, 2, 4}, false);
    CHECK_FALSE(LeaveWreck(*boss, TemplateNamed("Shot")));
    boss->Stats()->CurrentHP = 0;
    CHECK(LeaveWreck(*boss, TemplateNamed("Shot"))->Position().y == 2);
    CHECK(LeaveWreck(*boss, TemplateNamed("Shot"), true)->Position().y == 0);
}
