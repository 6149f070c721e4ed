#include <doctest/doctest.h>

#include <set>

#include "engine/physics/Collider.h"
#include "game/bosses/core/DestroyedBosses.h"
#include "game/bosses/snow/DrillBossEnemy.h"
#include "game/enemies/core/DangerSign.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/NetworkView.h"
#include "game/stage/ResourcesManager.h"
#include "tests/game/bosses/BossFight.h"

static DrillBossEnemy* PutDrill(Room& room, bool thinks = true) {
    return room.Put<DrillBossEnemy>("DrillBoss", {5.5f, 0, 5}, thinks);
}

TEST_CASE(
    "Big Drill comes up under the player a second after its marker, releases Drills, and fires") {
    Room room({}, "Arena_Boss");
    room.Hero().Stats()->CurrentDamage = 0;
    auto* boss = PutDrill(room);
    SceneObject& hero = *room.Hero().object;
    for (Vector3 position : {Vector3{3.5f, 0, -5}, {10.4f, 0, 6}}) {
        CAPTURE(position.x);
        hero.SetPosition(position);
        REQUIRE(room.RunUntil([&] { return boss->IsHidden; }, 12) < 12);
        CHECK_FALSE(boss->object->Get<Collider>()->IsEnabled());
        Vector3 before = boss->object->Position();
        REQUIRE(room.RunUntil([&] { return boss->object->Position() != before; }) < 2);
        Vector3 next = boss->object->Position();
        CHECK(next == Vector3{std::min(position.x, 8.5f), 0, position.z});
        auto* sign = Scenes::FindFirst<DangerSign>();
        REQUIRE(sign);
        CHECK(sign->object->Position().Flat() == next);
        hero.SetPosition({5.5f, 0, 0});
        CHECK(room.RunUntil([&] { return !boss->IsHidden; }) > 0.9f);

        auto hasFired = [] { return Scenes::FindFirst<DrillBossBullet>() != nullptr; };
        REQUIRE(room.RunUntil(hasFired) < 4);
        std::set<int> directions;
        for (auto* shot : Scenes::FindAll<DrillBossBullet>())
            directions.insert(RoundToInt(shot->object->Rotation().EulerAngles().y) % 360);
        CHECK(directions.size() == 12);
        CHECK(*directions.begin() == 0);
        auto drills = Scenes::FindAll<DrillEnemy>();
        CHECK(boss->SpawnObjects == int(drills.size()));
        CHECK(drills.size() == (position.z < 0 ? 2 : 3));
        for (DrillEnemy* drill : drills) CHECK(room.Stage().EnemyDictionary.Has(drill->object));
    }
}

TEST_CASE("Big Drill's tower keeps its heading while the base turns below it") {
    Room room({}, "Arena_Boss");
    auto* boss = PutDrill(room, false);
    SceneObject& tower = *boss->object->FindChild("UpperBody");
    auto* partner = Create(TemplateNamed<FakePlayer>("HeroPuppet"), Vector3{9, 0, 5});
    partner->photonView->SetViewID(2001);
    ResourcesManager::Instance->AllPlayers.push_back(partner->PlayerObservable);
    boss->SyncDrillBossTarget(2001);  // as received from the master client
    boss->StartRotate();
    CHECK(room.RunUntil([&] { return boss->IsAimed(); }) < 1.5f);
    CHECK(tower.Forward().x > 0.99f);
    CHECK(boss->object->Forward().z < -0.99f);
    boss->StartRotateBack();
    while (!boss->IsAligned()) {
        AdvanceFrame();
        REQUIRE(tower.Forward().x > 0.99f);
    }
    CHECK(boss->object->Forward().x > 0.99f);
}

TEST_CASE("Big Drill's beams end at the walls, and damage a player inside them every second") {
    Room room({}, "Arena_Boss");
    auto* boss = PutDrill(room, false);
    PlayerParameters& stats = *room.Hero().Stats();
    boss->StartLaserAttack();
    room.Run(0.1f);
    auto beams = Scenes::FindAll<DrillBossLaserDamage>();
    REQUIRE(beams.size() == 3);
    for (auto* beam : beams) {
        Vector3 end = beam->object->Position() + beam->object->Forward() * beam->object->Scale().z;
        bool isAtWall = end.x < 0.3f || end.x > 10.7f || end.z > 9.5f;
        CHECK(isAtWall);
    }
    int hits = 0;
    for (int frame = 0; frame < 120; ++frame) {
        int before = stats.CurrentHP;
        const SceneObject& beam = *beams[0]->object;
        room.Hero().object->SetPosition((beam.Position() + beam.Forward()).Flat());
        AdvanceFrame();
        hits += stats.CurrentHP < before;
    }
    CHECK(hits == 2);
    boss->StopLaserAttack();
    int before = stats.CurrentHP;
    room.Run(1);
    CHECK(stats.CurrentHP == before);
}

// Behaviour trees restart when the host leaves.
TEST_CASE("A behaviour tree that starts while Big Drill's beams are on turns them off") {
    Room room({}, "Arena_Boss");
    auto* boss = PutDrill(room, false);
    boss->StartLaserAttack();
    room.Run(0.5f);
    boss->BehaviourTree->SetEnabled(true);
    room.Run(0.1f);
    CHECK(Scenes::FindAll<DrillBossLaserDamage>().empty());
}

TEST_CASE("A behaviour tree that starts while Big Drill is underground first brings it up") {
    Room room({}, "Arena_Boss");
    auto* boss = PutDrill(room, false);
    boss->StartDrilling();
    REQUIRE(room.RunUntil([&] { return boss->IsHidden; }) < 2);
    boss->BehaviourTree->SetEnabled(true);
    while (boss->IsHidden) {
        AdvanceFrame();
        REQUIRE(Scenes::FindAll<DrillBossLaserDamage>().empty());
    }
    CHECK(boss->AtPosition);
}
