#include <doctest/doctest.h>

#include "engine/Text.h"
#include "game/GameSettings.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/skills/NewLevelUpScreenRegular.h"
#include "tests/game/multiplayer/CoopRuns.h"

static bool IsChoosing() {
    auto* choice = NewLevelUpScreenRegular::Instance.Get();
    return choice && choice->IsScreenActive;
}

TEST_CASE("Both players choose a skill after each room but the last, however slow one of them is") {
    const std::string expectedHistory = Text(AllSkills, "Jungle_Batteries MenuScene ");
    CoopRuns runs;
    for (int slow : {0, 1}) {
        auto turn = [=](Together::Turn& now) {
            now.scriptedPlayer.choosesSkills = now.player != slow;
        };
        runs.Add(Text("slow ", slow), WithSkills(turn), expectedHistory, expectedHistory);
        runs.Add(Text("slow on a bad road ", slow), WithSkills(turn, 150, 0.05), expectedHistory,
                 expectedHistory);
    }
}

TEST_CASE("A player left alone during a skill choice can still choose, and goes on alone") {
    CoopRuns runs;
    for (int leaver : {0, 1}) {
        for (bool hasChosen : {false, true}) {  // if false, the other player has
            auto turn = [=](Together::Turn& now) {
                bool isLeaver = now.player == leaver;
                now.scriptedPlayer.choosesSkills =
                    isLeaver == hasChosen || GameSettings::IsSinglePlayer();
                now.isQuitting =
                    isLeaver && IsChoosing() &&
                    (!hasChosen || NewLevelUpScreenRegular::Instance->SkillSelectedByPlayer);
            };
            runs.Add(Text("without ", leaver, hasChosen ? " who has chosen" : ""), WithSkills(turn),
                     leaver == 0 ? "" : AllSkills, leaver == 1 ? "" : AllSkills);
        }
    }
}

// One player levels up faster, as with items that give more experience. The partner may enter the
// next room before that player has finished choosing.
TEST_CASE("A player with more skills to choose than the partner gets them all, and still wins") {
    CoopRuns runs;
    for (int quick : {0, 1}) {
        auto turn = [quick, hasAll = false](Together::Turn& now) mutable {
            if (now.player == quick && GameControl::Instance)
                GameControl::Instance->XpToLevelUp = {30, 60, 90, 1000};
            hasAll |= now.report == "3";
            now.report = hasAll && Scenes::ActiveName() == "MenuScene" ? "strong" : "";
        };
        std::string expectedHistory =
            "Jungle_Clearing Jungle_Stones Jungle_Batteries MenuScene strong ";
        runs.Add(Text("quick ", quick), WithSkills(turn), quick == 0 ? expectedHistory : "",
                 quick == 1 ? expectedHistory : "");
    }
}

TEST_CASE("A player who still has skills to choose isn't stuck if the partner leaves at the gate") {
    CoopRuns runs;
    for (int framesAfter : {30, 32, 34}) {  // of the black fade to the last room
        auto turn = [=, framesAtGate = 0](Together::Turn& now) mutable {
            if (GameControl::Instance && now.player == 0)
                GameControl::Instance->XpToLevelUp = {100, 120, 140, 160, 180, 1000};
            if (GameControl::Instance && now.player == 1)
                GameControl::Instance->XpToLevelUp = {100, 1000};
            auto* coordinator = GameManagerForMultiplayer::Instance.Get();
            framesAtGate += coordinator && coordinator->RpcForLoadLvlResived &&
                            Scenes::ActiveName() == "Jungle_Stones";
            now.isQuitting = now.player == 1 && framesAtGate == framesAfter;
            now.report = "";
        };
        runs.Add(Text("after ", framesAfter), WithSkills(turn, 100),
                 "Jungle_Clearing Jungle_Stones Jungle_Batteries MenuScene ", "");
    }
}

// His skill is due as the screen goes black, and the call that opens the choice is held back until
// both have loaded the next room.
TEST_CASE("A host can still choose a skill if the guest leaves before either has loaded the room") {
    CoopRuns runs;
    for (auto [dueAt, leftAt] : {std::pair(30, 35), {30, 44}, {36, 41}}) {  // frames
        Together::Plan plan{{"Jungle_Clearing", "Jungle_Stones"}, {"Beety", "Beety"}, 40, 250};
        plan.isPlayed = true;
        plan.turn = [=, framesAtGate = 0](Together::Turn& now) mutable {
            auto* coordinator = GameManagerForMultiplayer::Instance.Get();
            if (!coordinator || !coordinator->RpcForLoadLvlResived) return;
            ++framesAtGate;
            now.isQuitting = now.player == 1 && framesAtGate == leftAt;
            if (now.player == 1 || framesAtGate != dueAt) return;
            ExperienceLevelController::Instance->LevelUpCounter = 1;
            ExperienceLevelController::Instance->LevelUpScreenInitialization();
        };
        runs.Add(Text("after ", leftAt), plan, "Jungle_Clearing Jungle_Stones MenuScene ", "");
    }
}
