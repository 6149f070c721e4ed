#include <doctest/doctest.h>

#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/snow/Chapter_03BomberEnemy.h"
#include "tests/game/Room.h"

TEST_CASE("Rovir throws its bomb at the hero's current position, but not into the wall") {
    Room room;
    SceneObject& hero = *room.Hero().object;
    auto* rovir = room.Put<Chapter_03BomberEnemy>("Rovir", {5.5f, 0, 3});
    Ref<LobbedShot> bomb;
    auto hasThrown = [&] { return bool(bomb = Scenes::FindFirst<LobbedShot>()); };
    struct Case {
        Vector3 hero, bomb;
    };
    for (const Case& c : {Case{{3, 0, -6}, {3, 0, -6}}, Case{{0.4f, 0, -9.6f}, {1, 0, -9}}}) {
        hero.SetPosition({8, 0, -2});
        REQUIRE(room.RunUntil([&] { return rovir->StartAttacking; }) < 5);
        hero.SetPosition(c.hero);
        REQUIRE(room.RunUntil(hasThrown) < 0.6f);
        CHECK(bomb->GetDestination() == c.bomb);
        room.Run(0.1f);
        CHECK(Scenes::FindAll<LobbedShot>().size() == 1);
        CHECK(room.RunUntil([&] { return !bomb; }) > 0.7f);
    }
    rovir->SyncBomberEnemyAttack({5.5f, 1.5f, 3}, {2, 0, 0}, 77);
    REQUIRE(hasThrown());
    CHECK(bomb->GetDamage() == 77);
}
