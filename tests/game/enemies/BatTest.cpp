#include <doctest/doctest.h>

#include "game/GameSettings.h"
#include "game/combat/Arena.h"
#include "game/enemies/snow/Chapter_03BatEnemy.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "tests/game/Room.h"
#include "tests/game/multiplayer/Together.h"

TEST_CASE("Bats and moths fly only diagonally, and inside the arena") {
    Room room;
    for (const char* kind : {"BigBat", "LilChonk", "P52"}) {
        SceneObject& bat = *room.Put(kind, {5.5f, 0, 4})->object;
        int bounces = 0;
        float yaw = bat.Rotation().EulerAngles().y;
        for (int frame = 0; frame < 60 * 60; ++frame) {
            AdvanceFrame();
            float next = bat.Rotation().EulerAngles().y;
            bounces += std::abs(next - std::exchange(yaw, next)) > 1;
            REQUIRE(std::abs(std::fmod(next + 360, 90.0f) - 45) < 0.5f);
            REQUIRE(Arena(0.2f).Has(bat.Position()));
        }
        CHECK(bounces > 10);
    }
}

// In shared runs, behaviour trees restart after each pause.
TEST_CASE("Bats keep their direction when their behaviour tree restarts, even newly hatched ones") {
    Room room;
    GameSettings::GameState = GameState::Multiplayer;
    SceneObject& bat = *room.Put("BigBat", {5.5f, 0, 0})->object;
    for (float yaw : {45.0f, 135.0f, 225.0f, 315.0f}) {
        auto* little = Create(TemplateNamed<Chapter_03LittleBatEnemy>("LilChonk"), {5.5f, 0, 0},
                              Quaternion::Euler(0, yaw, 0));
        little->SetSpawned();
        bat.SetPosition({5.5f, 0, 0});
        Vector3 direction = bat.Forward(), littleDirection = little->object->Forward();
        room.Pause(true);
        room.Run(0.1f);
        room.Pause(false);
        room.Run(0.2f);
        CHECK(Distance(bat.Forward(), direction) < 0.01f);
        CHECK(Distance(little->object->Forward(), littleDirection) < 0.01f);
    }
}

TEST_CASE(
    "A big bat that is shot releases two little ones to opposite sides, and the stage goes on") {
    struct Case {
        Vector3 place;
        bool isShot;
    };
    for (const Case& c : {Case{{5.5f, 0, 4}, true}, {{0.2f, 0, 9.9f}, true}, {{-5, 0, 0}, false}}) {
        Room room({TemplateNamed("BigBat")}, "Arena_Party");
        room.Run(3);
        auto& roster = room.Stage().EnemyDictionary;
        REQUIRE(roster.Size() == 1);
        EnemyBehavior& bat = *roster.begin()->second;
        bat.object->SetPosition(c.place);
        Vector3 direction = bat.object->Forward();
        if (c.isShot) bat.Stats()->CurrentHP = 0;
        room.RunUntil([&, big = Ref(&bat)] { return !big; });
        std::vector<Vector3> directions;
        for (auto& [object, little] : roster) {
            CHECK(Arena(0.4f).Has(object->Position()));
            directions.push_back(object->Forward());
        }
        REQUIRE(directions.size() == (c.isShot ? 2 : 0));
        if (c.isShot) {
            CHECK(Distance(directions[0], direction) < 0.01f);
            CHECK(Distance(directions[1], -direction) < 0.01f);
        }
        room.Run(1);
        CHECK(room.Stage().EndStageFlag != c.isShot);
    }
}

TEST_CASE("Whichever player kills a big enemy, both fight the two it releases, and then win") {
    for (const char* kind : {"BigBat", "DoubleDozer"})
        for (bool isMaster : {true, false}) {
            CAPTURE(kind);
            CAPTURE(isMaster);
            Together::Plan plan{{"Arena_Party"}, {kind}, 40};
            plan.turn = [=](Together::Turn& turn) {
                if (!GameControl::Instance) return;
                auto& roster = GameControl::Instance->EnemyDictionary;
                if (roster.Size() == 2) turn.report = "split";
                if (GameControl::Instance->EndStageFlag) turn.report = "won";
                if (turn.frame % 300 != 0 || PhotonNetworkExtension::IsMasterClient() != isMaster)
                    return;
                for (auto& [object, enemy] : roster)
                    if (object) enemy->Stats()->CurrentHP = 0;
            };
            Together run(plan);
            CHECK(run.Differences() == "");
            for (int player : {0, 1})
                CHECK(run.HistoryOf(player).starts_with("Arena_Party split won"));
        }
}
