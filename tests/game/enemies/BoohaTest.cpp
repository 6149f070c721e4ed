#include <doctest/doctest.h>

#include "game/enemies/city/Chapter_04EnemyFour.h"
#include "game/enemies/core/EnemyShot.h"
#include "tests/game/Room.h"

TEST_CASE("Booha throws its fish at the hero's current position, and walks once it has another") {
    Room room;
    SceneObject& hero = *room.Hero().object;
    auto* booha = room.Put<Chapter_04EnemyFour>("Booha", {5.5f, 0, 3});
    Ref<LobbedShot> fish;
    auto hasFish = [&] { return booha->Fish->IsActive(); };
    auto isWalking = [&, position = booha->object->Position()]() mutable {
        return std::exchange(position, booha->object->Position()) != position;
    };
    for (Vector3 position : {Vector3{2, 0, -6}, Vector3{9, 0, -3}}) {
        REQUIRE(room.RunUntil([&] { return booha->StartAttacking; }) < 5);
        hero.SetPosition(position);
        REQUIRE(room.RunUntil([&] { return !hasFish(); }) < 0.7f);
        fish = Scenes::FindFirst<LobbedShot>();
        REQUIRE(fish);
        CHECK(fish->GetDestination() == position);
        isWalking();
        CHECK(room.RunUntil([&] { return isWalking() || hasFish(); }, 1) > 0.4f);
        REQUIRE(hasFish());
        CHECK(room.RunUntil(isWalking) < 0.5f);
        CHECK(room.RunUntil([&] { return !fish; }) < 2);
    }
    room.Pause(true, true);
    room.Run(0.5f);
    room.Pause(false);
    room.Run(0.3f);  // until it stands still
    isWalking();
    CHECK(room.RunUntil([&] { return isWalking() || !hasFish(); }, 5) < 5);
    CHECK_FALSE(hasFish());
}

TEST_CASE("Booha finds a new target for its fish when the client that had chosen one has left") {
    Room room;
    auto* booha = room.Put<Chapter_04EnemyFour>("Booha", {5.5f, 0, 3}, false);
    booha->Shoot_Anim();
    CHECK(Scenes::FindFirst<LobbedShot>()->GetDestination() == room.Hero().object->Position());
}
