#include <doctest/doctest.h>

#include "engine/Frame.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/CharacterParameters.h"
#include "game/combat/ScaleManager.h"
#include "game/platform/RemoteConfigData.h"
#include "game/stage/SceneControl.h"
#include "tests/game/SignedInRoom.h"

TEST_CASE("An enemy is scaled by level, test group, chapter and difficulty, rounding after each") {
    struct Case {
        int health, damage;
        float level, groupHealth, groupDamage, chapter, difficulty;
        int expectedHealth, expectedDamage;
    };
    constexpr int chapter = 77, enemy = 901;
    SceneControl::LevelsToLoad = {{}};
    SceneControl::LevelsToLoad[0].ScaleID = 500;
    SceneControl::CurrentScene = 1;
    GamesparksAuthenticationManager::GamesparksInitialized = true;
    RemoteConfigData::IsDynamicDifficultyEnabled = true;
    int chapterBefore = std::exchange(GameSettings::ChapterToPlayID, chapter);
    auto difficulties = GamesparksData::DynamicDifficultyParametersGS;
    auto group = GamesparksData::ActiveABTest;
    for (Case c :
         {Case{100, 10, 1.5f, 0, 0, 1, 0, 150, 15}, Case{5, 7, 0.5f, 0, 0, 1, 0, 2, 4},
          Case{100, 10, 1, 1.2f, 0, 1, 0, 100, 10},  // ignored unless the test group sets both
          Case{100, 10, 1, 1.2f, 2, 1, 0, 120, 20}, Case{5, 5, 0.5f, 0, 0, 3, 1.25f, 8, 8}}) {
        GamesparksData::ScaleDataGS[500] = {500, c.level, c.level};
        GamesparksData::ActiveABTest.EnemyHealthMultiplier = c.groupHealth;
        GamesparksData::ActiveABTest.EnemyDamageMultiplier = c.groupDamage;
        GamesparksData::EnemyHealthDamageMultipliersGS[chapter] = {chapter,
                                                                   {{enemy, c.chapter, c.chapter}}};
        GamesparksData::DynamicDifficultyParametersGS = {{0, {0, c.difficulty}}};
        auto* stats = Scenes::NewObject("enemy")->Add<CharacterParameters>();
        stats->ID = enemy;
        stats->MaxHealth = c.health;
        stats->CurrentDamage = c.damage;
        ScaleManager::ScaleEnemy(*stats);
        CHECK(stats->MaxHealth == c.expectedHealth);
        CHECK(stats->CurrentDamage == c.expectedDamage);
    }
    GamesparksData::ScaleDataGS.erase(500);
    GamesparksData::EnemyHealthDamageMultipliersGS.erase(chapter);
    GamesparksData::DynamicDifficultyParametersGS = difficulties;
    GamesparksData::ActiveABTest = group;
    GameSettings::ChapterToPlayID = chapterBefore;
    GamesparksAuthenticationManager::GamesparksInitialized = false;
    SceneControl::LevelsToLoad.clear();
    SceneControl::CurrentScene = 0;
    StartOver();
}

TEST_CASE_FIXTURE(SignedInRoom,
                  "The more hits the player took in boot camp, the weaker the enemies") {
    RemoteConfigData::IsDynamicDifficultyEnabled = true;
    auto healthAfter = [](int hits) {
        Preferences::SetInt("PlayerHit", hits);
        auto* stats = Scenes::NewObject("enemy")->Add<CharacterParameters>();
        stats->MaxHealth = 1000;
        ScaleManager::ScaleEnemy(*stats);
        return stats->MaxHealth;
    };
    CHECK(healthAfter(7) < healthAfter(3));
    CHECK(healthAfter(3) < healthAfter(1));
}
