#include <doctest/doctest.h>

#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/snow/RockTrollEnemy.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/stage/ResourcesManager.h"
#include "tests/game/Room.h"

TEST_CASE("Rock'n Troll lobs three rocks in a row, each at the hero's current position") {
    Room room;
    SceneObject& hero = *room.Hero().object;
    auto* troll = room.Put<RockTrollEnemy>("RocknTroll", {5.5f, 0, 5});
    std::vector<Ref<LobbedShot>> rocks;
    auto hasThrown = [&] {
        for (auto* rock : Scenes::FindAll<LobbedShot>())
            if (std::ranges::count(rocks, Ref(rock)) == 0) {
                rocks.push_back(rock);
                return true;
            }
        return false;
    };
    for (int volley = 0; volley < 2; ++volley) {
        CAPTURE(volley);
        for (float x : {2.0f, 9.0f, 5.5f}) {
            hero.SetPosition({x, 0, -6});
            REQUIRE(room.RunUntil(hasThrown, 5) < 5);
            CHECK(rocks.back()->GetDestination() == hero.Position());
            CHECK(Angle(troll->object->Forward(), hero.Position() - troll->object->Position()) < 1);
            SceneObject* legs = troll->object->GetInChildren<RockTrollLegs>()->object;
            CHECK(Angle(legs->Forward(), {0, 0, -1}) < 0.1f);
        }
        CHECK(room.RunUntil(hasThrown, 1.5f) > 1.4f);
    }
    REQUIRE(room.RunUntil([&] { return troll->StartAttacking; }) < 3);
    troll->Stats()->CurrentHP = 0;
    CHECK(room.RunUntil(hasThrown, 3) > 2.9f);
    CHECK_FALSE(Scenes::FindFirst<RockTrollEnemy>());
}

TEST_CASE("Rock'n Troll's copy throws at the player that the master client has chosen") {
    Room room;
    auto* troll = room.Put<RockTrollEnemy>("RocknTroll", {5.5f, 0, 5}, false);
    SceneObject* hero = room.Hero().object;
    SceneObject* partner = Create(TemplateNamed("HeroPuppet"), {9, 0, -2});
    hero->Get<NetworkView>()->SetViewID(1001);
    partner->Get<NetworkView>()->SetViewID(2001);
    ResourcesManager::Instance->AllPlayers.push_back(partner->Get<PlayerObservable>());
    for (SceneObject* player : {partner, hero}) {
        troll->SyncTrollTarget(player->Get<NetworkView>()->ViewID);
        troll->SyncTrollTarget(3001);  // no such player
        troll->ShootAnim();
        CHECK(Scenes::FindAll<LobbedShot>().back()->GetDestination() == player->Position());
    }
}
