#include <doctest/doctest.h>

#include "game/bosses/city/Chapter_04BossThree.h"
#include "game/combat/Arena.h"
#include "game/enemies/core/Spinning.h"
#include "tests/game/bosses/BossFight.h"

using enum Ch_04BossThreeAttackTypes;

static auto Saws() {
    return Scenes::FindAll<EnemyShot>();
}

TEST_CASE("Sawtooth never uses the same saw attack twice in a row, and no saw is left afterwards") {
    BossFight fight("CityBossThree");
    fight.player.standsStill = true;
    auto* boss = static_cast<Chapter_04BossThree*>(fight.enemy.Get());
    struct Attack {
        Ch_04BossThreeAttackTypes type;
        size_t saws = 0;
    };
    std::vector<Attack> attacks;
    std::vector<Ref<EnemyShot>> seen;
    bool wasAttacking = false;
    fight.Play([&] {
        if (!fight.enemy || fight.enemy->IsDead) return;
        if (!std::exchange(wasAttacking, boss->StartAttacking) && boss->StartAttacking)
            attacks.push_back({boss->AttackType});
        std::erase_if(seen, [](auto& saw) { return !saw; });
        for (EnemyShot* saw : Saws()) {
            if (std::ranges::count(seen, Ref(saw)) > 0) continue;
            seen.push_back(saw);
            ++attacks.back().saws;
            Vector3 ahead = boss->object->Forward(), direction = saw->object->Forward();
            if (attacks.back().type == ForwardAttack) CHECK(Angle(ahead, direction) < 10.1f);
        }
    });
    REQUIRE(attacks.size() > 4);
    attacks.pop_back();  // cut short by his death
    const size_t saws[]{8, 5, 6};
    for (size_t i = 0; i < attacks.size(); ++i) {
        CHECK(attacks[i].saws == saws[size_t(attacks[i].type)]);
        if (i > 0) CHECK(attacks[i].type != attacks[i - 1].type);
    }
    CHECK(fight.RunUntil([] { return Saws().empty(); }, 5) < 5);
}

TEST_CASE("Sawtooth's hand stays empty for a while after the last of the saws he throws ahead") {
    Room room({}, "Arena_Boss");
    auto* boss = room.Put<Chapter_04BossThree>("CityBossThree", {5.5f, 0, 5}, false);
    boss->AttackType = ForwardAttack;
    boss->StartAttack();
    REQUIRE(room.RunUntil([&] { return !boss->StartAttacking; }) < 5);
    SceneObject* held = boss->object->FindChild("ArmRight/Boomerang");
    REQUIRE(held);
    room.Run(0.4f);
    CHECK_FALSE(held->IsActive());
    room.Run(0.6f);
    CHECK(held->IsActive());
}

TEST_CASE("Sawtooth turns after a player who steps aside while he throws saws ahead") {
    Room room({}, "Arena_Boss");
    SceneObject& hero = *room.Hero().object;
    auto* boss = room.Put<Chapter_04BossThree>("CityBossThree", {5.5f, 0, 5}, false);
    boss->SetTarget(&hero);
    boss->AttackType = ForwardAttack;
    boss->StartAttack();
    hero.SetPosition({1, 0, 0});
    REQUIRE(room.RunUntil([&] { return !boss->StartAttacking; }) < 5);
    Vector3 direction = hero.Position() - boss->object->Position();
    CHECK(Angle(Saws().back()->object->Forward(), direction) < 12);
}

TEST_CASE("Sawtooth's lobbed saws land along the walls, apart from each other") {
    Room room({}, "Arena_Boss");
    auto* boss = room.Put<Chapter_04BossThree>("CityBossThree", {5.5f, 0, 3}, false);
    for (int i = 0; i < 10; ++i) {
        boss->StartAttack();
        boss->PowerUpAttack_AnimEvent();
        std::vector<Vector3> positions;
        for (auto* saw : Scenes::FindAll<Ch_04BossThreeDropedBullet>()) {
            Vector3 position = saw->GetDestination();
            CHECK(Arena(0.49f).Has(position));
            CHECK_FALSE(Arena(0.51f).Has(position));
            for (Vector3 other : positions) CHECK(Distance(position, other) > 2);
            positions.push_back(position);
            saw->object->Destroy();
        }
        REQUIRE(positions.size() == 6);
    }
}

TEST_CASE(
    "A saw stuck in the ground flies back to Sawtooth later, or ends at a wall if he is gone") {
    struct Case {
        float delay;
        bool isAlone;
    };
    for (auto [delay, isAlone] : {Case{3, false}, Case{0.1f, false}, Case{3, true}}) {
        CAPTURE(delay);
        CAPTURE(isAlone);
        Room room({}, "Arena_Boss");
        room.Hero().object->SetPosition({1, 0, -9});
        auto* boss = room.Put<Chapter_04BossThree>("CityBossThree", {5.5f, 0, 5}, false);
        Vector3 position{10.5f, 0, 1};
        boss->SyncPowerUpAttack(position);
        Ref<Ch_04BossThreeDropedBullet> saw = Scenes::FindFirst<Ch_04BossThreeDropedBullet>();
        saw->DelayToStartMove = delay;
        auto isDown = [&] { return Distance(saw->object->Position(), position) < 0.6f; };
        float flight = room.RunUntil(isDown, 3);
        REQUIRE(flight < 3);
        room.Run(0.1f);
        CHECK(saw->IsMoving() == (delay < flight));
        CHECK(saw->object->Position().y == doctest::Approx(0.5f));
        if (isAlone) boss->object->Destroy();
        if (!isAlone && delay > flight) {  // it spins for a moment before it moves off
            CHECK_FALSE(saw->RotatingObject->IsEnabled());
            room.RunUntil([&] { return saw->RotatingObject->IsEnabled(); });
            CHECK(room.RunUntil([&] { return saw->IsMoving(); }) > 0.4f);
        }
        CHECK(room.RunUntil([&] { return !saw; }, 6) < 6);
    }
}
