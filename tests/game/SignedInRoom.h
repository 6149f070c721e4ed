// Some levels of a run with a signed-in player. Unlike a Room, it has the backend's tables and the
// player's talents.
#pragma once

#include "engine/SceneObject.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/stage/GameControl.h"
#include "game/stage/PrefabManager.h"
#include "game/stage/SceneControl.h"
#include "tests/game/backend/TestSession.h"

class SignedInRoom : public TestSession {
public:
    explicit SignedInRoom(
        const std::vector<std::string>& rooms = {"Arena_Base", "Arena_Base"},
        const char* hero = "Hero", std::vector<Talents> talents = {},
        const std::function<void()>& prepare = [] {}, int set = -1) {
        REQUIRE(ReachMenu());
        AdvanceFrame();
        prepare();
        GamesparksData::PlayerData.AcquiredTalents.clear();
        for (Talents talent : talents)
            GamesparksData::PlayerData.AcquiredTalents.emplace_back().TalentEnum = talent;
        std::vector<GamesparksData::LevelData> levels;
        for (const std::string& room : rooms) {
            levels.emplace_back().LevelName = room;
            levels.back().WeatherID = "JUNGLE";
            levels.back().EnemyConfiguration = set;
        }
        levels.back().IsFinalLevel = true;
        PrefabManager::Instance->PlayerPrefab = TemplateNamed(hero);
        Scenes::loaded.Add(SkipInitialSkillChoice);
        SceneControl::Instance->SetLevelsToLoad(std::move(levels), 60);
        SceneControl::Instance->LoadScene();
        for (int i = 0; i < 60 && !Player::Instance; ++i) AdvanceFrame();
        REQUIRE(GameControl::Instance);
        AdvanceFrames(3);
        Stage().GamePause = GamePause::NO;
    }
    ~SignedInRoom() { Scenes::loaded.Remove(SkipInitialSkillChoice); }

    static GameControl& Stage() { return *GameControl::Instance; }
    static Player& Hero() { return *Player::Instance; }
    template <class Enemy = EnemyBehavior>
    static Enemy* Put(const char* name, Vector3 position = {2.5f, 0, 4}) {
        auto* enemy = Create(TemplateNamed<Enemy>(name), position);
        AdvanceFrames(2);
        return enemy;
    }
    static void Kill(EnemyBehavior* enemy) {
        enemy->Stats()->CurrentHP = 0;
        AdvanceFrame();
    }

private:
    static void SkipInitialSkillChoice(const std::string&) {
        if (GameControl::Instance) GameControl::Instance->BeginsWithSkill = false;
    }
};
