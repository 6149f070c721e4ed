#include <doctest/doctest.h>

#include "game/combat/DamageControl.h"
#include "game/combat/DamageOverTime.h"
#include "game/enemies/snow/Chapter_03GolemEnemy.h"
#include "tests/game/Room.h"

TEST_CASE(
    "A Crystal's shards fly in all directions after its flashes, and freeze even once it is gone") {
    Room room;
    Player& hero = room.Hero();
    hero.object->SetPosition({5.5f, 0, -9});
    Ref<Chapter_03GolemEnemy> crystal =
        room.Put<Chapter_03GolemEnemy>("Crystal", {5.5f, 0, 4}, false);
    crystal->Stats()->CurrentHP = 0;
    auto shards = [] { return Scenes::FindAll<Chapter_03GolemBullet>(); };
    CHECK(room.RunUntil([&] { return !shards().empty(); }) > 0.5f);
    CHECK(shards().size() == 8);
    for (Chapter_03GolemBullet* shard : shards()) shard->Speed = 0;
    room.RunUntil([&] { return !crystal; });
    REQUIRE(shards().size() == 8);
    int health = room.HeroHealth();
    hero.object->SetPosition(shards()[0]->object->Position().Flat());
    room.Run(0.1f);
    CHECK(hero.Stats()->DamageControl->ContainsDamage<FrostDamage>());
    CHECK(shards().size() < 8);
    room.Run(2.5f);
    CHECK(room.HeroHealth() < health);
}
