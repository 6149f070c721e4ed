#include <doctest/doctest.h>

#include "tests/game/Room.h"

TEST_CASE("An enemy told of two leaps at once, as on a bad connection, makes one after the other") {
    constexpr Vector3 first{3.5f, 0, 2.5f}, second{7.5f, 0, -1.5f};
    struct Leaper {
        const char *kind, *call;
        Values before = {}, after = {};  // arguments before and after the landing position
    };
    for (const Leaper& leaper :
         {Leaper{"Hopper", "SyncGrasshopperMove", {}, {Vector3::Right()}},
          Leaper{"Pogo", "InstantiateJumpSpot"},
          Leaper{"Zovaza", "SyncZoVazaJumpIndicatorShow", {true}},
          Leaper{"ChargerBoss", "SyncChargerBossIndicatorMove"}, Leaper{"FrogBoss", "SyncJump"}}) {
        CAPTURE(leaper.kind);
        Room room({}, "Arena_Boss");
        room.Hero().Stats()->CurrentDamage = 0;
        auto* enemy = room.Put<EnemyBehavior>(leaper.kind, {5.5f, 0, 5.5f}, false);
        auto orderLeap = [&](Vector3 landing) {
            Values values = leaper.before;
            values.push_back(landing);
            values.insert(values.end(), leaper.after.begin(), leaper.after.end());
            Call(*enemy, leaper.call, values);
        };
        orderLeap(first);
        room.Run(0.5f);
        orderLeap(second);
        std::vector<Vector3> landings;
        float before = 0, highest = 0;
        room.RunUntil(
            [&] {
                float height = enemy->object->Position().y;
                highest = std::max(highest, height);
                if (std::exchange(before, height) > 0 && height == 0)
                    landings.push_back(enemy->object->Position());
                return landings.size() == 2;
            },
            5);
        REQUIRE(landings.size() == 2);
        CHECK(Distance(landings[0], first) < 0.1f);
        CHECK(Distance(landings[1], second) < 0.1f);
        CHECK(highest < 3.2f);
    }
}

TEST_CASE("A pause just after an enemy has taken off doesn't make it land beside its marker") {
    constexpr Vector3 landing{1, 0, -8};
    for (int framesInAir = 0; framesInAir < 10; ++framesInAir) {
        CAPTURE(framesInAir);
        Room room({}, "Arena_Boss");
        room.Hero().Stats()->CurrentDamage = 0;
        auto* enemy = room.Put<EnemyBehavior>("Zovaza", {10, 0, 6}, false);
        Call(*enemy, "SyncZoVazaJumpIndicatorShow", {true, landing});
        auto isInAir = [&] { return enemy->object->Position().y > 0; };
        REQUIRE(room.RunUntil(isInAir, 2) < 2);
        AdvanceFrames(framesInAir);
        room.Pause(true);
        room.Run(0.1f);
        room.Pause(false);
        REQUIRE(room.RunUntil([&] { return !isInAir(); }, 2) < 2);
        CHECK(Distance(enemy->object->Position(), landing) < 0.1f);
    }
}
