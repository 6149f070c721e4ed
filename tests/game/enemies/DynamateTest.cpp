#include <doctest/doctest.h>

#include "engine/physics/Collider.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/Fuse.h"
#include "game/enemies/snow/TntEnemy.h"
#include "tests/game/Room.h"

TEST_CASE("A defeated Dynamate lets the stage end, explodes in its ring, and its cub runs away") {
    Room room;
    SceneObject& hero = *room.Hero().object;
    struct Case {
        float distance, z;  // hero to keg; where it dies: at 9.4, the cub escapes before the blast
        bool isHurt;
    };
    for (const Case& c : {Case{1.2f, 1, true}, Case{2.8f, 1, false}, Case{1.2f, 9.4f, true}}) {
        CAPTURE(c.distance);
        CAPTURE(c.z);
        hero.SetPosition({5.5f, 0, -8});
        Ref dynamate = room.Put<TntEnemy>("Dynamate", {3, 0, c.z}, false);
        room.Stage().InitializeLevelParameters();
        auto* fuse = dynamate->object->Get<Fuse>();
        dynamate->Stats()->CurrentHP = 0;
        AdvanceFrames(2);
        CHECK(room.Stage().EnemyDictionary.IsEmpty());
        room.Pause(false);
        REQUIRE(fuse->GrowingIndicator->object->IsActive());
        hero.SetPosition(fuse->GrowingIndicator->object->Position() - Vector3{0, 0, c.distance});
        room.Run(0.5f);
        int health = room.HeroHealth();
        CHECK(room.RunUntil([&] { return fuse->HasBurst(); }, 3) < 1.2f);
        room.Run(0.05f);
        CHECK((room.HeroHealth() < health) == c.isHurt);
        CHECK(room.RunUntil([&] { return !dynamate; }) < 9);
    }
}
