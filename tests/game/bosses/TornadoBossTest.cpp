#include "game/bosses/desert/TornadoBoss.h"

#include <doctest/doctest.h>

#include "game/combat/Arena.h"
#include "game/enemies/core/DangerSign.h"
#include "tests/game/bosses/BossFight.h"

TEST_CASE("The tornado boss raises four tornadoes at their markers, one at each end of the arena") {
    Room room;
    auto* boss = room.Put<TornadoBoss>("TornadoBoss", {5.5f, 0, 0}, false);
    Area arena = Arena();
    for (int i = 0; i < 5; ++i) {
        boss->AttackType = TornadoBossAttackTypes::ForwardTornado;
        boss->StartAttack();
        std::vector<Vector3> signs, risen;
        std::vector<Ref<CirclingTornado>> seen;
        auto isOver = [&] {
            for (DangerSign* sign : Scenes::FindAll<DangerSign>())
                if (std::ranges::count(signs, sign->object->Position()) == 0)
                    signs.push_back(sign->object->Position());
            for (CirclingTornado* one : Scenes::FindAll<CirclingTornado>()) {
                if (std::ranges::count(seen, Ref(one)) > 0) continue;
                seen.push_back(one);
                risen.push_back(one->object->Position());
            }
            return !boss->StartAttacking;
        };
        REQUIRE(room.RunUntil(isOver, 10) < 10);
        REQUIRE(risen.size() == 4);
        REQUIRE(signs.size() == 4);
        CHECK(risen[0].z == doctest::Approx(arena.to.z - 2));
        CHECK(risen[1].z == doctest::Approx(arena.from.z + 2));
        for (size_t a = 0; a < 4; ++a) {
            CHECK(Distance(signs[a].Flat(), risen[a].Flat()) < 0.01f);
            for (size_t b = 0; b < a; ++b) CHECK(Distance(risen[a], risen[b]) >= 5);
        }
        CHECK(room.RunUntil([] { return Scenes::FindAll<CirclingTornado>().empty(); }, 6) < 6);
    }
}

TEST_CASE(
    "The tornado boss uses no attack three times in a row, nor raises tornadoes twice in a row") {
    BossFight fight("TornadoBoss");
    fight.player.standsStill = true;
    fight.enemy->Stats()->CurrentHP = fight.enemy->Stats()->MaxHealth *= 4;
    std::string attacks;
    bool before = false;
    fight.Play([&] {
        if (!fight.enemy || fight.enemy->IsDead) return;
        bool attacking = fight.enemy->StartAttacking;
        if (attacking && !std::exchange(before, attacking))
            attacks += "OCF"[int(static_cast<TornadoBoss&>(*fight.enemy).AttackType)];
        before = attacking;
    });
    CAPTURE(attacks);
    for (const char* some : {"O", "C", "F"}) CHECK(attacks.find(some) != std::string::npos);
    for (const char* many : {"OOO", "CCC", "FF"}) CHECK(attacks.find(many) == std::string::npos);
}
