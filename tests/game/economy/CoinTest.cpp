#include <doctest/doctest.h>

#include "engine/Describe.h"
#include "engine/Scenes.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/economy/pickups/CoinHUDAnimation.h"
#include "game/economy/pickups/CoinMergeControlNew.h"
#include "game/economy/pickups/CoinSpawnPlace.h"
#include "game/economy/pickups/CoinToCollect.h"
#include "game/economy/pickups/CoinsPerLevelControl.h"
#include "game/onboarding/TutorialManager.h"
#include "game/stage/SceneControl.h"
#include "tests/game/Fight.h"

namespace {
struct Budget {
    Budget(int levels, int base) {
        StartOver();
        GamesparksAuthenticationManager::GamesparksInitialized = true;
        GamesparksData::ChapterDataGS[1] = {};
        GameSettings::ChapterToPlayID = 2;
        GamesparksData::MapData::BaseCoinPerChapter = base;
        GamesparksData::MapData::CoinIncreasePerChapter = 30;
        SceneControl::LevelsToLoad.resize(size_t(levels));
        CoinsPerLevelControl::CalculateCoinsForThisSegment();
    }
    ~Budget() { StartOver(); }
    int Share(int level) {
        SceneControl::CurrentScene = level;
        return CoinsPerLevelControl::GetCoinsForThisLevel();
    }
};

// A fight in which only the test can kill.
struct LongFight : Fight {
    LongFight() {
        PreventLevelUps();  // coins do not move while a skill is being chosen
        Hero().InvincibilityStarActivated = true;
        for (EnemyBehavior* enemy : Enemies())
            enemy->Stats()->CurrentHP = enemy->Stats()->MaxHealth = 100000;
    }
    void Kill(EnemyBehavior* enemy) {
        enemy->Stats()->CurrentHP = 0;
        enemy->Die();
    }
};

size_t Coins() {
    return Scenes::FindAll<CoinToCollect>().size();
}
}  // namespace

TEST_CASE("A run's levels share out all of its coins, and a short run has fewer") {
    for (auto [levels, coins] : {std::pair{1, 5}, {4, 20}, {10, 50}, {12, 50}}) {
        Budget budget(levels, 50);
        int sum = 0;
        for (int level = 1; level <= levels; ++level) {
            if (level == 2) continue;  // it has no enemies
            int share = budget.Share(level);
            CHECK(share >= coins / levels - 2);
            sum += share;
        }
        CHECK(std::abs(sum - coins) <= 2);
        CHECK(budget.Share(levels + 1) == 0);
    }
}

TEST_CASE_FIXTURE(Fight, "Coins that arrive while others are being counted are all added") {
    CoinHUDAnimation& counter = *CoinHUDAnimation::Instance;
    int before = Stage().CoinsCollected;
    for (int coins : {0, -3, 1, 100, 7}) {
        counter.Shake(coins);
        AdvanceFrames(13);
    }
    CHECK(Stage().CoinsCollected > before);
    CHECK(Stage().CoinsCollected < before + 108);
    AdvanceFrames(75);
    CHECK(Stage().CoinsCollected == before + 108);
    counter.Shake(30);
    counter.object->SetActive(false);  // in the middle of counting
    counter.Shake(5);
    CHECK(Stage().CoinsCollected == before + 143);
}

TEST_CASE_FIXTURE(LongFight,
                  "Coins of dead enemies stay until the room is clear, then fly to the hero") {
    Kill(Enemies()[0]);
    AdvanceFrames(120);
    CHECK(Coins() == 5);
    for (CoinToCollect* coin : Scenes::FindAll<CoinToCollect>())
        CHECK(coin->object->Position().y == 0.5f);
    for (EnemyBehavior* enemy : Enemies()) Kill(enemy);
    AdvanceFrames(30);
    CHECK(Coins() > 5);
    AdvanceFrames(240);
    CHECK(Coins() == 0);
}

TEST_CASE_FIXTURE(LongFight,
                  "Drops close to each other are merged until there are fewer than five") {
    struct {
        int drops, left;
    } cases[] = {{4, 4}, {5, 3}, {6, 4}, {7, 3}};
    CoinMergeControlNew& merge = *CoinMergeControlNew::Instance;
    for (auto [drops, left] : cases) {
        merge.CoinSpawnPlacesGo.clear();
        for (CoinToCollect* coin : Scenes::FindAll<CoinToCollect>()) coin->object->Destroy();
        for (int i = 0; i < drops; ++i)
            merge.CoinSpawnPlacesGo.push_back(
                Create(TemplateNamed<CoinSpawnPlace>("CoinSpawnPlace"), {float(i), 0, 3})->object);
        merge.CheckDistanceBetweenCoinSpawnPlaces();
        CHECK(int(merge.CoinSpawnPlacesGo.size()) == left);
        AdvanceFrames(200);
        CHECK(int(Coins()) == left * 5 + (drops - left) / 2);
    }
}

TEST_CASE_FIXTURE(LongFight, "A boss's coins pour out first and then fly together") {
    auto* place = Create(TemplateNamed<CoinSpawnPlace>("CoinSpawnPlace"), {5, 0, 3});
    place->_layer = Parameters::BossLayer;
    Stage().KillAllEnemies();
    AdvanceFrames(25);
    CHECK(Coins() == 0);
    AdvanceFrames(60);
    CHECK(Coins() > 10);
    CHECK_FALSE(place->FountainFinished);
    AdvanceFrames(300);
    CHECK(place->FountainFinished);
    CHECK(Coins() == 0);
}
