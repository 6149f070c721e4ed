#include <doctest/doctest.h>

#include "game/enemies/city/Chapter_04EnemyNine.h"
#include "tests/game/Room.h"

static Ch_04EnemyNineBullet* Thrown() {
    return Scenes::FindFirst<Ch_04EnemyNineBullet>();
}

// How far it turns after somebody who is suddenly so many degrees beside its way.
static float TurnOfRecord(float degrees) {
    Room room;
    SceneObject& hero = *room.Hero().object;
    hero.SetPosition({5.5f, 0, -6});
    auto* funkLao = room.Put<Chapter_04EnemyNine>("FunkLao", {5.5f, 0, 7}, false);
    funkLao->SetTarget(&hero);
    funkLao->StartAttack();
    REQUIRE(room.RunUntil([] { return Thrown() != nullptr; }) < 1);
    CHECK_FALSE(funkLao->_hat->IsActive());
    room.Run(0.8f);
    CHECK(funkLao->_hat->IsActive());
    SceneObject& record = *Thrown()->object;
    Vector3 before = record.Forward();
    Vector3 aside = Quaternion::Euler(0, degrees, 0) * before * 4;
    hero.SetPosition((record.Position() + aside).Flat());
    room.Run(0.3f);
    REQUIRE(Thrown());
    return Angle(before, record.Forward());
}

TEST_CASE("FunkLao's record follows who steps aside, until that is too far") {
    CHECK(TurnOfRecord(30) > 8);
    CHECK(TurnOfRecord(70) < 5);
}

TEST_CASE("A record that is for nobody, since the partner's game has left, flies straight on") {
    Room room;
    room.Hero().object->SetPosition({1, 0, -9});
    auto* funkLao = room.Put<Chapter_04EnemyNine>("FunkLao", {5.5f, 0, 7}, false);
    funkLao->Shoot_AnimEvent();
    Vector3 place = Thrown()->object->Position();
    room.Run(0.8f);
    REQUIRE(Thrown());
    Vector3 way = Thrown()->object->Position() - place;
    CHECK(way.Length() > 2);
    CHECK(Angle(way, funkLao->object->Forward()) < 1);
}
