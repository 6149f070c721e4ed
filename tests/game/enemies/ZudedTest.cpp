#include <doctest/doctest.h>

#include "game/enemies/city/Chapter_04EnemyOne.h"
#include "game/enemies/core/SharedShots.h"
#include "tests/game/Room.h"

static Ch_04EnemyOneBullet* Ball() {
    return Scenes::FindFirst<Ch_04EnemyOneBullet>();
}
static std::vector<EnemyBullet*> Pieces() {
    return Scenes::FindAll<EnemyBullet>();
}

TEST_CASE("Zuded's ball bursts in flight, and each piece does as much damage as the ball") {
    Room room;
    Player& hero = room.Hero();
    hero.object->SetPosition({5.5f, 0, -9});
    room.Run(2);  // until the hero can be hurt
    Ref<Chapter_04EnemyOne> zuded = room.Put<Chapter_04EnemyOne>("Zuded");
    int damage = zuded->Stats()->CurrentDamage;
    REQUIRE(room.RunUntil([] { return Ball() != nullptr; }) < 8);
    Vector3 direction = (hero.object->Position() - zuded->object->Position()).Flat();
    CHECK(Angle(Ball()->object->Forward(), direction) < 1);
    zuded->object->Destroy();
    float flight = Ball()->TimeLimit;
    CHECK(room.RunUntil([] { return !Pieces().empty(); }) == doctest::Approx(flight).epsilon(0.05));
    CHECK_FALSE(Ball());
    REQUIRE(Pieces().size() == 5);
    int health = room.HeroHealth();
    hero.object->SetPosition(Pieces()[2]->object->Position().Flat());
    room.Run(0.1f);
    CHECK((health - room.HeroHealth()) % damage == 0);
    CHECK(room.HeroHealth() < health);
}

TEST_CASE("Zuded walks on after each shot") {
    Room room;
    auto* zuded = room.Put("Zuded");
    for (int shot = 0; shot < 2; ++shot) {
        REQUIRE(room.RunUntil([] { return Ball() != nullptr; }) < 8);
        Vector3 position = zuded->object->Position();
        CHECK(room.RunUntil([&] { return zuded->object->Position() != position && !Ball(); }) < 5);
    }
}

TEST_CASE("A ball that hits the hero before its time is up does not burst") {
    Room room;
    room.Run(2);
    auto* zuded = room.Put<Chapter_04EnemyOne>("Zuded", {5.5f, 0, 3}, false);
    int health = room.HeroHealth();
    zuded->InstantiateBullet(room.Hero().object->Position() + Vector3{0, 0.5f, 1.5f}, {0, 180, 0},
                             {0, 0, -1});
    CHECK(room.RunUntil([] { return !Ball(); }) < 0.5f);
    CHECK(health - room.HeroHealth() == zuded->Stats()->CurrentDamage);
    CHECK(Pieces().empty());
}
