#include <doctest/doctest.h>

#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "game/combat/Arena.h"
#include "game/enemies/core/LightingSpawners.h"
#include "game/enemies/core/SpareShots.h"
#include "game/enemies/desert/StormEnemySc.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/stage/ResourcesManager.h"
#include "tests/game/Room.h"
#include "tests/game/multiplayer/Together.h"

TEST_CASE(
    "Priest's strikes come one after another, the first one under the hero, and then it rests") {
    Room room;
    SceneObject& hero = *room.Hero().object;
    hero.SetPosition({3.7f, 0, -6.2f});
    room.Run(2);  // until the hero can be hurt
    auto* priest = room.Put<StormEnemySc>("Priest", {5.5f, 0, 4});
    for (int series = 0; series < 2; ++series) {
        CAPTURE(series);
        std::vector<Vector3> positions;
        std::vector<Ref<LightingSpawners>> strikes;
        auto recordStrikes = [&] {
            for (auto* strike : Scenes::FindAll<LightingSpawners>())
                if (std::find(strikes.begin(), strikes.end(), Ref(strike)) == strikes.end()) {
                    strikes.push_back(strike);
                    positions.push_back(strike->object->Position());
                }
            return int(positions.size()) == priest->NumberOfLightings;
        };
        REQUIRE(room.RunUntil([&] { return recordStrikes() || !positions.empty(); }) < 4);
        CHECK(positions[0] == Vector3{3.5f, 0, -6.5f});
        CHECK(room.RunUntil(recordStrikes) == doctest::Approx(2).epsilon(0.1));
        for (size_t i = 0; i < positions.size(); ++i)
            for (size_t j = 0; j < i; ++j) CHECK(positions[i] != positions[j]);

        int health = room.HeroHealth();
        CHECK(room.RunUntil([&] { return room.HeroHealth() < health; }) ==
              doctest::Approx(1.5f).epsilon(0.1));
        CHECK(room.RunUntil([&] { return priest->FinishShooting; }) < 2.2f);
        room.Run(1.7f);
        CHECK(Scenes::FindAll<LightingSpawners>().size() <= 1);
        for (auto* strike : Scenes::FindAll<LightingSpawners>()) strike->object->Destroy();
        if (series == 0) priest->object->Destroy();
        if (series == 0) priest = room.Put<StormEnemySc>("Priest", {5.5f, 0, 4});
    }
}

TEST_CASE("Priest's strikes disappear when it dies, and when the hero does") {
    Room room;
    auto* priest = room.Put<StormEnemySc>("Priest", {5.5f, 0, 4});
    auto areThere = [] { return bool(Scenes::FindFirst<LightingSpawners>()); };
    REQUIRE(room.RunUntil(areThere) < 4);
    room.Hero().PlayerDied = true;
    AdvanceFrames(2);
    CHECK_FALSE(areThere());
    CHECK(priest->CounterOfLightings == 0);
    room.Hero().PlayerDied = false;
    REQUIRE(room.RunUntil(areThere) < 6);
    priest->Stats()->CurrentHP = 0;
    room.Run(1);
    CHECK_FALSE(Scenes::FindFirst<StormEnemySc>());
    CHECK_FALSE(areThere());
}

TEST_CASE("A bomb ends the strike it falls onto, and hurts the hero only if CanDealDamage is set") {
    Room room;
    auto* priest = room.Put<StormEnemySc>("Priest", {5.5f, 0, 4}, false);
    Vector3 position{1.5f, 0, 0};
    room.Hero().object->SetPosition(position);
    for (bool canHurt : {false, true}) {
        CAPTURE(canHurt);
        room.Run(2);  // until the hero can be hurt
        int health = room.HeroHealth();
        auto* strike = Create(TemplateNamed<LightingSpawners>("PriestStrike"), position);
        strike->SetStormEnemySC(priest);
        strike->SetDamage(40);
        SceneObject* bomb = Scenes::NewObject("bomb");
        bomb->SetParent(strike->object);
        bomb->SetLocalPosition({0, 4, 0});
        bomb->Add<SphereCollider>()->isTrigger = true;
        bomb->Add<DropingBomb>()->CanDealDamage = canHurt;
        Ref<LightingSpawners> strikeRef = strike;
        priest->CounterOfBombsDestroyed = 0;
        CHECK(room.RunUntil([&] { return !strikeRef; }) == doctest::Approx(0.1f).epsilon(0.3));
        CHECK(priest->CounterOfBombsDestroyed == 1);
        CHECK(health - room.HeroHealth() == (canHurt ? 40 : 0));
    }
}

TEST_CASE("Priest restarts its attack when a player joins or leaves") {
    Room room;
    auto* priest = room.Put<StormEnemySc>("Priest", {5.5f, 0, 4});
    REQUIRE(room.RunUntil([&] { return priest->CounterOfLightings > 1; }) < 6);
    auto& players = ResourcesManager::Instance->AllPlayers;
    players.push_back(players.front());
    AdvanceFrames(2);
    CHECK(priest->CounterOfLightings == 0);
    CHECK_FALSE(Scenes::FindFirst<LightingSpawners>());
    CHECK(room.RunUntil([&] { return priest->CounterOfLightings > 0; }) < 4);
}

TEST_CASE("Priest aims its second strike at the partner") {
    Together::Plan plan{{"Jungle_Clearing"}, {"Priest"}, 10};
    plan.turn = [](Together::Turn& turn) {
        auto strikes = Scenes::FindAll<LightingSpawners>();
        auto* partner = Scenes::FindFirst<FakePlayer>();
        if (turn.player != 0 || strikes.size() != 2 || !partner) return;
        float distance = Distance(strikes[1]->object->Position(), partner->object->Position());
        turn.report = distance < 1 ? "partner" : "elsewhere";
    };
    CHECK(Together(plan).HistoryOf(0).find("partner") != std::string::npos);
}

TEST_CASE("Rocks hurt the hero while they burst out, but not if he touches them later") {
    Room room;
    for (auto [seconds, expected] : {std::pair{0.2f, 40}, {0.8f, 0}}) {
        room.Run(2);
        auto* strike = Create(TemplateNamed<LightingSpawners>("PriestStrike"), {2.5f, 0, 2.5f});
        strike->SetDamage(40);
        AdvanceFrame();
        strike->Burst();
        room.Run(seconds);
        room.Hero().object->SetPosition({2.5f, 0, 2.5f});
        int health = room.HeroHealth();
        room.Run(0.2f);
        CHECK(health - room.HeroHealth() == expected);
        room.Hero().object->SetPosition({8.5f, 0, -7.5f});
    }
}

TEST_CASE("Priest strikes no tile twice in one series, however few are free") {
    Room room;
    auto* priest = room.Put<StormEnemySc>("Priest", {5.5f, 0, 8.5f});
    priest->NumberOfLightings = 12;
    for (int x = 0; x < 12; ++x)
        for (int z = -11; z < 12; ++z)
            if (x > 5 || z < 1 || z > 5)
                Claim(*Scenes::NewObject("somebody"), {float(x) + 0.5f, 0, float(z) + 0.5f});
    REQUIRE(room.RunUntil([&] { return priest->CounterOfLightings == 1; }) < 4);
    std::vector<Vector3> positions;
    std::vector<Ref<LightingSpawners>> seen;
    room.RunUntil([&] {
        for (auto* strike : Scenes::FindAll<LightingSpawners>()) {
            if (std::ranges::count(seen, Ref(strike)) > 0) continue;
            seen.push_back(strike);
            CHECK(std::ranges::count(positions, strike->object->Position()) == 0);
            positions.push_back(strike->object->Position());
        }
        return positions.size() == 12;
    });
    CHECK(positions.size() == 12);
}

TEST_CASE("Rocks peek out of the ground before they strike, and do no damage as they sink back") {
    Room room;
    room.Run(2);  // until the hero can be hurt
    SceneObject& hero = *room.Hero().object;
    Vector3 position{1.5f, 0, 0};
    auto* strike = Create(TemplateNamed<LightingSpawners>("PriestStrike"), position);
    strike->SetOwner(room.Put("Priest", {5.5f, 0, 8.5f}, false));
    auto* rocks = strike->rockAttack->object->Get<Animator>();
    room.Run(1.9f);
    CHECK(rocks->State() != "Prepare");
    room.Run(0.2f);
    CHECK(rocks->State() == "Prepare");
    REQUIRE(room.RunUntil([&] { return rocks->State() == "Attack"; }) < 2);
    Ref<LightingSpawners> strikeRef = strike;
    room.Run(0.6f);
    REQUIRE(strikeRef);
    int health = room.HeroHealth();
    hero.SetPosition(position);
    room.RunUntil([&] { return !strikeRef; });
    CHECK(room.HeroHealth() == health);
}
