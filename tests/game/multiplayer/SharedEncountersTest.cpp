// What two players come across between the fights.
#include <doctest/doctest.h>

#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/Text.h"
#include "engine/navigation/Agent.h"
#include "engine/rendering/Sprite.h"
#include "game/combat/Player.h"
#include "game/services/ScreenControl.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/skills/LevelUp.h"
#include "game/skills/NewLevelUpScreenMultiple.h"
#include "game/skills/SkillControl.h"
#include "game/skills/encounters/Angel.h"
#include "game/stage/GameControl.h"
#include "game/wheels/SpinnerWheel.h"
#include "tests/ParallelRunner.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/multiplayer/Together.h"

TEST_CASE("A player choosing several skills waits for the partner's choice, if there is one") {
    constexpr int both = 2, openingFrame = 240;
    ParallelRunner runs;
    for (int slow : {0, 1, both}) {
        for (int opener : {0, 1, both}) {
            Together::Plan plan{{"Jungle_Clearing", "Jungle_Stones"}, {"Beety", "Beety"}, 20};
            plan.isPlayed = true;
            plan.turn = [=](Together::Turn& now) {
                bool isOpener = now.player == opener || opener == both;
                if (!isOpener || now.frame < openingFrame || !now.report.empty()) return;
                auto& choice = *NewLevelUpScreenMultiple::Instance;
                if (now.frame == openingFrame) {
                    std::erase_if(EnumToSkillConverter::Instance->LevelUpSkills,
                                  [](auto& entry) { return entry.SkillEnum == Skills::Heal; });
                    choice.InitializeScreen();
                    ScreenControl::Instance->ShowScreen("MultipleSkillsScreen");
                }
                now.scriptedPlayer.choosesSkills = now.player != slow;
                if (choice.IsScreenActive) return;
                size_t skills = Player::Instance->SkillControl->GetAllSkills().size();
                now.report = now.frame < openingFrame + 60 * 11 ? Text(skills) : "late";
            };
            // A player who chooses alone has no time limit.
            bool isDone = slow == both ? false : opener == both || slow != opener;
            auto expectedHistoryOf = [=](int player) {
                return isDone && (player == opener || opener == both) ? "Jungle_Clearing 3 "
                                                                      : "Jungle_Clearing ";
            };
            runs.Add([=] {
                Together run(plan);
                bool isRight = run.HistoryOf(0).starts_with(expectedHistoryOf(0)) &&
                               run.HistoryOf(1).starts_with(expectedHistoryOf(1));
                return isRight ? "" : Text("opened by ", opener, ", slow ", slow, "\n");
            });
        }
    }
    CHECK(runs.Run() == "");
}

TEST_CASE("The angel offers both players the same skill") {
    Together::Plan plan{{"Arena_Angel"}, {}, 8};
    plan.turn = [](Together::Turn& now) {
        if (!Angel::Instance) return;
        now.report = Angel::Instance->object->FindChild("Skill/Icon")->Get<Sprite>()->sprite.name;
    };
    for (uint64_t seed : {1, 2, 3}) {
        Chance().Seed(seed);
        Together run(plan);
        CHECK(run.HistoryOf(0).starts_with("Arena_Angel Skill"));
        CHECK(run.HistoryOf(0) == run.HistoryOf(1));
    }
}

TEST_CASE("A player with an open question stays paused, even if the partner enters the next room") {
    for (int asked : {0, 1}) {
        Together::Plan plan{{"Arena_Base", "Jungle_Clearing"}, {}, 10};
        plan.isPlayed = true;
        plan.turn = [=](Together::Turn& now) {
            if (now.player != asked || !Player::Instance || !GameControl::Instance) return;
            static bool hasMet = false;
            bool isFree = !GameControl::Instance->IsPaused();
            if (isFree && !std::exchange(hasMet, true))
                Create(TemplateNamed("HealStone"), Player::Instance->object->Position());
            now.scriptedPlayer.choosesSkills = !hasMet;
            bool isAsked = Scenes::Find("TotemHelpChose")->Get<CustomScreen>()->IsOpen();
            if (isAsked) now.report = GameControl::Instance->IsPaused() ? "stands" : "runs";
        };
        Together run(plan);
        std::string history = run.HistoryOf(asked);
        CAPTURE(history);
        // Entering a room lets the heroes move for one frame.
        CHECK(history.find(" Jungle_Clearing runs stands ") != history.npos);
    }
}

// The first player picks the first skill, and the other one picks nothing.
TEST_CASE("On the older screen a choice leaves the partner six seconds, plus any time away") {
    ParallelRunner runs;
    for (float away : {0.0f, 3.0f}) {
        Together::Plan plan{{"Arena_OlderLevelUp"}, {"TrainingDummy"}, 20};
        plan.turn = [=](Together::Turn& now) {
            static int chosenAt = 0;
            static Skills expected{};
            constexpr int levelUpFrame = 200;
            if (now.frame < levelUpFrame || !now.report.empty()) return;
            LevelUp& screen = *LevelUp::Instance;
            if (now.frame == levelUpFrame) {
                std::erase_if(EnumToSkillConverter::Instance->LevelUpSkills,
                              [](auto& entry) { return entry.SkillEnum == Skills::Heal; });
                GameControl::Instance->XpToLevelUp = {100};
                ExperienceLevelController::Instance->AddExperience(100, false);
            }
            if (screen.CanTap && chosenAt == 0) {
                expected = LevelUp::AvailableSkills[size_t(now.player)];
                if (now.player == 0) screen.SelectSkillButton(0);
                if (now.player == 0) now.minimisedFor = away;
                if (now.player == 0 || screen.OtherPlayerClicked) chosenAt = now.frame;
            }
            if (chosenAt == 0 || screen.IsOpen()) return;
            auto& taken = Player::Instance->SkillControl->GetAllSkills();
            bool isRight = taken.size() == 1 && taken.front()->SkillEnum == expected;
            now.report = Text(isRight ? "right" : "wrong", (now.frame - chosenAt + 30) / 60);
        };
        runs.Add([=] {
            Together run(plan);
            std::string history = Text("Arena_OlderLevelUp right", 6 + away, " ");
            bool isRight = run.HistoryOf(0) == history && run.HistoryOf(1) == history;
            return isRight ? "" : Text(run.HistoryOf(0), run.HistoryOf(1), "\n");
        });
    }
    CHECK(runs.Run() == "");
}

// Each player reports the field on which the wheel stops, and "done" once the wheel has
// disappeared.
TEST_CASE("Two players spin the same wheel independently, and neither waits forever") {
    struct Case {
        const char* name;
        int toucher, slow, leaver;  // 2 means nobody
    };
    ParallelRunner runs;
    for (const Case& variant : {Case{"both spin", 0, 2, 2},
                                {"the master is slow", 1, 0, 2},
                                {"the other one is slow", 1, 1, 2},
                                {"the master leaves", 1, 0, 0},
                                {"the other one leaves", 0, 1, 1}}) {
        Together::Plan plan{{"Arena_Boss"}, {"Beety"}, 20};
        plan.isPlayed = true;
        plan.turn = [=](Together::Turn& now) {
            auto* wheel = Scenes::FindFirst<SpinnerWheel>();
            if (now.frame == 1) Chance().Seed(uint64_t(now.player));  // different random numbers
            now.scriptedPlayer.play = [] { return Vector3{}; };
            now.scriptedPlayer.choosesSkills = now.player != variant.slow;
            if (now.frame == 240) GameControl::Instance->KillAllEnemies();
            static int framesAfterFight = 0;
            if (GameControl::Instance && GameControl::Instance->EndStageFlag) ++framesAfterFight;
            if (framesAfterFight == 60 && now.player == variant.toucher)
                Player::Instance->NavMesh->Warp(wheel->object->Position() - Vector3{0, 0, 0.9f});
            bool isLeaving = now.player == variant.leaver && framesAfterFight == 200;
            if (isLeaving) now.isQuitting = true;
            if (!now.report.empty() && !wheel && !GameControl::Instance->IsPaused())
                now.report = "done";
            SceneObject* screen = Scenes::Find("SpinningWheelScreen");
            if (!wheel || !screen->Get<CustomScreen>()->IsOpen()) return;
            const Reward& won = wheel->ListOfRewards[size_t(wheel->RewardIndexToGive)];
            now.report = Text(wheel->RewardIndexToGive, NameOf(won.RewardType), won.Ammount);
        };
        runs.Add([=] {
            Together run(plan);
            std::string found;
            std::string histories[] = {run.HistoryOf(0), run.HistoryOf(1)};
            for (int player : {0, 1})
                if (player != variant.leaver && !histories[player].ends_with(" done "))
                    found +=
                        Text(variant.name, ": player ", player, " went ", histories[player], "\n");
            if (variant.leaver == 2 && histories[0] != histories[1])
                found += Text(variant.name, ": ", histories[0], " is not ", histories[1], "\n");
            return found;
        });
    }
    CHECK(runs.Run() == "");
}
