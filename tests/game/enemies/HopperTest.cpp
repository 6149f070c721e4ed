#include <doctest/doctest.h>

#include "engine/physics/Body.h"
#include "game/combat/Arena.h"
#include "game/enemies/jungle/Grasshopper.h"
#include "tests/game/Room.h"

TEST_CASE("Hopper crouches, jumps to a free tile, and fires in all directions as it lands") {
    Room room;
    room.Hero().object->SetPosition({1, 0, -7});
    Grasshopper* hopper = room.Put<Grasshopper>("Hopper", {5.5f, 0, 1.5f});
    Vector3 start = hopper->object->Position();
    for (int jump = 0; jump < 5; ++jump) {
        CAPTURE(jump);
        CHECK(room.RunUntil([&] { return hopper->FinishedAnimation; }) > 0.4f);
        CHECK(hopper->object->Position() == start);
        REQUIRE(room.RunUntil([&] { return hopper->InAir(); }) < 0.1f);
        SceneObject* marker = Scenes::Find("LandingMarker(Clone)");
        REQUIRE(marker);
        Vector3 goal = marker->Position().Flat();
        CHECK(Distance(goal, start) > 1.5f);
        CHECK(IsClaimed(goal));
        room.Run(0.3f);
        hopper->object->SetPosition(hopper->object->Position() + Vector3{0.5f, 0, 0});  // knockback
        CHECK(room.RunUntil([&] { return !hopper->InAir(); }) ==
              doctest::Approx(0.8f).epsilon(0.05));
        start = hopper->object->Position();
        CHECK(Distance(start, goal) < 0.1f);
        CHECK(start.y == 0);
        // Next to a wall, some of the bullets end at once.
        CHECK(room.RunUntil([] { return bool(Scenes::FindFirst<GrasshopperBullet>()); }) < 0.1f);
        CHECK(Scenes::FindAll<GrasshopperBullet>().size() == 6);
        CHECK_FALSE(Scenes::Find("LandingMarker(Clone)"));
        CHECK(Scenes::FindFirst<GrasshopperBullet>()->object->Position().y == 0.5f);
        hopper->FinishedAnimation = false;
        for (auto* bullet : Scenes::FindAll<GrasshopperBullet>()) bullet->object->Destroy();
    }
}

TEST_CASE("Hopper hangs in the air in a pause, then drops onto its marker without rising again") {
    Room room;
    Grasshopper* hopper = room.Put<Grasshopper>("Hopper", {5.5f, 0, 1.5f});
    room.RunUntil([&] { return hopper->InAir(); });
    Vector3 goal = Scenes::Find("LandingMarker(Clone)")->Position().Flat();
    room.Run(0.3f);
    room.Pause(true);
    AdvanceFrames(2);
    Vector3 place = hopper->object->Position();
    CHECK(place.y > 1);
    room.Run(1);
    CHECK(hopper->object->Position() == place);
    room.Pause(false);
    float highest = 0;
    CHECK(room.RunUntil([&] {
        highest = std::max(highest, hopper->object->Position().y);
        return !hopper->InAir();
    }) < 0.7f);
    CHECK(highest <= place.y);
    CHECK(Distance(hopper->object->Position(), goal) < 0.2f);
}

TEST_CASE("Hoppers that find no free tile jump on the spot, and never onto each other's tiles") {
    Room room;
    LevelToMatrix& grid = *LevelToMatrix::Instance;
    Vector3 own{5.5f, 0, 1.5f};
    Grasshopper* hopper = room.Put<Grasshopper>("Hopper", own);
    Tile tile = grid.TileAt(own);
    for (int row = -4; row <= 4; ++row)
        for (int col = -4; col <= 4; ++col)
            Claim(*Scenes::NewObject("somebody"),
                  grid.GetMatrixTransformation(tile.row + row, tile.col + col));
    for (int jump = 0; jump < 2; ++jump) {
        CHECK(room.RunUntil([&] { return hopper->InAir(); }) < 3);
        CHECK(room.RunUntil([&] { return !hopper->InAir(); }) < 3);
        CHECK(hopper->object->Position() == own);
    }
}

TEST_CASE("The parent of little Hoppers knows how many are alive") {
    struct Parent : Component, HopperParent {};
    Room room;
    auto* parent = Scenes::NewObject("parent")->Add<Parent>();
    for (int i = 0; i < 2; ++i) room.Put<Grasshopper>("Hopper")->SetGrasshopperBossSC(parent);
    CHECK(parent->CountOfLittleGrasshoppers == 2);
    EnemyBehavior* first = Scenes::FindFirst<Grasshopper>();
    first->HasDeathAnimation = true;
    first->Stats()->CurrentHP = 0;
    AdvanceFrames(10);
    CHECK(parent->CountOfLittleGrasshoppers == 1);
}

TEST_CASE("Hopper always comes down again, whatever gravity its template sets") {
    for (float gravity : {0.0f, 20.0f}) {
        Room room;
        Grasshopper* hopper = room.Put<Grasshopper>("Hopper", {5.5f, 0, 1.5f});
        hopper->Gravity = gravity;
        REQUIRE(room.RunUntil([&] { return hopper->InAir(); }) < 3);
        CHECK(room.RunUntil([&] { return !hopper->InAir(); }) < 6);
        CHECK(hopper->object->Position().y == 0);
    }
}
