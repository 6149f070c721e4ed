#include <doctest/doctest.h>

#include "engine/ObjectMap.h"
#include "game/bosses/core/DestroyedBosses.h"
#include "game/bosses/jungle/GrasshopperBoss.h"
#include "tests/TestLog.h"
#include "tests/game/bosses/BossFight.h"

TEST_CASE("Major Hopper leaps three times, lays an egg, and fires eight shots in a row") {
    BossFight fight("MajorHopper");
    auto* hopper = static_cast<GrasshopperBoss*>(fight.enemy.Get());
    ObjectMap<GrasshopperBullet, bool> bullets;
    std::string sequence;
    int shotsInRow = 0, maxLittleGrasshoppers = 0;
    float length = fight.Play([&] {
        size_t before = bullets.Size();
        for (GrasshopperBullet* shot : Scenes::FindAll<GrasshopperBullet>())
            if (shot->GetOwner() == fight.enemy) bullets[shot] = true;
        if (!fight.enemy) return;
        size_t newBullets = bullets.Size() - before;
        if (newBullets >= 8) sequence += 'L';  // a landing
        if (newBullets == 1) ++shotsInRow;
        if (!hopper->ShootActionActive && shotsInRow > 0) {
            sequence += shotsInRow == 8 ? 'S' : '?';
            shotsInRow = 0;
        }
        maxLittleGrasshoppers = std::max(maxLittleGrasshoppers, hopper->CountOfLittleGrasshoppers);
    });
    CHECK(sequence.substr(0, 8) == "LLLSLLLS");
    CHECK(maxLittleGrasshoppers > 0);
    CHECK(maxLittleGrasshoppers <= 2);
    CHECK(length > 20);
    CHECK(length < 90);
}

TEST_CASE("Major Hopper lands where his target was when he took off, and never inside a wall") {
    Room room;
    auto* hopper = room.Put<GrasshopperBoss>("MajorHopper", {5.5f, 0, 4}, false);
    room.Hero().object->SetPosition({0.5f, 0, -3});
    hopper->SetTarget(room.Hero().object, 180);
    hopper->StartMove();
    CHECK(room.RunUntil([&] { return hopper->InAir(); }) < 0.1f);
    room.Hero().object->SetPosition({9, 0, 7});
    CHECK(room.RunUntil([&] { return !hopper->InAir(); }) < 2);
    CHECK(Distance(hopper->object->Position(), {2, 0, -3}) < 0.4f);
}

TEST_CASE("Major Hopper ignores remote calls to fire from muzzles he does not have") {
    Room room;
    auto* hopper = room.Put<GrasshopperBoss>("MajorHopper", {5.5f, 0, 4}, false);
    TestLog log;
    for (int muzzle : {-1, 1000000}) hopper->SyncGrasshopperBossAtacks(muzzle, 0);
    CHECK(Scenes::FindAll<GrasshopperBullet>().empty());
    CHECK(log.Has("GrasshopperBoss has no muzzle 1000000"));
    hopper->SyncGrasshopperBossAtacks(0, 0);
    CHECK(Scenes::FindAll<GrasshopperBullet>().size() == 1);
}

TEST_CASE("Little Hoppers leap no higher while Major Hopper's wreck is burning") {
    Room room({}, "Arena_Boss");
    room.Hero().Stats()->CurrentDamage = 0;
    auto* little = room.Put<Grasshopper>("Hopper", {3, 0, 4});
    auto* boss = room.Put("MajorHopper", {8, 0, 4}, false);
    boss->Stats()->CurrentHP = 0;
    float highest = 0;
    for (int frame = 0; frame < 4 * 60; ++frame, AdvanceFrame())
        highest = std::max(highest, little->object->Position().y);
    CHECK(Scenes::FindFirst<DestroyedBosses>());
    CHECK(highest > little->Height - 0.2f);
    CHECK(highest < little->Height + 0.2f);
}
