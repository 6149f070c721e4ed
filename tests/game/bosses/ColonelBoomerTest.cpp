#include <doctest/doctest.h>

#include "engine/ObjectMap.h"
#include "game/bosses/jungle/BombermanBoss.h"
#include "game/bosses/jungle/DroppedMine.h"
#include "game/enemies/core/ParabolBullet.h"
#include "game/level/traps/Mines.h"
#include "tests/game/bosses/BossFight.h"

TEST_CASE("Colonel Boomer lobs three shells, throws mines about, and lays a row of them") {
    BossFight fight("ColonelBoomer");
    ObjectMap<ParabolBullet, bool> shells;
    ObjectMap<DroppedMine, bool> mines;
    float longestRow = 0;
    size_t mostToScatter = 0;
    float length = fight.Play([&] {
        for (ParabolBullet* shell : Scenes::FindAll<ParabolBullet>()) shells[shell] = true;
        std::vector<Vector3> row;
        size_t scattered = 0;
        for (DroppedMine* mine : Scenes::FindAll<DroppedMine>()) {
            mines[mine] = true;
            if (mine->object->Get<MineBlastSC>())
                row.push_back(mine->GetDestination());
            else
                ++scattered;
        }
        mostToScatter = std::max(mostToScatter, scattered);
        if (row.size() > 2)
            longestRow = std::max(longestRow, std::abs(row.back().x - row.front().x));
    });
    CHECK(length > 20);
    CHECK(length < 90);
    CHECK(shells.Size() >= 9);
    CHECK(mostToScatter >= 2);
    CHECK(longestRow > 4);
    CHECK(fight.RunUntil([] { return Scenes::FindAll<DroppedMine>().empty(); }) < 3);
}

TEST_CASE("A mine that still flies, or whose boss is gone, does not go off") {
    Room room;
    EnemyBehavior* boss = room.Put("Pepper", {1, 0, 8}, false);
    room.Stage().InitializeLevelParameters();
    Vector3 feet = room.Hero().object->Position();
    auto* mine = Create(TemplateNamed<DroppedMine>("BoomerBlastMine"), feet + Vector3{0, 0.3f, 3});
    mine->SetDestination(feet);
    const SceneObject& lamp = *mine->object->FindChild("BlinkSphere");
    room.Run(0.6f);
    CHECK_FALSE(lamp.IsActive());
    CHECK(room.RunUntil([&] { return lamp.IsActive(); }) < 0.5f);
    boss->Stats()->CurrentHP = 0;
    CHECK(room.RunUntil([] { return Scenes::FindAll<DroppedMine>().empty(); }) < 2);
}

TEST_CASE("Colonel Boomer's hull bursts, and his cabin falls to the ground by itself") {
    Room room;
    for (float x : {2.0f, 9.0f}) {
        SceneObject* wreck = Create(TemplateNamed("ColonelBoomerWreck"), {x, 0, 4});
        SceneObject* cabin = wreck->FindChild("Hover/Lean/BodyToLean/Cabin");
        SceneObject* cannon = cabin->FindChild("Cannon");
        CHECK(room.RunUntil([&] { return cabin->body != nullptr; }) < 3);
        CHECK(room.RunUntil([&] { return cabin->Position().y < 0.4f; }) < 1);
        room.RunUntil([&] { return cannon->body != nullptr; }, 2);
        REQUIRE(cannon->body);
        CHECK((cannon->body->velocity.x > 0) == (x < 5.5f));  // on in the direction of his flight
        room.Run(1);
        wreck->DestroyNow();
    }
}

TEST_CASE("Colonel Boomer's volley has three shells, and is over when his target has left") {
    Room room;
    auto* boomer = room.Put<BombermanBoss>("ColonelBoomer", {5.5f, 0, 4}, false);
    ObjectMap<ParabolBullet, bool> shells;
    auto fireAt = [&](SceneObject* target) {
        boomer->SetTarget(target);
        boomer->SetAttackType(BoomerBossAttackTypes::ThreeBulletsAttack);
        boomer->AttackFinished = false;
        boomer->StartAttack();
    };
    auto isOver = [&] {
        for (ParabolBullet* shell : Scenes::FindAll<ParabolBullet>()) shells[shell] = true;
        return boomer->AttackFinished;
    };
    fireAt(room.Hero().object);
    CHECK(room.RunUntil(isOver) < 5);
    CHECK(shells.Size() == 3);
    SceneObject* partner = Scenes::NewObject("Partner");
    fireAt(partner);
    partner->Destroy();
    CHECK(room.RunUntil(isOver) < 0.1f);
}
