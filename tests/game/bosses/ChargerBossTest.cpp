#include <doctest/doctest.h>

#include "game/bosses/snow/ChargerBoss.h"
#include "game/combat/Arena.h"
#include "game/enemies/core/DangerSign.h"
#include "tests/game/Room.h"

static ChargerBoss* PutCharger(Room& room, ChargerBossAttackTypes attack) {
    auto* boss = room.Put<ChargerBoss>("ChargerBoss", {5.5f, 0, 5}, false);
    room.Hero().Stats()->CurrentDamage = 0;
    boss->SetTarget(room.Hero().object);
    boss->AttackType = attack;
    return boss;
}

// Counts how often the boss comes close to the hero during its attack.
template <class Watch>
static int Visits(const Room& room, const ChargerBoss& boss, Watch watch) {
    constexpr float near = 1.2f;
    int visits = 0;
    bool isNear = false;
    for (int frame = 0; frame < 20 * 60 && !boss.AttackFinished; ++frame) {
        AdvanceFrame();
        watch();
        bool wasNear = std::exchange(
            isNear, Distance(boss.object->Position(), room.Hero().object->Position()) < near);
        visits += isNear && !wasNear;
    }
    REQUIRE(boss.AttackFinished);
    return visits;
}

TEST_CASE(
    "Big Charger charges past a player the set number of times, and rests after each charge") {
    Room room({}, "Arena_Boss");
    auto* boss = PutCharger(room, ChargerBossAttackTypes::ChargeAttack);
    boss->NumberOfChargesReset = 3;
    boss->StartAttack();
    int restFrames = 0;
    Vector3 before;
    CHECK(Visits(room, *boss, [&] {
              Vector3 position = boss->object->Position();
              restFrames = std::exchange(before, position) == position ? restFrames + 1 : 0;
          }) == 3);
    CHECK(restFrames >= 20);                            // a third of a second
    CHECK(Scenes::FindFirst<DangerSign>() == nullptr);  // no further charge is announced
}

TEST_CASE(
    "Big Charger bounces off the walls along its marked path, and passes through the player") {
    Room room({}, "Arena_Boss");
    auto* boss = PutCharger(room, ChargerBossAttackTypes::BouncyChargeAttack);
    for (Vector3 position : {Vector3{2, 0, -3}, {5.5f, 0, -6}, {10.4f, 0, 5}}) {
        CAPTURE(position.x);
        room.Hero().object->SetPosition(position);
        boss->AttackFinished = false;
        boss->Aim(180);
        boss->WarnOfBounces(0.6f);
        room.Run(0.6f);
        boss->StartAttack();
        int unmarkedFrames = 0;
        int visits = Visits(room, *boss, [&] {
            Vector3 here = boss->object->Position();
            REQUIRE(Arena(0.9f).Has(here));
            auto signs = Scenes::FindAll<DangerSign>();
            unmarkedFrames +=
                !boss->AttackFinished && std::ranges::none_of(signs, [&](DangerSign* sign) {
                    return sign->Covers(here, 1.5f);
                });
        });
        CHECK(visits >= 1);
        CHECK(unmarkedFrames < 10);
    }
}

TEST_CASE("Big Charger lands on each of its markers, the last time right on the player") {
    Room room({}, "Arena_Boss");
    auto* boss = PutCharger(room, ChargerBossAttackTypes::JumpAttack);
    boss->StartAttack();
    int landings = 0;
    float height = 0;
    Vector3 sign, landing;
    Visits(room, *boss, [&] {
        if (auto* marker = Scenes::FindFirst<DangerSign>()) sign = marker->object->Position();
        float before = std::exchange(height, boss->object->Position().y);
        if (before <= 0 || height > 0) return;
        ++landings;
        landing = boss->object->Position();
        CHECK(Distance(landing, sign) < 0.2f);
    });
    CHECK(landings == 3);
    CHECK(Distance(landing, room.Hero().object->Position()) < 0.2f);
}

TEST_CASE(
    "Both players see the same bounces marked, even if Big Charger's positions differ slightly") {
    Room room({}, "Arena_Boss");
    auto* boss = PutCharger(room, ChargerBossAttackTypes::BouncyChargeAttack);
    Vector3 position = boss->object->Position();
    for (int yaw = 0; yaw < 360; ++yaw) {
        CAPTURE(yaw);
        Vector3 ends[2], direction = Quaternion::Euler(0, float(yaw), 0) * Vector3::Forward();
        for (int player : {0, 1}) {
            boss->object->SetPosition(position + Vector3{0.02f * float(player), 0, 0});
            boss->SyncChargerBossEffects(int(ChargerBoss::Look::WarnsOfBounces), 0.6f, direction,
                                         position);
            ends[player] = Scenes::FindAll<DangerSign>().back()->object->Position();
        }
        CHECK(Distance(ends[0], ends[1]) < 0.1f);
    }
}
