// Plays several co-op runs at once, and checks which rooms the players of each have been to:
//     CoopRuns runs;
//     runs.Add("slow", WithSkills(turn), AllSkills, AllSkills);
#pragma once

#include <doctest/doctest.h>

#include "engine/Text.h"
#include "game/combat/Player.h"
#include "game/skills/SkillControl.h"
#include "game/stage/GameControl.h"
#include "tests/ParallelRunner.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/multiplayer/Together.h"

class CoopRuns {
public:
    // Takes what each player's history must begin with, or "" if it doesn't matter. The run ends
    // once both have got that far.
    void Add(std::string name, Together::Plan plan, std::string first, std::string second) {
        plan.expectedHistories[0] = first;
        plan.expectedHistories[1] = second;
        AddFullRun(name, plan, first, second);
    }
    void AddFullRun(std::string name, const Together::Plan& plan, std::string first,
                    std::string second) {
        runs.Add([=] {
            Together run(plan);
            std::string errors;
            for (int player : {0, 1}) {
                std::string history = run.HistoryOf(player);
                if (!history.starts_with(player == 0 ? first : second))
                    errors += Text(name, ": player ", player, " went ", history, "\n");
            }
            return errors;
        });
    }
    ~CoopRuns() { CHECK(runs.Run() == ""); }

private:
    ParallelRunner runs;
};

// There is a skill to choose after each room but the last, and the players report how many they
// have.
inline Together::Plan WithSkills(std::function<void(Together::Turn&)> turn, int delay = 0,
                                 double loss = 0) {
    Together::Plan plan{{"Jungle_Clearing", "Jungle_Stones", "Jungle_Batteries"},
                        {"Beety", "Beety"},
                        55,
                        delay,
                        loss,
                        true};
    plan.turn = [turn](Together::Turn& now) {
        if (GameControl::Instance) GameControl::Instance->XpToLevelUp = {100, 200, 300};
        Player* hero = Player::Instance.Get();
        size_t skills = hero && hero->HasStarted() ? hero->SkillControl->GetAllSkills().size() : 0;
        if (skills > 0) now.report = Text(skills);
        turn(now);
    };
    return plan;
}
inline const char* const AllSkills = "Jungle_Clearing 1 Jungle_Stones 2 ";
