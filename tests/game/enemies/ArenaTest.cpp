#include <doctest/doctest.h>

#include "engine/Layers.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "game/combat/Arena.h"
#include "game/combat/EnemyHealthUI.h"
#include "game/combat/MatrixMovingEnemies.h"
#include "game/combat/Parameters.h"
#include "game/combat/SpawnedEnemies.h"
#include "game/enemies/core/Remains.h"
#include "tests/game/Room.h"

TEST_CASE("A spot that meets all rules is chosen, or else the one that misses them by the least") {
    Room room({}, "Jungle_Clearing");
    AdvanceFrames(3);
    Vector3 middle{5.5f, 0, 2};
    Claim(*room.Hero().object, {3.5f, 0, 3.5f});
    for (int i = 0; i < 300; ++i) {
        Vector3 place = Spot(Arena(1, 1, 2, 3)).AwayFrom(middle, 3).OnFreeGround().Choose();
        CHECK(Distance(place, middle) > 3);
        CHECK(Arena(1, 1, 2, 3).Has(place));
        CHECK(MatrixMovingEnemies::CheckAvailableForBombDestination(place, OverObstacleMove::No));
        Vector3 tile = Spot(Arena(1)).Within({3.5f, 0, 3.5f}, 3).OnFreeTile().Choose();
        CHECK(Distance(tile, {3.5f, 0, 3.5f}) == doctest::Approx(2).epsilon(0.6));
    }
    auto isFree = [] {  // whether the second of two tiles is ever chosen
        for (int i = 0; i < 50; ++i)
            if (Spot({{2, 0, 3}, {3.4f, 0, 3.4f}}).OnFreeTile().Choose().x == 3.5f) return true;
        return false;
    };
    SceneObject* jumper = Scenes::NewObject("jumper");
    Claim(*room.Hero().object, middle);  // only his latest claim counts
    Claim(*jumper, {3.5f, 0, 3.5f});
    CHECK_FALSE(isFree());
    jumper->Destroy();
    CHECK(isFree());
    for (int i = 0; i < 20; ++i)  // too small to be hit by random picks
        CHECK(Spot(Arena()).Within({8.5f, 0, -3.5f}, 0.05f).Find());
    Vector3 place = Spot(Arena()).AwayFrom(middle, 2).Within(middle, 1).Choose();
    CHECK(Distance(place, middle) == doctest::Approx(1.5).epsilon(0.4));
    CHECK(Arena().Has(place));
}

TEST_CASE("The stage waits for an enemy that spawned during the fight") {
    Room room({TemplateNamed("Beety")});
    AdvanceFrames(2);
    size_t bars = Scenes::FindAll<EnemyHealthUI>().size();
    EnemyBehavior* newcomer = CreateEnemy(TemplateNamed("Pepper"), {8, 0, 2});
    JoinFight(*newcomer);
    JoinFight(*newcomer);
    CHECK(room.Stage().NumberOfEnemies == 2);
    AdvanceFrame();
    CHECK(Scenes::FindAll<EnemyHealthUI>().size() == bars + 1);
    EnemyBehavior* boss = CreateEnemy(TemplateNamed("Pepper"), {2, 0, 2});  // uses the large bar
    boss->object->layer = Parameters::BossLayer;
    JoinFight(*boss);
    AdvanceFrame();
    CHECK(Scenes::FindAll<EnemyHealthUI>().size() == bars + 1);
    for (auto& [object, enemy] : room.Stage().EnemyDictionary)
        if (enemy && enemy != newcomer) enemy->Stats()->CurrentHP = 0;
    room.Run(2);
    CHECK_FALSE(room.Stage().EndStageFlag);
    newcomer->Stats()->CurrentHP = 0;
    room.Run(2);
    CHECK(room.Stage().EndStageFlag);
}

TEST_CASE("An enemy outside the arena loses its health, and one at its edge does not") {
    Room room;
    EnemyBehavior* flyer = room.Put("Beety", {5.5f, 0, 4}, false);
    flyer->Stats()->CurrentHP = 120;
    flyer->object->SetPosition(Arena(-4.4f).to);
    CHECK_FALSE(DrainIfOutside(*flyer));
    CHECK(flyer->Stats()->CurrentHP == 120);
    flyer->object->SetPosition(Arena(-4.6f).from);
    CHECK_FALSE(DrainIfOutside(*flyer));
    CHECK_FALSE(DrainIfOutside(*flyer));
    CHECK(DrainIfOutside(*flyer));
    CHECK_FALSE(DrainIfOutside(*flyer));
}

TEST_CASE(
    "A sinking object waits first, hurts nobody on its way down, and disappears underground") {
    Room room;
    Ref<SceneObject> puddle = Create(TemplateNamed("Shot"), {2, 0, 3});
    puddle->Add<Sinking>()->TimeToStay = 1;
    room.Run(0.5f);
    room.Pause(true);
    room.Run(1);
    room.Pause(false);
    room.Run(0.4f);
    CHECK(puddle->Position().y == 0);
    CHECK(puddle->Get<Collider>()->IsEnabled());
    room.Run(0.3f);
    CHECK(puddle->Position().y < 0);
    CHECK_FALSE(puddle->Get<Collider>()->IsEnabled());
    room.Run(1);
    CHECK_FALSE(puddle);
}

TEST_CASE("Pieces of a wreck come to rest on the floor") {
    Room room;
    SceneObject* piece = Scenes::NewObject("Piece");
    piece->layer = LayerNamed("Debris");
    piece->SetPosition({5.5f, 2, 0});
    piece->Add<SphereCollider>();
    piece->Add<Body>();
    room.Run(3);
    CHECK(piece->Position().y == doctest::Approx(0.5f).epsilon(0.1));
}
