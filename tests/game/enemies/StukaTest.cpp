#include <doctest/doctest.h>

#include "game/GameSettings.h"
#include "game/enemies/city/Chapter_04EnemyThree.h"
#include "tests/game/Room.h"
#include "tests/game/multiplayer/Together.h"

namespace {
// Places a Stuka that is just beginning a dive at the hero.
Chapter_04EnemyThree& PutDiving(const Room& room, Vector3 position, Vector3 hero) {
    room.Hero().object->SetPosition(hero);
    auto* stuka = room.Put<Chapter_04EnemyThree>("Stuka", position, false);
    stuka->BehaviourTree = nullptr;  // shared runs would enable it again
    stuka->object->SetRotation(Quaternion::Look(hero - position));
    stuka->SetTarget(room.Hero().object);
    stuka->SetMovementSpeed(5.5f);
    stuka->StartAttack();
    return *stuka;
}
size_t Shots() {
    return Scenes::FindAll<Ch_04EnemyThreeBullet>().size();
}
}  // namespace

TEST_CASE(
    "A Stuka hangs in the air, then dives straight on and shoots only at a hero ahead of it") {
    for (bool stepsAside : {false, true}) {
        CAPTURE(stepsAside);
        Room room;
        Vector3 from{5.5f, 0, 5};
        SceneObject& stuka = *PutDiving(room, from, {5.5f, 0, 0}).object;
        room.Run(0.35f);
        CHECK(stuka.Position() == from);
        if (stepsAside) room.Hero().object->SetPosition({1, 0, 5});
        room.Run(0.3f);
        CHECK(Shots() == (stepsAside ? 0 : 1));
        room.Run(0.5f);
        CHECK(stuka.Position().z < 2);
        CHECK(stuka.Position().x == doctest::Approx(5.5f));
    }
}

TEST_CASE("A Stuka's shot starts out level and lands where it was aimed, not far beyond") {
    Room room;
    room.Hero().object->SetPosition({1, 0, -9});
    Vector3 position{5.5f, 0, -1};
    auto& stuka = *room.Put<Chapter_04EnemyThree>("Stuka", {5.5f, 0, 4}, false);
    stuka.InstantiateBullet(stuka.SpawnPos->Position(), position);
    Ref<Ch_04EnemyThreeBullet> shot = Scenes::FindFirst<Ch_04EnemyThreeBullet>();
    AdvanceFrames(3);
    CHECK(shot->object->Position().y > 0.95f);
    Vector3 last;
    room.RunUntil([&] {
        if (shot) last = shot->object->Position();
        return !shot;
    });
    CHECK(Distance(last.Flat(), position) < 1.5f);
}

TEST_CASE(
    "A Stuka that dives into the wall stops shooting and turns back; in shared runs it waits") {
    for (GameState state : {GameState::SinglePlayer, GameState::Multiplayer}) {
        CAPTURE(int(state));
        Room room;
        auto& stuka = PutDiving(room, {2, 0, 4}, {0.5f, 0, 4});
        GameSettings::GameState = state;
        REQUIRE(room.RunUntil([&] { return stuka.HasHitWall(); }) < 1.5f);
        float x = stuka.object->Position().x;
        for (Projectile* shot : Scenes::FindAll<Projectile>()) shot->object->Destroy();
        REQUIRE(room.RunUntil([&] { return !stuka.HasHitWall(); }) < 1);
        CHECK(Shots() == 0);
        CHECK_FALSE(stuka.StartAttacking);
        bool hasMoved = stuka.object->Position().x > x + 0.3f;
        CHECK(hasMoved == (state == GameState::SinglePlayer));
    }
}

TEST_CASE("After a pause, a Stuka hangs in the air again before it continues its dive") {
    Room room;
    auto* stuka = room.Put<Chapter_04EnemyThree>("Stuka", {5.5f, 0, 6});
    room.Hero().object->SetPosition({5.5f, 0, -3});
    REQUIRE(room.RunUntil([&] { return stuka->StartAttacking; }) < 5);
    room.Run(0.45f);  // until it is about to shoot
    room.Pause(true);
    room.Run(0.5f);
    room.Pause(false);
    room.Run(0.1f);
    Vector3 position = stuka->object->Position();
    room.Run(0.2f);
    CHECK(stuka->StartAttacking);
    CHECK(Distance(stuka->object->Position(), position) < 0.01f);
    CHECK(Shots() == 0);
}

TEST_CASE("The partner sees a Stuka hang in the air and dive too") {
    Together::Plan plan{{"Arena_Boss"}, {"Stuka"}, 8};
    plan.turn = [](Together::Turn& turn) {
        auto* stuka = Scenes::FindFirst<Chapter_04EnemyThree>();
        if (!stuka || !Player::Instance) return;
        Player::Instance->Stats()->CurrentDamage = 0;
        float lean = stuka->BodyToRotate->Forward().y;
        turn.report = lean > 0.2f ? "hangs" : lean < -0.2f ? "dives" : "flies";
    };
    Together fight(plan);
    for (int player : {0, 1})
        CHECK(
            fight.HistoryOf(player).starts_with("Arena_Boss flies hangs flies dives flies hangs "));
}
