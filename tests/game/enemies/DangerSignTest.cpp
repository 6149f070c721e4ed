#include "game/enemies/core/DangerSign.h"

#include <doctest/doctest.h>

#include "tests/game/Room.h"

static DangerSign* Lay(const char* kind, float seconds, SceneObject& cause) {
    return DangerSign::Lay(TemplateNamed<DangerSign>(kind), {3, 1, 3}, seconds, cause);
}

TEST_CASE("A marker fills on time, waits in pauses and while its enemy is frozen, and disappears") {
    Room room;
    EnemyBehavior* enemy = room.Put("Beety", {8, 0, 3}, false);
    Ref<DangerSign> marker = Lay("DangerRing", 1, *enemy->object);
    auto filled = [&] { return marker->object->FindChild("Disc")->LocalScale().x; };
    CHECK(marker->object->Position() == Vector3{3, 0, 3});
    CHECK(filled() == 0);
    room.Run(0.5f);
    CHECK(filled() == doctest::Approx(0.5f).epsilon(0.1));
    room.Pause(true);
    room.Run(1);
    room.Pause(false);
    enemy->Stats()->State = CharacterState::Stun;
    room.Run(1);
    CHECK(marker->TimeLeft() == doctest::Approx(0.5f).epsilon(0.1));
    enemy->Stats()->State = CharacterState::Move;
    CHECK(room.RunUntil([&] { return !marker; }) == doctest::Approx(0.5f).epsilon(0.1));
}

TEST_CASE("A marker disappears when the attack comes, or stays for as long as the danger lasts") {
    Room room;
    SceneObject* stone = Scenes::NewObject("stone");
    Ref<DangerSign> marker = Lay("LandingMarker", 1, *stone),
                    lasting = Lay("DangerLine", 1, *stone);
    lasting->Lasts = 1;
    room.Run(1.5f);
    CHECK_FALSE(marker);
    REQUIRE(lasting);
    CHECK(lasting->TimeLeft() == 0);
    stone->Destroy();
    AdvanceFrames(2);
    CHECK_FALSE(lasting);
}

TEST_CASE("A marker knows which positions it covers, even after growing and turning") {
    Room room;
    DangerSign *ring = Lay("DangerRing", 1, *room.Hero().object),
               *line = Lay("DangerLine", 1, *room.Hero().object);
    ring->SetRadius(2);
    CHECK(ring->Covers({4.9f, 0, 3}));
    CHECK_FALSE(ring->Covers({5.1f, 0, 3}));
    line->SetStrip(1, 2);
    line->StretchTo({7, 0, 3});
    CHECK(line->Covers({6.9f, 0, 3.4f}));
    CHECK_FALSE(line->Covers({7.1f, 0, 3}));
    CHECK_FALSE(line->Covers({6, 0, 3.6f}));
    CHECK(line->Covers({6, 0, 3.6f}, 0.2f));
    SceneObject* giant = Scenes::NewObject("giant");
    giant->SetLocalScale({2, 2, 2});
    line->object->SetParent(giant);
    line->StretchTo({7, 0, 3});
    CHECK(line->Length() == doctest::Approx(4));
}
