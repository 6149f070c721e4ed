#include <doctest/doctest.h>

#include <set>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "game/combat/Arena.h"
#include "game/combat/EnemyHealthUI.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/snow/DrillEgg.h"
#include "game/enemies/snow/DrillEnemy.h"
#include "game/multiplayer/NetworkView.h"
#include "tests/game/Room.h"

static size_t CountShots() {
    return Scenes::FindAll<DrillEnemyBulet>().size();
}

TEST_CASE(
    "Drill fires in all directions, burrows, and comes up at a marker on a free tile nearby") {
    Room room;
    SceneObject& hero = *room.Hero().object;
    hero.SetPosition({5.5f, 0, -2.5f});
    auto* drill = room.Put<DrillEnemy>("Drill", {5.5f, 0, 1.5f});
    drill->InstantiateHealthBar();
    for (int dive = 0; dive < 4; ++dive) {
        CAPTURE(dive);
        Vector3 place = drill->object->Position();
        REQUIRE(room.RunUntil([&] { return drill->StartAttacking; }) < 2);
        CHECK(room.RunUntil([] { return CountShots() > 0; }) > 0.4f);
        CHECK(CountShots() == 8);
        std::set<int> angles;  // always the same, whichever way it faces
        for (auto* shot : Scenes::FindAll<DrillEnemyBulet>())
            angles.insert(RoundToInt(shot->object->Rotation().EulerAngles().y) % 360);
        CHECK(angles == std::set{0, 45, 90, 135, 180, 225, 270, 315});

        REQUIRE(room.RunUntil([&] { return drill->IsHidden; }) < 4);
        CHECK_FALSE(drill->object->Get<Collider>()->IsEnabled());
        CHECK_FALSE(drill->HealthBar()->IsShown());
        CHECK(drill->object->Position() == place);

        REQUIRE(room.RunUntil([&] { return drill->object->Position() != place; }) < 1.5f);
        Vector3 next = drill->object->Position();
        auto* marker = Scenes::FindFirst<DangerSign>();
        REQUIRE(marker);
        CHECK(marker->object->Position().Flat() == next);
        CHECK(IsClaimed(next));
        CHECK(std::max(std::abs(next.x - place.x), std::abs(next.z - place.z)) <= 3.5f);
        CHECK(Distance(next, hero.Position()) >= 1);
        CHECK(room.RunUntil([&] { return !drill->IsHidden; }) > 0.7f);
        CHECK(drill->object->Get<Collider>()->IsEnabled());
        CHECK(drill->HealthBar()->IsShown());
        for (auto* shot : Scenes::FindAll<DrillEnemyBulet>()) shot->object->Destroy();
    }
}

TEST_CASE("Drill comes closer if its shots would not reach any player") {
    Room room;
    room.Hero().object->SetPosition({5.5f, 0, -6.5f});
    auto* drill = room.Put<DrillEnemy>("Drill", {5.5f, 0, 8.5f});
    CHECK(room.RunUntil([&] { return drill->object->Position().z < 0; }, 60) < 60);
    room.Run(20);
    CHECK(drill->object->Position().z < 0);
}

TEST_CASE("Drill stays underground as long as no tile is free") {
    Room room;
    auto* drill = room.Put<DrillEnemy>("Drill", {5.5f, 0, 4.5f});
    std::vector<SceneObject*> others;
    for (int x = 0; x < 11; ++x)
        for (int z = -10; z < 10; ++z) {
            others.push_back(Scenes::NewObject("somebody"));
            Claim(*others.back(), {float(x) + 0.5f, 0, float(z) + 0.5f});
        }
    REQUIRE(room.RunUntil([&] { return drill->IsHidden; }) < 6);
    room.Run(4);
    CHECK(drill->IsHidden);
    for (SceneObject* other : others) other->Destroy();
    CHECK(room.RunUntil([&] { return !drill->IsHidden; }) < 1);
}

// A client that takes over while the Drill is digging may not know yet that it is underground.
TEST_CASE("A behaviour tree that starts while a Drill is digging brings it up before it fires") {
    for (bool isKnownHidden : {true, false}) {
        CAPTURE(isKnownHidden);
        Room room;
        auto* drill = room.Put<DrillEnemy>("Drill", {5.5f, 0, 4.5f}, false);
        drill->StartDrilling();
        room.Run(1.5f);
        drill->SyncHpBarShowHide(!isKnownHidden);
        drill->BehaviourTree->SetEnabled(true);
        CHECK(room.RunUntil([&] { return drill->AtPosition; }) < 6);
        CHECK(CountShots() == 0);
        CHECK(room.RunUntil([] { return CountShots() == 8; }) < 2);
    }
}

TEST_CASE("The parent of little Drills knows how many are alive, and they fire once fully grown") {
    struct Parent : Component, DrillParent {};
    Room room;
    SceneObject* nest = Scenes::NewObject("nest");
    auto* parent = nest->Add<Parent>();
    nest->Add<NetworkView>()->SetViewID(900);
    int before = room.Stage().NumberOfEnemies;
    auto* drill = Create(TemplateNamed<DrillEnemy>("Drill"), {5.5f, 0, 4.5f});
    for (int call = 0; call < 2; ++call) drill->SyncDrillEnemySpawn(900);
    CHECK(parent->SpawnObjects == 1);
    CHECK(room.Stage().NumberOfEnemies == before + 1);
    CHECK(room.RunUntil([] { return CountShots() == 8; }) < 0.8f);
    drill->Stats()->CurrentHP = 0;
    AdvanceFrames(2);
    CHECK(parent->SpawnObjects == 0);
}

TEST_CASE("A Drill hatches where its egg lands, even after a pause, but not after a level-up") {
    for (bool isLevelUp : {false, true}) {
        CAPTURE(isLevelUp);
        Room room;
        SceneObject* thrown = Scenes::NewObject("egg");
        thrown->SetPosition({5.5f, 1, 6});
        thrown->Add<Body>();
        auto* egg = thrown->Add<DrillEgg>();
        egg->LittleDrill = TemplateNamed("Drill");
        egg->SetDestination({3.5f, 0, 2.5f});
        room.Run(0.5f);
        room.Pause(true, !isLevelUp);
        room.Run(1);
        room.Pause(false);
        room.Run(2);
        auto* drill = Scenes::FindFirst<DrillEnemy>();
        REQUIRE(bool(drill) != isLevelUp);
        if (!drill) continue;
        CHECK(Distance(drill->object->Position(), {3.5f, 0, 2.5f}) < 0.2f);
        CHECK(room.Stage().EnemyDictionary.Has(drill->object));
    }
}
