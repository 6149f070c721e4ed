#include <doctest/doctest.h>

#include "engine/rendering/ParticleEffect.h"
#include "game/bosses/desert/VivivuBoss.h"
#include "game/combat/Arena.h"
#include "game/enemies/core/DangerSign.h"
#include "tests/game/Room.h"

// Places a Vivivu that makes only the given attack.
static VivivuBoss* PutVivivu(Room& room, VivivuBossAttackTypes attack, Vector3 position) {
    auto* boss = room.Put<VivivuBoss>("Vivivu", position, false);
    room.Hero().Stats()->CurrentDamage = 0;
    boss->AttackType = attack;
    boss->StartAttack();
    return boss;
}

TEST_CASE(
    "A client that takes over Vivivu while she is underground makes her reappear at a marker") {
    for (bool wasReappearing : {false, true}) {  // true: about to reappear when the host left
        CAPTURE(wasReappearing);
        Room room({}, "Arena_Boss");
        auto* boss = PutVivivu(room, VivivuBossAttackTypes::OnPlayerPositionAttack, {5.5f, 0, 5});
        REQUIRE(room.RunUntil([&] { return boss->IsHidden; }) < 1);
        if (wasReappearing) boss->Reappear();
        room.Run(0.5f);
        Vector3 before = boss->object->Position();
        SceneObject& hero = *room.Hero().object;
        hero.SetPosition(before);
        int health = room.HeroHealth();
        boss->BehaviourTree->SetEnabled(true);
        AdvanceFrame();
        Vector3 sign = Scenes::FindAll<DangerSign>().back()->object->Position().Flat();
        float wait = room.RunUntil([&] { return !boss->IsHidden; });
        CHECK(wait > 0.6f);
        CHECK(wait < 1.5f);
        CHECK(room.HeroHealth() == health);  // she does no damage while underground
        CHECK(Distance(boss->object->Position(), before) > 3);
        CHECK(Distance(boss->object->Position(), sign) < 0.01f);
        CHECK(Angle(boss->object->Forward(), hero.Position() - boss->object->Position()) < 1);
        auto tornadoes = [] { return Scenes::FindAll<VivivuRegularBullet>().size(); };
        CHECK(room.RunUntil([&] { return tornadoes() == 3; }) < 2);
    }
}

TEST_CASE("Vivivu's tornadoes bounce off two walls and end at the third") {
    Room room({}, "Arena_Boss");
    room.Hero().object->SetPosition({1, 0, -9});
    Ref<SceneObject> tornado =
        Create(TemplateNamed("VivivuRegularBullet"), {5.5f, 0.5f, 4}, Quaternion::Euler(0, 70, 0));
    int bounces = 0;
    Vector3 direction = tornado->Forward();
    float life = room.RunUntil([&] {
        if (!tornado) return true;
        Vector3 before = std::exchange(direction, tornado->Forward());
        bounces += Angle(before, direction) > 1;
        CHECK(Arena().Has(tornado->Position()));
        return false;
    });
    CHECK(life < 6);
    CHECK(bounces == 2);
}

TEST_CASE("Vivivu's wax lands on the player and elsewhere, and splits on the ground") {
    Room room({}, "Arena_Boss");
    PutVivivu(room, VivivuBossAttackTypes::SprayingBombAttack, {5.5f, 0, 5});
    auto drops = [] { return Scenes::FindAll<SprayingBombBullet>(); };
    REQUIRE(room.RunUntil([&] { return !drops().empty(); }) < 1.2f);
    std::vector<Vector3> positions;
    for (SprayingBombBullet* drop : drops()) {
        for (Vector3 other : positions) CHECK(Distance(drop->GetDestination(), other) > 2);
        positions.push_back(drop->GetDestination());
    }
    REQUIRE(positions.size() == 4);
    CHECK(positions[0] == room.Hero().object->Position().Flat());
    std::vector<Ref<Projectile>> pieces;
    room.RunUntil([&] {
        for (Projectile* shot : Scenes::FindAll<Projectile>())
            if (!dynamic_cast<SprayingBombBullet*>(shot) &&
                std::ranges::count(pieces, Ref(shot)) == 0)
                pieces.push_back(shot);
        return drops().empty();
    });
    CHECK(pieces.size() == 12);  // one has hit the hero instead of splitting
}

TEST_CASE("Vivivu's breath sweeps from straight ahead to her right, and nowhere else") {
    struct Case {
        float angle;  // from the direction she faces
        bool burns;
    };
    for (auto [angle, burns] : {Case{0, true}, {55, true}, {110, false}, {-65, false}}) {
        CAPTURE(angle);
        Room room({}, "Arena_Boss");
        auto* boss = PutVivivu(room, VivivuBossAttackTypes::FiringAttack, {5.5f, 0, 0});
        Quaternion direction = boss->object->Rotation() * Quaternion::Euler(0, angle, 0);
        room.Hero().object->SetPosition(boss->object->Position() + direction * Vector3{0, 0, 4});
        int health = room.HeroHealth();
        float wait = room.RunUntil([&] { return room.HeroHealth() < health; }, 5);
        CHECK((wait < 5) == burns);
        CHECK(wait > 1);
    }
}

TEST_CASE(
    "Vivivu's stones hit a player who stands still from three places, unless she dies first") {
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
        int hits = 0, health = room.HeroHealth();
        float markedTime = 0;
        for (int frame = 0; frame < 5 * 60; ++frame, AdvanceFrame()) {
            hits += room.HeroHealth() < std::exchange(health, room.HeroHealth());
            if (!signs().empty()) markedTime += FrameTime();
        }
        CHECK((markedTime < 0.1f) == dies);
        CHECK(hits == (dies ? 0 : 3));
    }
}

TEST_CASE("Vivivu's death is visible and ends her fire breath, whatever she was doing") {
    using enum VivivuBossAttackTypes;
    struct Case {
        VivivuBossAttackTypes attack;
        bool reappears;
    };
    for (auto [attack, reappears] : {Case{OnPlayerPositionAttack, false},
                                     {OnPlayerPositionAttack, true},
                                     {FiringAttack, false}}) {
        CAPTURE(int(attack));
        CAPTURE(reappears);
        Room room({}, "Arena_Boss");
        Ref<VivivuBoss> boss = PutVivivu(room, attack, {5.5f, 0, 5});
        auto& flames =
            *boss->object->FindChild("FiringPos/Breath")->GetInChildren<ParticleEffect>();
        REQUIRE(room.RunUntil([&] { return boss->IsHidden || flames.IsEmitting(); }, 3) < 3);
        if (reappears) boss->Reappear();
        room.Run(0.3f);
        boss->Stats()->CurrentHP = 0;
        AdvanceFrames(2);
        boss->SyncVivivuSounds(1);  // from a client on which she is still alive
        CHECK(boss->object->FindChild("VivivuBody")->IsActive());
        CHECK_FALSE(flames.IsEmitting());
        CHECK(room.RunUntil([&] { return !boss; }, 5) < 5);
    }
}
