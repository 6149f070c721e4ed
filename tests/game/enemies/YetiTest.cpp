#include <doctest/doctest.h>

#include "game/combat/DamageControl.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/PlayerParameters.h"
#include "game/enemies/snow/YetiEnemy.h"
#include "tests/game/Room.h"

TEST_CASE("A Yeti stops to sneeze, and freezes a hero who has not stepped aside by then") {
    for (bool stepsAside : {false, true}) {
        Room room;
        Player& hero = room.Hero();
        hero.object->SetPosition({5.5f, 0, -2});
        auto* yeti = room.Put<YetiEnemy>("Yeti", {5.5f, 0, 2});
        REQUIRE(room.RunUntil([&] { return yeti->StartAttacking; }) < 8);
        Vector3 position = yeti->object->Position();
        hero.object->SetPosition(position + yeti->object->Forward() * 2.5f);
        room.Run(0.5f);
        if (stepsAside) hero.object->SetPosition(position + yeti->object->Right() * 3);
        auto isFrozen = [&] { return hero.Stats()->DamageControl->ContainsDamage<FrostDamage>(); };
        room.RunUntil([&] { return isFrozen() || !yeti->StartAttacking; });
        CHECK(isFrozen() != stepsAside);
        CHECK(Distance(yeti->object->Position(), position) < 0.1f);
    }
}

TEST_CASE("Yetis and Peppers do not breathe at a hero who is out of their reach") {
    for (const char* kind : {"Yeti", "Pepper"}) {
        CAPTURE(kind);
        Room room;
        room.Hero().Stats()->CurrentDamage = 0;
        auto* enemy = room.Put(kind, {5.5f, 0, 2});
        auto breathes = [&] {
            bool isAtGate = enemy->object->Position().z > 0;  // the hero is always at the other end
            room.Hero().object->SetPosition({5.5f, 0, isAtGate ? -8.0f : 8.0f});
            return enemy->StartAttacking;
        };
        CHECK(room.RunUntil(breathes) > 19);
    }
}
