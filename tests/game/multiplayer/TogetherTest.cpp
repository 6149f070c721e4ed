#include <doctest/doctest.h>

#include "engine/Text.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/skills/NewLevelUpScreenRegular.h"
#include "game/skills/SkillControl.h"
#include "game/stage/GameControl.h"
#include "game/stage/GameSettings.h"
#include "tests/InParallel.h"
#include "tests/game/EnemyKinds.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/multiplayer/Together.h"

TEST_CASE("Both players see the same fight") {
    InParallel fights;
    for (const std::string& enemy : EnemyKinds()) {
        auto tell = [enemy](const Together& fight, const char* road) {
            std::string differences = fight.Differences();
            return differences.empty() ? "" : enemy + road + "\n" + differences;
        };
        fights.Add([=] { return tell(Together({enemy, enemy}, 20), ""); });
        fights.Add([=] { return tell(Together({enemy}, 20, 150, 0.05), " on a bad road"); });
    }
    CHECK(fights.Run() == "");
}

TEST_CASE("Two players go from room to room together") {
    Together run =
        Together::Run({"Jungle_Clearing", "Jungle_Stones", "Jungle_Batteries"}, {"Beety"}, 60);
    CHECK(run.WayOf(0) == "Jungle_Clearing Jungle_Stones Jungle_Batteries ");
    CHECK(run.WayOf(1) == "Jungle_Clearing Jungle_Stones Jungle_Batteries ");
}

// ---- A partner who is lost, falls, is slow or away ----

// Runs of two who play, several at once.
class Runs {
public:
    // With what each player's way has to begin; "" when it does not matter.
    void Add(std::string name, const Together::Plan& plan, std::string first, std::string second) {
        runs.Add([=] {
            Together run(plan);
            std::string found;
            for (int player : {0, 1}) {
                std::string way = run.WayOf(player);
                if (!way.starts_with(player == 0 ? first : second))
                    found += Text(name, ": player ", player, " went ", way, "\n");
            }
            return found;
        });
    }
    ~Runs() { CHECK(runs.Run() == ""); }

private:
    InParallel runs;
};

TEST_CASE("Whoever loses the partner or the connection goes on alone") {
    constexpr int relay = 2;
    const std::string whole = "Jungle_Clearing Jungle_Stones MenuScene ";
    Runs runs;
    for (int killed : {0, 1, relay}) {
        for (float after : {2.0f, 8.5f, 8.8f}) {  // in the fight, and on the way to the next room
            Together::Plan plan{{"Jungle_Clearing", "Jungle_Stones"}, {"Beety", "Beety"}, 40};
            plan.isPlayed = true;
            plan.killed = killed;
            plan.killedAfter = after;
            runs.Add(Text("without ", killed, " after ", after), plan, killed == 0 ? "" : whole,
                     killed == 1 ? "" : whole);
        }
    }
}

TEST_CASE("Whose hero dies leaves the run, and the partner goes on") {
    constexpr int both = 2;
    Runs runs;
    for (int fallen : {0, 1, both}) {
        Together::Plan plan{{"Jungle_Clearing", "Jungle_Stones"}, {"Beety", "Beety"}, 55};
        plan.isPlayed = true;
        plan.turn = [=](Together::Turn& turn) {
            bool falls = turn.player == fallen || fallen == both;
            if (falls && turn.frame == 240) Player::Instance->Stats()->CurrentHP = 0;
        };
        auto wayOf = [&](int player) {
            bool falls = player == fallen || fallen == both;
            return falls ? "Jungle_Clearing MenuScene "
                         : "Jungle_Clearing Jungle_Stones MenuScene ";
        };
        runs.Add(Text("without hero ", fallen), plan, wayOf(0), wayOf(1));
    }
}

TEST_CASE("Whoever goes home from the pause screen leaves the partner to go on") {
    Runs runs;
    for (int leaver : {0, 1}) {
        Together::Plan plan{{"Jungle_Clearing", "Jungle_Stones"}, {"Beety", "Beety"}, 40};
        plan.isPlayed = true;
        plan.turn = [=](Together::Turn& turn) {
            if (turn.player != leaver) return;
            if (turn.frame == 240) Input::PostTap("GameHUD/PauseButton");
            if (turn.frame == 270) Input::PostTap("Buttons/HomeButton");
            if (turn.frame == 300) Input::PostTap("HomeScreenPopup/Window/Leave");
        };
        const std::string home = "Jungle_Clearing MenuScene ",
                          whole = "Jungle_Clearing Jungle_Stones MenuScene ";
        runs.Add(Text("without ", leaver), plan, leaver == 0 ? home : whole,
                 leaver == 1 ? home : whole);
    }
}

// After each of two rooms there is a skill to choose, and the players tell how many they have.
static Together::Plan LevelUps(std::function<void(Together::Turn&)> turn, int delay = 0,
                               double loss = 0) {
    Together::Plan plan{
        {"Jungle_Clearing", "Jungle_Stones"}, {"Beety", "Beety"}, 55, delay, loss, true};
    plan.turn = [turn](Together::Turn& now) {
        if (GameControl::Instance) GameControl::Instance->XpToLevelUp = {100, 200, 300};
        Player* hero = Player::Instance.Get();
        size_t skills = hero && hero->HasStarted() ? hero->SkillControl->GetAllSkills().size() : 0;
        if (skills > 0) now.told = Text(skills);
        turn(now);
    };
    return plan;
}
static const char* const allSkills = "Jungle_Clearing 1 Jungle_Stones 2 ";

static bool IsChoosing() {
    auto* choice = NewLevelUpScreenRegular::Instance.Get();
    return choice && choice->IsScreenActive;
}

TEST_CASE("Both players choose a skill after each room, however slow one of them is") {
    Runs runs;
    for (int slow : {0, 1}) {
        auto turn = [=](Together::Turn& now) { now.hands.choosesSkills = now.player != slow; };
        runs.Add(Text("slow ", slow), LevelUps(turn), allSkills, allSkills);
        runs.Add(Text("slow on a bad road ", slow), LevelUps(turn, 150, 0.05), allSkills,
                 allSkills);
    }
}

TEST_CASE("Whoever is left in the middle of a choice chooses, and goes on alone") {
    Runs runs;
    for (int leaver : {0, 1}) {
        for (bool hasChosen : {false, true}) {  // the one who leaves; else the other one
            auto turn = [=](Together::Turn& now) {
                bool isLeaver = now.player == leaver;
                now.hands.choosesSkills = isLeaver == hasChosen || GameSettings::IsSinglePlayer();
                now.isLeft =
                    isLeaver && IsChoosing() &&
                    (!hasChosen || NewLevelUpScreenRegular::Instance->SkillSelectedByPlayer);
            };
            runs.Add(Text("without ", leaver, hasChosen ? " who has chosen" : ""), LevelUps(turn),
                     leaver == 0 ? "" : allSkills, leaver == 1 ? "" : allSkills);
        }
    }
}

TEST_CASE("Whoever follows the partner to the exit gets on, even if that one then leaves") {
    Runs runs;
    for (float place : {9.75f, 10.25f}) {
        auto turn = [=](Together::Turn& now) {
            Player* hero = Player::Instance.Get();
            now.isLeft = now.player == 0 && hero && hero->object->Position().z > place;
        };
        runs.Add(Text("at ", place), LevelUps(turn, 250), "", allSkills);
    }
}

TEST_CASE("A partner who minimises the game is waited for, but not for long") {
    Runs runs;
    for (float seconds : {4.0f, 7.5f, 1000.0f}) {
        for (int away : {0, 1}) {
            for (int frame : {240, 780}) {  // in the fight, and while skills are chosen
                auto turn = [=](Together::Turn& now) {
                    if (now.player == away && now.frame == frame) now.minimisedFor = seconds;
                };
                bool isBack = seconds < 100;
                runs.Add(Text("player ", away, " away for ", seconds, " from ", frame),
                         LevelUps(turn), isBack || away == 1 ? allSkills : "",
                         isBack || away == 0 ? allSkills : "");
            }
        }
    }
}
