#include <doctest/doctest.h>

#include <map>

#include "game/GameSettings.h"
#include "game/bosses/snow/RockTrollBossEnemy.h"
#include "game/combat/Projectile.h"
#include "tests/game/bosses/BossFight.h"
#include "tests/standins/RelayParty.h"

TEST_CASE(
    "Ruz Averevar throws six stones, fires three rockets or spins; only the spin may repeat") {
    using enum RockTrollBossAttackTypes;
    BossFight fight("RuzAverevar");
    fight.Hero().Stats()->CurrentDamage /= 2;  // time for all attacks
    fight.player.standsStill = true;
    auto* ruz = static_cast<RockTrollBossEnemy*>(fight.enemy.Get());
    struct Attack {
        RockTrollBossAttackTypes type;
        std::map<std::string, int> shots;
    };
    std::vector<Attack> attacks;
    std::vector<Ref<Projectile>> seen;
    bool wasAttacking = false;
    fight.Play([&] {
        if (!fight.enemy || fight.enemy->IsDead) return;
        if (!std::exchange(wasAttacking, ruz->StartAttacking) && ruz->StartAttacking)
            attacks.push_back({ruz->AttackType, {}});
        std::erase_if(seen, [](auto& shot) { return !shot; });
        for (Projectile* shot : Scenes::FindAll<Projectile>()) {
            if (shot->GetOwner().Get() != ruz || std::ranges::count(seen, Ref(shot)) > 0) continue;
            seen.push_back(shot);
            ++attacks.back().shots[shot->object->name];
        }
    });
    REQUIRE(attacks.size() > 5);
    attacks.pop_back();  // cut short by his death
    std::map<RockTrollBossAttackTypes, int> times;
    for (size_t i = 0; i < attacks.size(); ++i) {
        auto& [type, shots] = attacks[i];
        ++times[type];
        CAPTURE(i);
        CHECK(shots.size() == 1);
        if (type == RapidAttack) CHECK(shots["RockTrollBossParabolBullet(Clone)"] == 6);
        if (type == RocketAttack) CHECK(shots["RockTrollBossRocketBullet(Clone)"] == 3);
        if (type == SpiralAttack) CHECK(shots["RockTrollBossSpiralBullet(Clone)"] > 20);
        if (i > 0 && type != SpiralAttack) CHECK(attacks[i - 1].type != type);
    }
    CHECK(times.size() == 3);
}

TEST_CASE("Ruz Averevar's rockets hit a player who stands still") {
    Room room({}, "Arena_Boss");
    auto* ruz = room.Put<RockTrollBossEnemy>("RuzAverevar", {5.5f, 0, 4}, false);
    room.Stage().InitializeLevelParameters();
    ruz->SetTarget(room.Hero().object);
    ruz->AttackType = RockTrollBossAttackTypes::RocketAttack;
    ruz->StartAttack();
    int health = room.HeroHealth();
    CHECK(room.RunUntil([&] { return room.HeroHealth() < health; }) < 8);
}

TEST_CASE("Ruz Averevar stops spinning if the host leaves in the middle of it") {
    Room room({}, "Arena_Boss");
    RelayParty party;
    RealtimeService::Instance = &party.InviteToJoin(party.InviteHost()).client;
    GameSettings::GameState = GameState::Multiplayer;
    auto* ruz = room.Put<RockTrollBossEnemy>("RuzAverevar", {5.5f, 0, 4}, false);
    SceneObject& trails = *ruz->object->FindChild("MeshGo/BodyToRotate/RockTrails");
    ruz->SyncRockTrollBossSpiralAttack(400, 0.1f, true);
    AdvanceFrame();
    CHECK(trails.IsActive());
    GameSettings::GameState = GameState::SinglePlayer;  // this client controls him now
    AdvanceFrame();
    CHECK_FALSE(trails.IsActive());
    RealtimeService::Instance = nullptr;
}
