#include <doctest/doctest.h>

#include "engine/navigation/Agent.h"
#include "game/GameSettings.h"
#include "game/bosses/jungle/EnemySpliter.h"
#include "game/economy/pickups/CoinSpawnPlace.h"
#include "tests/game/bosses/BossFight.h"
#include "tests/standins/RelayParty.h"

static std::vector<EnemyBehavior*> Dolls(int wave) {
    std::vector<EnemyBehavior*> dolls;
    for (SplitDamageControl* doll : Scenes::FindAll<SplitDamageControl>())
        if (doll->SplitWave == wave) dolls.push_back(doll->object->Get<EnemyBehavior>());
    return dolls;
}

TEST_CASE("The nesting doll loses the health its children lose, and dies with the last of them") {
    BossFight fight("NestingDoll");
    AdvanceFrames(2);
    const int fullHealth = 7000;
    EnemyParameters& boss = *fight.enemy->Stats();
    REQUIRE(boss.MaxHealth == fullHealth);
    std::vector<EnemyBehavior*> large = Dolls(0);
    REQUIRE(large.size() == 1);
    CHECK(large[0]->Stats()->MaxHealth == 2520);
    CHECK(fight.Stage().EnemyDictionary.Has(large[0]->object));
    large[0]->Stats()->CurrentHP -= 500;
    AdvanceFrame();
    CHECK(boss.CurrentHP == fullHealth - 500);
    large[0]->Stats()->CurrentHP += 100;  // healing a doll does not heal the boss
    AdvanceFrame();
    CHECK(boss.CurrentHP == fullHealth - 500);
    CHECK(fight.Hero().ClossestEnemy == large[0]->object);  // not the boss, which is there too
    Vector3 position = large[0]->object->Position();
    large[0]->Stats()->CurrentHP = -300;  // the boss loses only what the doll had left
    AdvanceFrames(2);
    CHECK(boss.CurrentHP == fullHealth - 500 - 2120);
    std::vector<EnemyBehavior*> normal = Dolls(1);
    REQUIRE(normal.size() == 2);
    CHECK(normal[1]->Stats()->MaxHealth == 1120);
    for (EnemyBehavior* doll : normal)  // they jump out in all directions
        CHECK(Distance(doll->object->Position(), position) == doctest::Approx(0.9f).epsilon(0.1));
    normal[0]->object->Destroy();  // removed, not shot
    normal[1]->Stats()->CurrentHP = 0;
    AdvanceFrames(2);
    std::vector<EnemyBehavior*> small = Dolls(2);
    REQUIRE(small.size() == 4);
    CHECK(fight.enemy);
    position = {2, 0, -6};
    small[3]->object->SetPosition(position);
    for (EnemyBehavior* doll : small) doll->Stats()->CurrentHP = 0;
    AdvanceFrames(4);
    CHECK_FALSE(fight.enemy);
    for (CoinSpawnPlace* coins : Scenes::FindAll<CoinSpawnPlace>())
        if (coins->_layer == Parameters::BossLayer)
            CHECK(Distance(coins->object->Position(), position) < 0.5f);
    CHECK(fight.RunUntil([&] { return fight.Stage().EndStageFlag; }) < 2);
}

TEST_CASE("A nesting doll does not lose health twice after the host has left") {
    BossFight fight("NestingDoll");
    AdvanceFrames(2);
    EnemyParameters &boss = *fight.enemy->Stats(), &doll = *Dolls(0).at(0)->Stats();
    RelayParty party;
    RealtimeService::Instance = &party.InviteToJoin(party.InviteHost()).client;
    GameSettings::GameState = GameState::Multiplayer;
    doll.CurrentHP -= 500;
    AdvanceFrame();
    CHECK(boss.CurrentHP == boss.MaxHealth);  // the master client sends its health
    boss.CurrentHP -= 500;
    GameSettings::GameState = GameState::SinglePlayer;
    AdvanceFrame();
    CHECK(boss.CurrentHP == boss.MaxHealth - 500);
    RealtimeService::Instance = nullptr;
}

TEST_CASE("A nesting doll can still be beaten if the host leaves at the moment a child breaks") {
    BossFight fight("NestingDoll");
    AdvanceFrames(2);
    RelayParty party;
    RealtimeService::Instance = &party.InviteToJoin(party.InviteHost()).client;
    for (int wave : {0, 1, 2}) {
        GameSettings::GameState = GameState::Multiplayer;
        for (EnemyBehavior* doll : Dolls(wave)) doll->Stats()->CurrentHP = 0;
        AdvanceFrames(3);
        GameSettings::GameState = GameState::SinglePlayer;
        AdvanceFrames(3);
        CHECK(Dolls(wave).empty());
    }
    CHECK_FALSE(fight.enemy);
    RealtimeService::Instance = nullptr;
}

TEST_CASE("A nesting doll's children join the fight even if they arrive together with it") {
    Room room;
    RelayParty party;
    RealtimeService::Instance = &party.InviteToJoin(party.InviteHost()).client;
    GameSettings::GameState = GameState::Multiplayer;
    Create(TemplateNamed<EnemyBehavior>("NestingDoll"), Vector3{5, 0, 4});
    auto* child = Create(TemplateNamed<EnemyBehavior>("LargeDoll"), Vector3{5, 0, 4});
    AdvanceFrame();
    CHECK(room.Stage().EnemyDictionary.Has(child->object));
    GameSettings::GameState = GameState::SinglePlayer;
    RealtimeService::Instance = nullptr;
}

TEST_CASE("Leaving a nesting doll's room does not release the smaller dolls") {
    BossFight fight("NestingDoll");
    AdvanceFrames(2);
    CHECK(Dolls(0).size() == 1);
    Scenes::Load("MenuScene");
    AdvanceFrames(3);
    CHECK(Scenes::FindAll<SplitDamageControl>().empty());
}

TEST_CASE("A player who shoots and sidesteps can beat the nesting doll") {
    BossFight fight("NestingDoll");
    float fastest = 0;  // speed of the large doll, which walks at 3.6
    float length = fight.Play([&] {
        for (EnemyBehavior* doll : Dolls(0))
            fastest = std::max(fastest, doll->object->Get<Agent>()->velocity.Length());
    });
    CHECK(length > 20);
    CHECK(length < 90);
    CHECK(fastest > 5);
}
