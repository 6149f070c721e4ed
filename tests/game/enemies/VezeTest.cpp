#include <doctest/doctest.h>

#include "game/enemies/desert/SwarmEnemy.h"
#include "tests/game/Room.h"

TEST_CASE("Veze weaves towards the hero, flies straight once it is close, and stings him") {
    Room room;
    room.Hero().object->SetPosition({5.5f, 0, -6});
    room.Run(2);  // until the hero can be hurt
    Vector3 hero = room.Hero().object->Position();
    int health = room.HeroHealth();
    auto* veze = room.Put<SwarmEnemy>("Veze", {5.5f, 0, 6});
    float maxAngle = 0, maxAngleNear = 0;
    CHECK(room.RunUntil([&] {
        Vector3 position = veze->object->Position();
        float distance = Distance(position, hero),
              angle = Angle(veze->object->Forward(), (hero - position).Flat());
        if (distance > 3.5f) maxAngle = std::max(maxAngle, angle);
        if (distance < 1.5f && distance > 0.4f) maxAngleNear = std::max(maxAngleNear, angle);
        return distance <= 0.3f;
    }) < 8);
    CHECK(maxAngle > 10);
    CHECK(maxAngle <= veze->MaxAngleMax / 2 + 1);
    CHECK(maxAngleNear < 15);
    CHECK(room.HeroHealth() < health);
    Vector3 position = veze->object->Position();
    room.Run(0.5f);
    CHECK(veze->object->Position() == position);
}

TEST_CASE(
    "A waiting Veze hovers where it appeared until the hero comes close; a flung one flies on") {
    Room room;
    SceneObject& hero = *room.Hero().object;
    hero.SetPosition({5.5f, 0, -7});
    Vector3 start{2, 0, 5};
    auto* veze = room.Put<SwarmEnemy>("Veze", start);
    veze->SetWaiting();
    for (int i = 0; i < 300; ++i) {
        AdvanceFrame();
        CHECK(Distance(veze->object->Position(), start) < 3);
    }
    hero.SetPosition({5.5f, 0, 2});
    CHECK(room.RunUntil(
              [&] { return Distance(veze->object->Position(), hero.Position()) < 0.5f; }) < 4);

    auto* flung = room.Put<SwarmEnemy>("Veze", {8.5f, 0, 2});
    flung->object->SetRotation({});
    flung->StartFollow(true);
    room.Run(0.4f);
    CHECK(flung->object->Position().z > 5);
    CHECK(flung->object->Position().x == doctest::Approx(8.5f));
    room.Run(3);
    CHECK(Distance(flung->object->Position(), hero.Position()) < 3);

    auto* stopped = room.Put<SwarmEnemy>("Veze", {8.5f, 0, 2});
    stopped->object->SetRotation(Quaternion::Euler(0, 90, 0));
    stopped->TimeToStartFollow = 100;
    stopped->StartFollow(true);
    room.Run(3);  // a wall ends its flight too
    CHECK(Distance(stopped->object->Position(), hero.Position()) < 3);
}
