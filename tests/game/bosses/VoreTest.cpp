#include <doctest/doctest.h>

#include "engine/physics/Collider.h"
#include "game/bosses/snow/BearBoss.h"
#include "game/bosses/snow/BearBossShots.h"
#include "game/combat/Arena.h"
#include "tests/game/bosses/BossFight.h"

// Places a Vore that makes only the given attack.
static BearBoss* PutVore(Room& room, BearBossAttackTypes attack, Vector3 position = {5.5f, 0, 5}) {
    auto* vore = room.Put<BearBoss>("Vore", position, false);
    vore->AttackType = attack;
    vore->StartAttack();
    return vore;
}

TEST_CASE("Vore's pickaxe flies back into his hand, and is there at once when he dies") {
    for (bool dies : {false, true}) {
        CAPTURE(dies);
        Room room({}, "Arena_Boss");
        room.Hero().object->SetPosition({1, 0, -9});
        auto* vore = PutVore(room, BearBossAttackTypes::PickaxeAttack);
        SceneObject& hand = *vore->object->FindChild("Child/ArmRight/Pickaxe");
        auto isFlying = [] { return Scenes::FindFirst<BearPickaxe>() != nullptr; };
        REQUIRE(room.RunUntil(isFlying) < 1);
        room.Run(0.1f);
        CHECK_FALSE(hand.IsActive());
        if (dies) vore->Die();
        CHECK(room.RunUntil([&] { return !isFlying(); }) < (dies ? 0.1f : 8));
        room.Run(0.1f);
        CHECK(hand.IsActive());
    }
}

TEST_CASE("Vore's sticks of dynamite land apart from each other, one of them at the player") {
    Room room({}, "Arena_Boss");
    auto* vore = PutVore(room, BearBossAttackTypes::TntAttack);
    REQUIRE(room.RunUntil([] { return Scenes::FindFirst<BearBossTnt>() != nullptr; }) < 1);
    std::vector<Vector3> positions{vore->object->Position()};
    for (auto* stick : Scenes::FindAll<BearBossTnt>()) {
        Vector3 position = stick->GetDestination();
        for (Vector3 other : positions) CHECK(Distance(position, other) > 2);
        positions.push_back(position);
    }
    CHECK(positions.size() == 6);
    CHECK(positions[1] == room.Hero().object->Position().Flat());
    int health = room.HeroHealth();
    CHECK(room.RunUntil([&] { return room.HeroHealth() < health; }) > 1.5f);
    room.Run(2);
    CHECK(room.HeroHealth() == health - 70);
    CHECK(Scenes::FindAll<BearBossTnt>().empty());
}

TEST_CASE("Vore's traps bite a moment after they are laid, and outlive him for a while") {
    Room room({}, "Arena_Boss");
    auto* vore = PutVore(room, BearBossAttackTypes::TrapAttack);
    REQUIRE(room.RunUntil([&] { return vore->NumOfTraps == 3; }) < 3);
    room.Pause(true);
    room.Run(1);
    room.Pause(false);
    int health = room.HeroHealth();
    float wait = room.RunUntil([&] { return room.HeroHealth() < health; });
    CHECK(wait > 0.6f);
    CHECK(wait < 3);
    vore->object->Destroy();
    CHECK(room.RunUntil([] { return !Scenes::FindFirst<BearBossTrap>(); }) < 9);
}

TEST_CASE("Vore lays new traps only when the old ones are gone") {
    BossFight fight("Vore");
    auto& vore = static_cast<BearBoss&>(*fight.enemy);
    int timesLaid = 0, trapCount = 0;
    for (int frame = 0; frame < 120 * 60; ++frame) {
        fight.Hero().Stats()->CurrentHP = fight.Hero().Stats()->MaxHealth;
        vore.Stats()->CurrentHP = vore.Stats()->MaxHealth;
        AdvanceFrame();
        timesLaid += trapCount == 0 && vore.NumOfTraps > 0;
        trapCount = vore.NumOfTraps;
        REQUIRE(trapCount <= 3);
    }
    CHECK(timesLaid > 2);
}

TEST_CASE("Vore spins back and forth over a player who stands still") {
    Room room({}, "Arena_Boss");
    auto* vore = PutVore(room, BearBossAttackTypes::FollowAttack);
    vore->StartFollow(*room.Hero().object);
    int hits = 0;
    for (int frame = 0; frame < 8 * 60; ++frame) {
        int health = room.HeroHealth();
        AdvanceFrame();
        hits += room.HeroHealth() < health;
        REQUIRE(Arena(0.5f).Has(vore->object->Position()));
    }
    CHECK(hits > 4);
    vore->StopFollow();
    vore->StopAttack();
    Vector3 position = vore->object->Position();
    room.Run(1);
    CHECK(vore->object->Position() == position);
}
