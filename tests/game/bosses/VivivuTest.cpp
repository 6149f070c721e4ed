#include <doctest/doctest.h>

#include "game/bosses/desert/VivivuBoss.h"
#include "game/enemies/core/Arena.h"
#include "game/enemies/core/DangerSign.h"
#include "tests/game/Room.h"

// Who does one thing only, when a test tells her to.
static VivivuBoss* PutVivivu(Room& room, VivivuBossAttackTypes attack, Vector3 place) {
    auto* boss = room.Put<VivivuBoss>("Vivivu", place, false);
    room.Hero().Stats()->CurrentDamage = 0;
    boss->AttackType = attack;
    boss->StartAttack();
    return boss;
}

TEST_CASE("Whoever runs Vivivu finds her below the floor, and lets her burn up where a sign lies") {
    Room room({}, "Arena_Boss");
    auto* boss = PutVivivu(room, VivivuBossAttackTypes::OnPlayerPositionAttack, {5.5f, 0, 5});
    REQUIRE(room.RunUntil([&] { return boss->IsHidden; }) < 1);
    Vector3 before = boss->object->Position();
    boss->BehaviourTree->SetEnabled(true);
    Vector3 sign;
    float wait = room.RunUntil([&] {
        if (auto* lying = Scenes::FindFirst<DangerSign>()) sign = lying->object->Position();
        return !boss->IsHidden;
    });
    CHECK(wait > 0.6f);
    CHECK(wait < 1.5f);
    CHECK(Distance(boss->object->Position(), before) > 3);
    CHECK(Distance(boss->object->Position(), sign.Flat()) < 0.01f);
    auto tornadoes = [] { return Scenes::FindAll<VivivuRegularBullet>().size(); };
    CHECK(room.RunUntil([&] { return tornadoes() == 3; }) < 2);
}

TEST_CASE("Vivivu's tornadoes bounce off two walls and end at the third") {
    Room room({}, "Arena_Boss");
    room.Hero().object->SetPosition({1, 0, -9});
    Ref<SceneObject> tornado =
        Create(TemplateNamed("VivivuRegularBullet"), {5.5f, 0.5f, 4}, Quaternion::Euler(0, 70, 0));
    int bounces = 0;
    Vector3 way = tornado->Forward();
    float life = room.RunUntil([&] {
        if (!tornado) return true;
        Vector3 before = std::exchange(way, tornado->Forward());
        bounces += Angle(before, way) > 1;
        CHECK(Arena().Has(tornado->Position()));
        return false;
    });
    CHECK(life < 6);
    CHECK(bounces == 2);
}

TEST_CASE("Vivivu's wax comes down where somebody stands and elsewhere, and splits on the ground") {
    Room room({}, "Arena_Boss");
    PutVivivu(room, VivivuBossAttackTypes::SprayingBombAttack, {5.5f, 0, 5});
    auto drops = [] { return Scenes::FindAll<SprayingBombBullet>(); };
    REQUIRE(room.RunUntil([&] { return !drops().empty(); }) < 1.2f);
    std::vector<Vector3> places;
    for (SprayingBombBullet* drop : drops()) {
        for (Vector3 other : places) CHECK(Distance(drop->GetDestination(), other) > 2);
        places.push_back(drop->GetDestination());
    }
    REQUIRE(places.size() == 4);
    CHECK(places[0] == room.Hero().object->Position().Flat());
    std::vector<Ref<Projectile>> pieces;
    room.RunUntil([&] {
        for (Projectile* shot : Scenes::FindAll<Projectile>())
            if (!dynamic_cast<SprayingBombBullet*>(shot) &&
                std::ranges::count(pieces, Ref(shot)) == 0)
                pieces.push_back(shot);
        return drops().empty();
    });
    CHECK(pieces.size() == 12);  // one has hit the hero
}

TEST_CASE("Vivivu's breath sweeps from before her to her right, and nowhere else") {
    struct Case {
        float angle;  // from where she looks
        bool burns;
    };
    for (auto [angle, burns] : {Case{0, true}, {55, true}, {110, false}, {-65, false}}) {
        CAPTURE(angle);
        Room room({}, "Arena_Boss");
        auto* boss = PutVivivu(room, VivivuBossAttackTypes::FiringAttack, {5.5f, 0, 0});
        Quaternion way = boss->object->Rotation() * Quaternion::Euler(0, angle, 0);
        room.Hero().object->SetPosition(boss->object->Position() + way * Vector3{0, 0, 4});
        int health = room.HeroHealth();
        float wait = room.RunUntil([&] { return room.HeroHealth() < health; }, 5);
        CHECK((wait < 5) == burns);
        CHECK(wait > 1);
    }
}

TEST_CASE("Stones fly at somebody from three places, unless Vivivu is dead by then") {
    for (bool dies : {false, true}) {
        CAPTURE(dies);
        Room room({}, "Arena_Boss");
        auto* boss = PutVivivu(room, VivivuBossAttackTypes::DroperAttack, {5.5f, 0, 5});
        auto signs = [] { return Scenes::FindAll<DangerSign>(); };
        REQUIRE(room.RunUntil([&] { return !signs().empty(); }) < 1);
        CHECK(signs().size() == 3);
        AdvanceFrame();
        for (DangerSign* sign : signs()) CHECK(sign->Covers(room.Hero().object->Position()));
        if (dies) boss->Die();
        float wait = room.RunUntil([&] { return signs().empty(); });
        CHECK((wait < 0.1f) == dies);
        AdvanceFrames(2);
        CHECK(Scenes::FindAll<Projectile>().size() == (dies ? 0 : 3));
    }
}
