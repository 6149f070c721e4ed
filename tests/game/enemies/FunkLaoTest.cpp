#include <doctest/doctest.h>

#include "game/enemies/city/Chapter_04EnemyNine.h"
#include "tests/game/Room.h"
#include "tests/game/multiplayer/Together.h"

static Ch_04EnemyNineBullet* Thrown() {
    return Scenes::FindFirst<Ch_04EnemyNineBullet>();
}

// Returns how far the record turns towards a hero at this angle to its path, this many seconds
// after the throw.
static float TurnOfRecord(float degrees, float after = 0.8f) {
    Room room;
    SceneObject& hero = *room.Hero().object;
    hero.SetPosition({5.5f, 0, -9});
    auto* funkLao = room.Put<Chapter_04EnemyNine>("FunkLao", {5.5f, 0, 7}, false);
    funkLao->SetTarget(&hero);
    funkLao->StartAttack();
    REQUIRE(room.RunUntil([] { return Thrown() != nullptr; }) < 1);
    CHECK_FALSE(funkLao->_hat->IsActive());
    room.Run(after);
    CHECK(funkLao->_hat->IsActive());
    SceneObject& record = *Thrown()->object;
    Vector3 before = record.Forward();
    Vector3 offset = Quaternion::Euler(0, degrees, 0) * before * 4;
    hero.SetPosition((record.Position() + offset).Flat());
    room.Run(0.3f);
    REQUIRE(Thrown());
    return Angle(before, record.Forward());
}

TEST_CASE(
    "FunkLao's record follows a hero who steps aside, unless he is too far off or it is too late") {
    CHECK(TurnOfRecord(30) > 8);
    CHECK(TurnOfRecord(70) < 5);
    CHECK(TurnOfRecord(30, 2.1f) < 5);
}

TEST_CASE("A record without a target, because the partner has left, flies straight on") {
    Room room;
    room.Hero().object->SetPosition({1, 0, -9});
    auto* funkLao = room.Put<Chapter_04EnemyNine>("FunkLao", {5.5f, 0, 7}, false);
    funkLao->Shoot_AnimEvent();
    Vector3 place = Thrown()->object->Position();
    room.Run(0.8f);
    REQUIRE(Thrown());
    Vector3 direction = Thrown()->object->Position() - place;
    CHECK(direction.Length() > 2);
    CHECK(Angle(direction, funkLao->object->Forward()) < 1);
}

TEST_CASE("FunkLao's record follows the same player on both clients") {
    Together::Plan plan{{"Arena_Boss"}, {"FunkLao"}, 20};
    plan.turn = [](Together::Turn& turn) {
        auto* funkLao = Scenes::FindFirst<Chapter_04EnemyNine>();
        if (!Player::Instance || !funkLao) return;
        Player::Instance->Stats()->CurrentDamage = 0;
        if (turn.player == 0) funkLao->object->SetPosition({5.5f, 0, 5});
        float side = turn.player == 0 ? -1 : 1;
        bool isNearer = turn.frame / 300 % 2 == turn.player;
        // The players stay together until it flies, then step to opposite sides.
        Player::Instance->object->SetPosition(
            {5.5f + side * (Thrown() ? 4.0f : 0.5f), 0, isNearer ? -4.0f : -5.0f});
        if (!Thrown() || Thrown()->object->Position().z > 0) return;
        float direction = Thrown()->object->Forward().x;
        turn.report = std::abs(direction) < 0.2f ? "on" : direction < 0 ? "left" : "right";
    };
    Together fight(plan);
    CHECK(fight.HistoryOf(0).find("left right") != std::string::npos);
    CHECK(fight.HistoryOf(0) == fight.HistoryOf(1));
}
