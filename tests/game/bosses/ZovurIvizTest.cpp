#include <doctest/doctest.h>

#include <map>

#include "game/bosses/desert/QueenVezeBoss.h"
#include "game/combat/Arena.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/desert/SwarmEnemy.h"
#include "tests/game/bosses/BossFight.h"

using enum QueenVezeAttackTypes;

TEST_CASE("Zovur Iviz fires at most two volleys in a row, and never repeats a swarm") {
    BossFight fight("ZovurIviz");
    auto* queen = static_cast<QueenVezeBoss*>(fight.enemy.Get());
    std::string attacks;
    bool wasAttacking = false;
    while (attacks.size() < 40) {
        queen->Stats()->CurrentHP = queen->Stats()->MaxHealth;
        fight.Hero().Stats()->CurrentHP = fight.Hero().Stats()->MaxHealth;
        for (SwarmEnemy* veze : Scenes::FindAll<SwarmEnemy>()) veze->Stats()->CurrentHP = 0;
        AdvanceFrame();
        if (!std::exchange(wasAttacking, queen->StartAttacking) && queen->StartAttacking)
            attacks += "BSC"[int(queen->AttackType)];
    }
    CAPTURE(attacks);
    for (const char* never : {"BBB", "SS", "CC"}) CHECK(attacks.find(never) == std::string::npos);
    for (char kind : {'B', 'S', 'C'}) CHECK(attacks.find(kind) != std::string::npos);
}

static std::vector<SwarmEnemy*> Brood() {
    return Scenes::FindAll<SwarmEnemy>();
}

TEST_CASE("Zovur Iviz flings her brood away") {
    BossFight fight("ZovurIviz");
    auto* queen = static_cast<QueenVezeBoss*>(fight.enemy.Get());
    queen->BehaviourTree->SetEnabled(false);
    fight.Hero().object->SetActive(false);  // he would shoot them
    queen->AttackType = SwarmAttack;
    queen->StartAttack();
    REQUIRE(fight.RunUntil([] { return !Brood().empty(); }, 2) < 2);
    std::map<SwarmEnemy*, Vector3> positions;
    for (SwarmEnemy* veze : Brood()) positions[veze] = veze->object->Position();
    CHECK(positions.size() == 3);
    fight.Run(0.35f);
    for (auto& [veze, position] : positions)
        CHECK(Distance(veze->object->Position(), position) > 2);
}

TEST_CASE("Zovur Iviz's brood waits at its markers, and the stage lasts until it is dead too") {
    BossFight fight("ZovurIviz");
    auto* queen = static_cast<QueenVezeBoss*>(fight.enemy.Get());
    queen->BehaviourTree->SetEnabled(false);
    fight.Hero().Stats()->CurrentDamage = 0;
    fight.Hero().object->SetPosition({5.5f, 0, 0});
    queen->AttackType = SpawnSwarmAttack;
    queen->StartAttack();
    fight.Run(0.3f);
    std::vector<Vector3> markers;
    for (DangerSign* marker : Scenes::FindAll<DangerSign>())
        markers.push_back(marker->object->Position().Flat());
    CHECK(markers.size() == 4);
    REQUIRE(fight.RunUntil([] { return !Brood().empty(); }, 1) < 1);
    REQUIRE(Brood().size() == 4);
    auto areAtMarkers = [&](float maxDistance) {
        return std::ranges::all_of(Brood(), [&](SwarmEnemy* veze) {
            Vector3 position = veze->object->Position();
            return std::ranges::any_of(
                markers, [&](Vector3 marker) { return Distance(marker, position) < maxDistance; });
        });
    };
    CHECK(areAtMarkers(0.2f));
    for (SwarmEnemy* veze : Brood()) CHECK(fight.Stage().EnemyDictionary.Has(veze->object));
    fight.Run(3);
    CHECK(areAtMarkers(2));

    // One that is dying when others spawn does not rejoin the fight.
    fight.Run(0.2f);
    SwarmEnemy* dying = Brood()[0];
    dying->Stats()->CurrentHP = 0;
    AdvanceFrame();
    queen->SyncQueenInstantiation();
    CHECK(dying->Stats()->CurrentHP == 0);
    CHECK_FALSE(fight.Stage().EnemyDictionary.Has(dying->object));

    queen->Stats()->CurrentHP = 0;
    fight.Run(4);
    CHECK_FALSE(fight.enemy);
    CHECK_FALSE(fight.Stage().EndStageFlag);
    for (SwarmEnemy* veze : Brood()) veze->Stats()->CurrentHP = 0;
    CHECK(fight.RunUntil([&] { return fight.Stage().EndStageFlag; }, 4) < 4);
}
