#include <doctest/doctest.h>

#include <map>

#include "game/bosses/snow/Chapter_03BomberBossEnemy.h"
#include "game/combat/Arena.h"
#include "game/enemies/core/DangerSign.h"
#include "tests/game/bosses/BossFight.h"

TEST_CASE("Big Rovir fires five rockets that all split the same way, or two salvos of three") {
    using enum Chapter_03BomberBossAttackTypes;
    BossFight fight("RovirBoss");
    fight.player.standsStill = true;
    Vector3 hero{0.6f, 0, -9.4f};  // in a corner, so that walls get in the way
    auto* rovir = static_cast<Chapter_03BomberBossEnemy*>(fight.enemy.Get());
    struct Attack {
        Chapter_03BomberBossAttackTypes type;
        std::string rockets;  // one letter per rocket: splits straight (S) or diagonally (D)
    };
    std::vector<Attack> attacks;
    std::vector<Ref<LobbedShot>> seen;
    bool wasAttacking = false;
    Vector3 landing;  // where the last rocket will land
    fight.Play([&] {
        if (!fight.enemy || fight.enemy->IsDead) return;
        fight.Hero().object->SetPosition(hero);
        if (!std::exchange(wasAttacking, rovir->StartAttacking) && rovir->StartAttacking)
            attacks.push_back({rovir->AttackType, ""});
        std::erase_if(seen, [](auto& shot) { return !shot; });
        for (LobbedShot* rocket : Scenes::FindAll<LobbedShot>()) {
            if (std::ranges::count(seen, Ref(rocket)) > 0) continue;
            seen.push_back(rocket);
            bool isStraight = rocket->object->FindChild("Body/RedBand")->IsActive();
            attacks.back().rockets += isStraight ? 'S' : 'D';
            Vector3 before = std::exchange(landing, rocket->GetDestination());
            CHECK(Arena(0.99f).Has(landing));
            bool isFirstOfSalvo = attacks.back().rockets.size() % 3 == 1;
            if (rovir->AttackType == DoubleAttack && !isFirstOfSalvo)
                CHECK(Distance(landing, before) > 0.3f);
        }
    });
    REQUIRE(attacks.size() > 4);
    attacks.pop_back();  // cut short by his death
    std::map<Chapter_03BomberBossAttackTypes, std::string> rockets{
        {RandomBulletsStraightAttack, "SSSSS"},
        {RandomBulletsDiagonalAttack, "DDDDD"},
        {DoubleAttack, "SSSDDD"}};
    for (const Attack& attack : attacks) CHECK(attack.rockets == rockets[attack.type]);
}

TEST_CASE("Big Rovir's rockets split into four on the ground, but not if they hit a player first") {
    Room room;
    room.Hero().object->SetPosition({8, 0, 0});
    auto* rovir = room.Put<Chapter_03BomberBossEnemy>("RovirBoss", {5.5f, 0, 6}, false);
    auto pieces = [] { return Scenes::FindAll<Chapter_03BomberBossSprayingBullet>(); };
    auto isGone = [] { return !Scenes::FindFirst<LobbedShot>(); };
    for (bool isStraight : {true, false}) {
        rovir->SyncBomberBossParabolRocket({3, 2, 5}, {3, 0, -4}, isStraight);
        AdvanceFrame();
        Vector3 markedDirection =
            Scenes::FindFirst<DangerSign>()->object->FindChild("Ways")->Forward();
        REQUIRE(room.RunUntil(isGone, 4) < 4);
        REQUIRE(pieces().size() == 4);
        CHECK(std::ranges::any_of(pieces(), [&](auto* piece) {
            return Distance(piece->object->Forward(), markedDirection) < 0.1f;
        }));
        for (auto* piece : pieces()) {
            Vector3 direction = piece->object->Forward();
            bool isAcross = std::abs(direction.x * direction.z) < 0.01f;
            CHECK(isAcross == isStraight);
            piece->object->Destroy();
        }
        AdvanceFrame();
    }
    rovir->SyncBomberBossParabolRocket({8, 2, 5}, {8, 0, -0.5f}, true);
    REQUIRE(room.RunUntil(isGone, 4) < 4);
    CHECK(pieces().empty());
}
