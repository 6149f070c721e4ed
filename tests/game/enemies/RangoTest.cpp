#include <doctest/doctest.h>

#include "game/enemies/city/Chapter_04EnemyTwo.h"
#include "game/enemies/core/ReturningShot.h"
#include "tests/game/Room.h"

static ReturningShot* Sign() {
    return Scenes::FindFirst<ReturningShot>();
}

TEST_CASE("Rango's road sign comes back from the wall, and Rango's hand is empty until then") {
    Room room;
    room.Hero().object->SetPosition({1, 0, -9});
    auto* rango = room.Put<Chapter_04EnemyTwo>("Rango", {5.5f, 0, 2}, false);
    rango->StartAttack();
    REQUIRE(room.RunUntil([] { return Sign() != nullptr; }) < 1);
    AdvanceFrame();
    CHECK_FALSE(rango->Boomerang->IsActive());
    rango->StartAttack();
    CHECK_FALSE(rango->StartAttacking);
    float farthest = 0;
    CHECK(room.RunUntil([&] {
        if (Sign()) farthest = std::min(farthest, Sign()->object->Position().z);
        return !Sign();
    }) < 5);
    CHECK(farthest < -8.5f);
    AdvanceFrame();
    CHECK(rango->Boomerang->IsActive());
    rango->StartAttack();
    CHECK(rango->StartAttacking);
}

TEST_CASE("A sign thrown into a wall comes back too, but ends there if Rango is gone") {
    for (bool isAlone : {false, true}) {
        CAPTURE(isAlone);
        Room room;
        room.Hero().object->SetPosition({1, 0, -9});
        Ref<Chapter_04EnemyTwo> rango = room.Put<Chapter_04EnemyTwo>("Rango", {5.5f, 0, 2}, false);
        rango->InstantiateBullet({5.5f, 0.8f, isAlone ? 8 : 10.2f}, {});
        if (isAlone) rango->object->Destroy();
        float nearest = 10;
        CHECK(room.RunUntil([&] {
            if (Sign()) nearest = std::min(nearest, Sign()->object->Position().z);
            return !Sign();
        }) < 3);
        CHECK((nearest > 7) == isAlone);
    }
}
