#include <doctest/doctest.h>

#include "engine/sound/SoundLog.h"
#include "engine/trees/BehaviourTree.h"
#include "game/combat/DamageControl.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/PlayerParameters.h"
#include "game/enemies/jungle/FireEnemy.h"
#include "tests/game/Fight.h"

TEST_CASE(
    "Pepper's breath burns a hero inside it, does not count as contact, and ends with Pepper") {
    Fight fight;
    Player& hero = fight.Hero();
    for (EnemyBehavior* enemy : fight.Enemies()) enemy->object->SetPosition({200, 0, 200});
    AdvanceFrames(60);
    hero.Stats()->CurrentHP = hero.Stats()->MaxHealth = 1000;
    hero.Stats()->DamageControl->ClearAllDamages();
    auto* pepper = Create(TemplateNamed<FireEnemy>("Pepper"), Vector3{5.5f, 0, 4});
    pepper->object->Get<BehaviourTree>()->SetEnabled(false);
    auto standAhead = [&](float metres) {
        hero.object->SetPosition(pepper->object->Position() + pepper->object->Forward() * metres);
    };
    auto isBurning = [&] { return hero.Stats()->DamageControl->ContainsDamage<BlazeDamage>(); };
    standAhead(2.5f);
    AdvanceFrames(30);
    CHECK_FALSE(isBurning());
    pepper->FireAttackAnim();
    for (int frame = 0; frame < 60 && !isBurning(); ++frame) {
        standAhead(2.5f);
        AdvanceFrame();
    }
    CHECK(isBurning());
    CHECK_FALSE(hero.CollisionResistance);
    standAhead(-3);
    AdvanceFrames(180);
    int healthLeft = hero.Stats()->CurrentHP;
    CHECK(healthLeft < 1000);

    for (bool dies : {false, true}) {
        CAPTURE(dies);
        pepper->FireAttackAnim();
        if (dies)
            pepper->Stats()->CurrentHP = 0;
        else
            pepper->SyncStopPepperAttack();  // before the flames appear
        for (int frame = 0; frame < 40; ++frame) {
            standAhead(2.5f);
            AdvanceFrame();
        }
        CHECK_FALSE(isBurning());
        CHECK(hero.Stats()->CurrentHP == healthLeft);
    }
}

TEST_CASE(
    "A walking enemy goes straight to a free tile, or stays on its own if it has nowhere to go") {
    Fight fight;
    LevelToMatrix& grid = *LevelToMatrix::Instance;
    auto* walker = dynamic_cast<MatrixMovingEnemies*>(fight.Enemies()[0]);
    REQUIRE(walker);
    for (int i = 0; i < 200; ++i) {
        Vector3 from = walker->object->Position();
        Vector3 to = walker->CalculateDestination(2, 5, OverObstacleMove::No);
        Tile tile = grid.TileAt(to), own = grid.TileAt(from);
        CHECK(grid.CheckIfTileAvailable(tile.row, tile.col, OverObstacleMove::No));
        CHECK((tile.row == own.row) != (tile.col == own.col));
        CHECK(std::abs(tile.row - own.row) + std::abs(tile.col - own.col) <= 4);
        walker->object->SetPosition(to);
    }
    Vector3 place = walker->object->Position();
    CHECK(walker->CalculateDestination(0, 1, OverObstacleMove::No).Flat() ==
          grid.GetMatrixTransformation(grid.TileAt(place).row, grid.TileAt(place).col).Flat());
}

TEST_CASE("A chase reaches the hero in two straight lines, or stops after the maximum distance") {
    Fight fight;
    auto* walker = dynamic_cast<MatrixMovingEnemies*>(fight.Enemies()[0]);
    SceneObject& hero = *fight.Hero().object;
    hero.SetPosition({8.5f, 0, -3.5f});
    walker->object->SetPosition({1.5f, 0, 8.5f});
    for (Vector3 expected : {Vector3{1.5f, 0, -3.5f}, hero.Position()}) {
        Vector3 next = walker->CalculateChaseDestination(hero, 12, OverObstacleMove::No);
        CHECK(Distance(next, expected) < 0.1f);
        walker->object->SetPosition(next);
    }
    hero.SetPosition({1.5f, 0, -3.5f});
    CHECK(Distance(walker->CalculateChaseDestination(hero, 3, OverObstacleMove::No),
                   {5.5f, 0, -3.5f}) < 0.1f);
}
