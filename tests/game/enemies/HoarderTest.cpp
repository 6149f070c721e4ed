#include <doctest/doctest.h>

#include "game/enemies/city/Chapter_04EnemyFive.h"
#include "tests/game/Room.h"
#include "tests/game/multiplayer/Together.h"

TEST_CASE(
    "Hoarder throws its first piece at where the hero was, and scatters the rest on free ground") {
    Room room({}, "City_Dump");
    SceneObject& hero = *room.Hero().object;
    auto* hoarder = room.Put<Chapter_04EnemyFive>("Hoarder", {5.5f, 0, 4.5f});
    std::vector<Ref<LobbedShot>> pieces;
    for (int volley = 0; volley < 3; ++volley) {
        CAPTURE(volley);
        Vector3 first{2.0f + float(volley), 0, -6};
        hero.SetPosition(first);
        REQUIRE(room.RunUntil([&] { return hoarder->StartAttacking; }) < 3);
        hero.SetPosition({9, 0, -8});
        std::vector<Vector3> places;
        auto isOver = [&] {
            for (auto* piece : Scenes::FindAll<LobbedShot>())
                if (std::ranges::count(pieces, Ref(piece)) == 0) {
                    pieces.push_back(piece);
                    places.push_back(piece->GetDestination());
                }
            return !hoarder->StartAttacking;
        };
        room.RunUntil(isOver);
        REQUIRE(int(places.size()) == hoarder->NumOfBullets);
        CHECK(places[0] == first);
        places.push_back(hoarder->object->Position());
        for (size_t i = 1; i + 1 < places.size(); ++i) {
            CHECK(MatrixMovingEnemies::CheckAvailableForBombDestination(places[i],
                                                                        OverObstacleMove::No));
            for (size_t other = 0; other < places.size(); ++other)
                if (other != i)
                    CHECK(Distance(places[i], places[other]) > hoarder->DistBetweenBullets);
        }
    }
}

TEST_CASE("Hoarder's lid opens before the first piece flies, on the partner's screen too") {
    Together::Plan plan{{"Arena_Boss"}, {"Hoarder"}, 8};
    plan.turn = [wasFlying = false](Together::Turn& turn) mutable {
        auto* hoarder = Scenes::FindFirst<Chapter_04EnemyFive>();
        if (!hoarder || !Player::Instance) return;
        Player::Instance->Stats()->CurrentDamage = 0;
        bool isFlying = Scenes::FindFirst<LobbedShot>() != nullptr;
        if (std::exchange(wasFlying, isFlying) || !isFlying) return;
        bool isOpen = Angle(hoarder->Lid->Forward(), hoarder->object->Forward()) > 45;
        turn.report = isOpen ? "open" : "shut";
    };
    Together fight(plan);
    for (int player : {0, 1}) CHECK(fight.HistoryOf(player) == "Arena_Boss open ");
}
