// The first fight of a run, in a room of its own with Beeties. The gate is shut, and no skill has
// been chosen. Unless `isBegun` is false, the fight is already on.
#pragma once

#include "engine/StartOver.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/PlayerParameters.h"
#include "game/stage/CinematicCameraControl.h"
#include "game/stage/waves/EnemyInstantiation.h"
#include "tests/game/ScriptedPlayer.h"

class Fight {
public:
    explicit Fight(bool isBegun = true) {
        StartOver();
        SceneControl::CurrentScene = 0;
        Scenes::loaded.Add(Prepare);
        Scenes::Load("MenuScene");
        AdvanceWhile([] { return SceneControl::CurrentScene < 2; });
        if (isBegun) AdvanceWhile([] { return GameControl::Instance->IsPaused(); });
        Scenes::loaded.Remove(Prepare);
    }
    ~Fight() { StartOver(); }

    void PreventLevelUps() const { Hero().Stats()->Level = 100; }
    GameControl& Stage() const { return *GameControl::Instance; }
    Player& Hero() const { return *Player::Instance; }
    std::vector<EnemyBehavior*> Enemies() const {
        std::vector<EnemyBehavior*> enemies;
        for (auto& [object, enemy] : Stage().EnemyDictionary) enemies.push_back(enemy.Get());
        return enemies;
    }

private:
    static void Prepare(const std::string&) {
        if (GameControl::Instance) GameControl::Instance->BeginsWithSkill = false;
        EnemyInstantiation* spawner = Scenes::FindFirst<EnemyInstantiation>();
        if (!spawner || spawner->GetEnemyConfiguration().empty()) return;
        RoomPlan::Instance->Draw({"....ggg....",  //
                                  "...........",  //
                                  "...........",  //
                                  "...B.......",  //
                                  ".....#.....",  //
                                  ".....B.....",  //
                                  "...........",  //
                                  "...........",  //
                                  ".B##...##B."});
        spawner->ReplaceEnemies(std::vector<Template<>>(4, TemplateNamed("Beety")));
    }
    template <class Condition>
    void AdvanceWhile(Condition condition) {
        for (int i = 0; i < 3000 && condition(); ++i) player.AdvanceFrame();
    }
    ScriptedPlayer player;
};
