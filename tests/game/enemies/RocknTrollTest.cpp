#include <doctest/doctest.h>

#include "engine/physics/Collider.h"
#include "game/enemies/snow/RockTrollBullet.h"
#include "game/enemies/snow/RockTrollEnemy.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/services/ResourcesManager.h"
#include "tests/game/Room.h"

TEST_CASE("Rock'n Troll lobs three rocks in a row, each at where the hero is by then") {
    Room room;
    SceneObject& hero = *room.Hero().object;
    auto* troll = room.Put<RockTrollEnemy>("RocknTroll", {5.5f, 0, 5});
    std::vector<Ref<RockTrollBullet>> rocks;
    auto hasThrown = [&] {
        for (auto* rock : Scenes::FindAll<RockTrollBullet>())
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

TEST_CASE("Rock'n Troll's copy throws at whom the master has chosen") {
    Room room;
    auto* troll = room.Put<RockTrollEnemy>("RocknTroll", {5.5f, 0, 5}, false);
    SceneObject* hero = room.Hero().object;
    SceneObject* partner = Create(TemplateNamed("HeroPuppet"), {9, 0, -2});
    hero->Get<NetworkView>()->SetViewID(1001);
    partner->Get<NetworkView>()->SetViewID(2001);
    ResourcesManager::Instance->AllPlayers.push_back(partner->Get<PlayerObservable>());
    for (SceneObject* player : {partner, hero}) {
        troll->SyncTrollTarget(player->Get<NetworkView>()->ViewID);
        troll->SyncTrollTarget(3001);  // nobody
        troll->ShootAnim();
        CHECK(Scenes::FindAll<RockTrollBullet>().back()->GetDestination() == player->Position());
    }
}

TEST_CASE("A rock breaks at a wall or a player, and passes shots and what only notices") {
    Room room;
    struct Case {
        const char* what;
        bool isTrigger, breaks;
    };
    for (const Case& c : {Case{"volume", true, false}, Case{"stone", false, true}}) {
        CAPTURE(c.what);
        auto* rock = Create(TemplateNamed<RockTrollBullet>("RockTrollBullet"), {2, 2, 0});
        rock->SetDestination({9, 0, 0});
        SceneObject* thing = Scenes::NewObject(c.what);
        thing->SetPosition({4, 3, 0});
        thing->SetLocalScale({0.5f, 20, 4});
        thing->Add<BoxCollider>()->isTrigger = c.isTrigger;
        Ref<RockTrollBullet> flying = rock;
        Vector3 last;
        room.RunUntil([&] {
            if (flying) last = flying->object->Position();
            return !flying;
        });
        CHECK((last.x < 4.5f) == c.breaks);
        thing->Destroy();
    }
    room.Run(2);  // safe no more
    int health = room.HeroHealth();
    Vector3 place = room.Hero().object->Position();
    auto* rock =
        Create(TemplateNamed<RockTrollBullet>("RockTrollBullet"), place + Vector3{0, 1, 3});
    rock->SetDamage(40);
    rock->SetDestination(place);
    CHECK(room.RunUntil([&] { return room.HeroHealth() == health - 40; }, 3) < 3);
}
