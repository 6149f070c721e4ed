#include <doctest/doctest.h>

#include "engine/Input.h"
#include "engine/Text.h"
#include "engine/canvas/Label.h"
#include "game/GameSettings.h"
#include "game/bosses/core/DestroyedBosses.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Parameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/WaitPlayerAbsence.h"
#include "game/services/LocalizationController.h"
#include "tests/game/multiplayer/CoopRuns.h"

TEST_CASE("A player who loses the partner or the connection goes on alone") {
    constexpr int relay = 2;
    const std::string fullHistory = "Jungle_Clearing Jungle_Stones MenuScene ";
    CoopRuns runs;
    for (int killed : {0, 1, relay}) {
        for (float after : {2.0f, 8.5f, 8.8f}) {  // in the fight, and on the way to the next room
            Together::Plan plan{{"Jungle_Clearing", "Jungle_Stones"}, {"Beety", "Beety"}, 40};
            plan.isPlayed = true;
            plan.killed = killed;
            plan.killedAfter = after;
            runs.Add(Text("without ", killed, " after ", after), plan,
                     killed == 0 ? "" : fullHistory, killed == 1 ? "" : fullHistory);
        }
    }
}

TEST_CASE("A player left alone is told whether the friend has left or the connection is lost") {
    constexpr int relay = 2, way = 3;
    CoopRuns runs;
    for (int killed : {1, relay, way}) {
        Together::Plan plan{{"Jungle_Clearing"}, {"Beety"}, 22};
        plan.killed = killed;
        plan.killedAfter = 1;
        plan.turn = [](Together::Turn& now) {
            if (now.frame % 20 != 0) return;
            for (const char* key : {"Friend_Left", "Connection_Lost"})
                for (Label* label : Scenes::FindAll<Label>())
                    if (label->GetText() == LocalizationController::GetSingleText(key))
                        now.report = key;
        };
        std::string told =
            Text("Jungle_Clearing ", killed == 1 ? "Friend_Left " : "Connection_Lost ");
        // If only the way is cut, the master fights on and notices it much later.
        runs.Add(Text("without ", killed), plan, killed == way ? "" : told,
                 killed == 1 ? "" : told);
    }
}

TEST_CASE("A player whose hero dies leaves the run, and the partner goes on") {
    constexpr int both = 2;
    CoopRuns runs;
    for (int fallen : {0, 1, both}) {
        Together::Plan plan{{"Jungle_Clearing", "Jungle_Stones"}, {"Beety", "Beety"}, 55};
        plan.isPlayed = true;
        plan.turn = [=](Together::Turn& turn) {
            bool falls = turn.player == fallen || fallen == both;
            if (falls && turn.frame == 240) Player::Instance->Stats()->CurrentHP = 0;
            if (falls && GameControl::Instance && GameControl::Instance->EndStageFlag)
                turn.report = "paid";
        };
        auto expectedHistory = [&](int player) {
            bool falls = player == fallen || fallen == both;
            return falls ? "Jungle_Clearing MenuScene "
                         : "Jungle_Clearing Jungle_Stones MenuScene ";
        };
        runs.Add(Text("without hero ", fallen), plan, expectedHistory(0), expectedHistory(1));
    }
}

TEST_CASE("Two players can beat a boss, and one can finish it if the other falls or leaves") {
    enum { Stays, Falls, LeavesTheWreck };
    const std::string bothRooms = "Arena_Boss Jungle_Stones ";
    CoopRuns runs;
    for (int affectedPlayer : {0, 1}) {
        for (int fate : {Stays, Falls, LeavesTheWreck}) {
            Together::Plan plan{{"Arena_Boss", "Jungle_Stones"}, {"JungleMidBoss"}, 40};
            plan.isPlayed = true;
            plan.turn = [=](Together::Turn& now) {
                for (EnemyBehavior* boss : Scenes::FindAll<EnemyBehavior>())
                    if (now.frame % 600 > 480)
                        boss->Stats()->CurrentHP = std::min(boss->Stats()->CurrentHP, 200);
                if (now.player != affectedPlayer) return;
                if (fate == Falls && now.frame == 300) Player::Instance->Stats()->CurrentHP = 0;
                now.isQuitting = fate == LeavesTheWreck && Scenes::FindFirst<DestroyedBosses>();
            };
            std::string away = fate == Stays   ? bothRooms
                               : fate == Falls ? "Arena_Boss MenuScene "
                                               : "";
            runs.Add(Text("player ", affectedPlayer, ", fate ", fate), plan,
                     affectedPlayer == 0 ? away : bothRooms,
                     affectedPlayer == 1 ? away : bothRooms);
        }
    }
}

TEST_CASE("A player left alone goes on against the same boss") {
    CoopRuns runs;
    for (int leaver : {0, 1}) {
        Together::Plan plan{{"Arena_Boss"}, {"JungleMidBoss"}, 20};
        plan.turn = [=, first = std::string()](Together::Turn& now) mutable {
            if (now.player == leaver && now.frame == 240)
                now.minimisedFor = Together::Turn::ForEver;
            for (SceneObject* boss : Scenes::FindAllByTag("Enemy")) {
                if (boss->layer != Parameters::BossLayer) continue;
                std::string name(boss->name.substr(0, boss->name.find('(')));
                if (first.empty()) first = name;
                now.report = Text(name == first ? "First" : "Other",
                                  GameSettings::IsSinglePlayer() ? "Alone" : "");
            }
        };
        const std::string both = "Arena_Boss First ", alone = both + "FirstAlone ";
        runs.Add(Text("without ", leaver), plan, leaver == 0 ? both : alone,
                 leaver == 1 ? both : alone);
    }
}

TEST_CASE("Leaving through the pause screen lets the partner go on") {
    CoopRuns runs;
    for (int leaver : {0, 1}) {
        Together::Plan plan{{"Jungle_Clearing", "Jungle_Stones"}, {"Beety", "Beety"}, 40};
        plan.isPlayed = true;
        plan.turn = [=](Together::Turn& turn) {
            if (turn.player != leaver) return;
            if (turn.frame == 240) Input::PostTap("GameHUD/PauseButton");
            if (turn.frame == 270) Input::PostTap("PauseScreen/Elements/Window/Buttons/HomeButton");
            if (turn.frame == 300) Input::PostTap("HomeScreenPopup/Window/Leave");
        };
        const std::string home = "Jungle_Clearing MenuScene ",
                          fullHistory = "Jungle_Clearing Jungle_Stones MenuScene ";
        runs.Add(Text("without ", leaver), plan, leaver == 0 ? home : fullHistory,
                 leaver == 1 ? home : fullHistory);
    }
}

TEST_CASE("A player who follows the partner to the exit gets through even if the partner leaves") {
    CoopRuns runs;
    for (float leaveAtZ : {9.75f, 10.25f}) {
        auto turn = [=](Together::Turn& now) {
            Player* hero = Player::Instance.Get();
            now.isQuitting = now.player == 0 && hero && hero->object->Position().z > leaveAtZ;
        };
        runs.Add(Text("at ", leaveAtZ), WithSkills(turn, 250), "", AllSkills);
    }
}

TEST_CASE("If the partner leaves in the black fade at the gate, the next room loads only once") {
    CoopRuns runs;
    for (int framesAfter = 22; framesAfter <= 46; framesAfter += 4) {
        auto turn = [=, framesAtGate = 0](Together::Turn& now) mutable {
            auto* coordinator = GameManagerForMultiplayer::Instance.Get();
            framesAtGate += coordinator && coordinator->RpcForLoadLvlResived;
            now.isQuitting = now.player == 1 && framesAtGate == framesAfter;
        };
        Together::Plan plan{{"Jungle_Clearing", "Jungle_Stones"}, {"Beety", "Beety"}, 40, 150};
        plan.isPlayed = true;
        plan.turn = turn;
        runs.Add(Text("after ", framesAfter), plan, "Jungle_Clearing Jungle_Stones MenuScene ", "");
    }
}

TEST_CASE("A player taken to the next room while a boss is still dying can clear it") {
    CoopRuns runs;
    Together::Plan plan{{"Jungle_Clearing", "Jungle_Stones"}, {"Beety", "Beety"}, 50};
    plan.isPlayed = true;
    plan.turn = [](Together::Turn& now) {
        if (now.player == 1 && Scenes::ActiveName() == "Jungle_Clearing" && GameControl::Instance)
            GameControl::Instance->BossAlive = true;
    };
    const std::string history = "Jungle_Clearing Jungle_Stones MenuScene ";
    runs.Add("led on", plan, history, history);
}

TEST_CASE("Waiting for a minimised partner is announced, even if the fight has just begun") {
    CoopRuns runs;
    for (int away : {0, 1}) {
        Together::Plan plan{{"Jungle_Clearing"}, {"Beety"}, 12};
        plan.turn = [=, framesHere = 0](Together::Turn& now) mutable {
            framesHere += Scenes::ActiveName() == "Jungle_Clearing";
            if (framesHere == 1) Create(TemplateNamed("CameraFlight"));  // room trials have none
            if (now.player == away && framesHere == 60) now.minimisedFor = 7;
            if (now.player != away && framesHere == 360)
                now.report = WaitPlayerAbsence::IsShown() ? "Told" : "Untold";
        };
        const std::string report = "Jungle_Clearing Told ";
        runs.Add(Text("player ", away), plan, away == 0 ? "" : report, away == 1 ? "" : report);
    }
}

TEST_CASE("If the host's game hangs, the partner is told within a second and a half") {
    CoopRuns runs;
    for (float seconds : {3.0f, Together::Turn::ForEver}) {
        Together::Plan plan{{"Jungle_Clearing"}, {"Beety"}, 16};
        plan.turn = [=, framesHere = 0](Together::Turn& now) mutable {
            framesHere += Scenes::ActiveName() == "Jungle_Clearing";
            if (now.player == 0 && framesHere == 120) now.hangsFor = seconds;
            if (now.player == 0 || framesHere < 210) return;
            bool isAlone = GameSettings::IsSinglePlayer();
            now.report = WaitPlayerAbsence::IsShown() ? "Waits" : isAlone ? "Alone" : "Together";
        };
        bool isBack = seconds < Together::Turn::ForEver;
        runs.Add(Text("for ", seconds), plan, "",
                 isBack ? "Jungle_Clearing Waits Together " : "Jungle_Clearing Waits Alone ");
    }
}

TEST_CASE("Waiting for a partner in the black fade holds the hero, and ends with the fade") {
    struct {
        const char* room;
        float hangsFor;
        int held, free;  // frames
    } const cases[] = {{"Jungle_Batteries", 2, 90, 180}, {"Duel_Ruins", 6, 300, 480}};
    CoopRuns runs;
    for (auto& [room, seconds, held, free] : cases) {
        for (int late : {0, 1}) {
            Together::Plan plan{{room}, {}, 12};
            plan.isPlayed = true;
            plan.turn = [=, framesThere = 0](Together::Turn& now) mutable {
                framesThere += Scenes::ActiveName() == room;
                if (now.player == late && framesThere == 2) now.hangsFor = seconds;
                if (now.player != late && (framesThere == held || framesThere == free))
                    now.report = GameControl::Instance->IsPaused() ? "held" : "free";
            };
            const std::string history = Text(room, " held free ");
            runs.Add(Text(room, " without ", late), plan, late == 0 ? "" : history,
                     late == 1 ? "" : history);
        }
    }
}

// Each stutter is too short for the friend's game to notice, and the friend soon goes on, since
// there is nobody to fight.
TEST_CASE("A player whose game stutters on entering a room still follows the partner to the next") {
    CoopRuns runs;
    for (int first : {1, 2, 3, 4, 5}) {
        Together::Plan plan{{"Arena_Start", "Jungle_Clearing"}, {}, 30};
        plan.isPlayed = true;
        plan.turn = [=, framesThere = 0](Together::Turn& now) mutable {
            framesThere += Scenes::ActiveName() == "Arena_Start";
            bool isStuttering = framesThere >= first && framesThere < first + 20;
            if (now.player == 1 && isStuttering && framesThere % 3 == 0) now.hangsFor = 0.8f;
        };
        const std::string history = "Arena_Start Jungle_Clearing ";
        runs.Add(Text("from frame ", first), plan, history, history);
    }
}

TEST_CASE("A partner whose game hangs doesn't hold up the player at the gate for long") {
    CoopRuns runs;
    for (int hanging : {0, 1}) {
        Together::Plan plan{{"Jungle_Clearing", "Jungle_Stones"}, {"Beety", "Beety"}, 40};
        plan.isPlayed = true;
        plan.turn = [=, framesAtGate = 0](Together::Turn& now) mutable {
            auto* coordinator = GameManagerForMultiplayer::Instance.Get();
            framesAtGate += coordinator && coordinator->RpcForLoadLvlResived;
            if (now.player == hanging && framesAtGate == 10) now.hangsFor = Together::Turn::ForEver;
            if (now.player != hanging && Scenes::ActiveName() == "Jungle_Stones")
                now.report = framesAtGate < 600 ? "soon" : "late";
        };
        const std::string history = "Jungle_Clearing Jungle_Stones soon ";
        runs.Add(Text("without ", hanging), plan, hanging == 0 ? "" : history,
                 hanging == 1 ? "" : history);
    }
}

TEST_CASE("A partner whose game hangs doesn't keep a new room black for long") {
    CoopRuns runs;
    for (int hanging : {0, 1}) {
        for (bool hasLoaded : {false, true}) {
            Together::Plan plan{{"Jungle_Clearing", "Jungle_Stones"}, {"Beety", "Beety"}, 50, 150};
            plan.isPlayed = true;
            plan.turn = [=, framesAtGate = 0, framesThere = 0](Together::Turn& now) mutable {
                auto* coordinator = GameManagerForMultiplayer::Instance.Get();
                framesAtGate += coordinator && coordinator->RpcForLoadLvlResived;
                framesThere += Scenes::ActiveName() == "Jungle_Stones";
                if (now.player == hanging && (hasLoaded ? framesThere == 2 : framesAtGate == 30))
                    now.hangsFor = Together::Turn::ForEver;
                if (framesThere == 640 && !GameSettings::IsSinglePlayer()) now.report = "Waits";
            };
            const std::string history = "Jungle_Clearing Jungle_Stones MenuScene ";
            runs.Add(Text("without ", hanging, hasLoaded ? " who is there" : ""), plan,
                     hanging == 0 ? "" : history, hanging == 1 ? "" : history);
        }
    }
}

TEST_CASE("A bad connection or a brief hang of a non-host client isn't reported as absence") {
    CoopRuns runs;
    auto turn = [](Together::Turn& now) {
        if (now.player == 1 && now.frame == 240) now.hangsFor = 2;
        if (WaitPlayerAbsence::IsShown()) now.report = "Waits";
    };
    runs.Add("all of it", WithSkills(turn, 150, 0.05), AllSkills, AllSkills);
}

TEST_CASE("A partner who minimises the game is waited for, but not for long") {
    CoopRuns runs;
    for (float seconds : {7.5f, Together::Turn::ForEver}) {
        for (int away : {0, 1}) {
            for (int frame : {240, 780}) {  // in the fight, and while skills are chosen
                auto turn = [=](Together::Turn& now) {
                    if (now.player == away && now.frame == frame) now.minimisedFor = seconds;
                };
                bool isBack = seconds < Together::Turn::ForEver;
                runs.Add(Text("player ", away, " away for ", seconds, " from ", frame),
                         WithSkills(turn), isBack || away == 1 ? AllSkills : "",
                         isBack || away == 0 ? AllSkills : "");
            }
        }
    }
}

TEST_CASE("A player who returns too late fights on alone, without the partner's hero") {
    CoopRuns runs;
    auto turn = [framesAlone = 0](Together::Turn& now) mutable {
        if (now.player == 1 && now.frame == 240) now.minimisedFor = 10;
        if (now.frame <= 240 || !GameSettings::IsSinglePlayer()) return;
        if (Scenes::FindFirst<FakePlayer>()) now.report = "Ghost";
        if (++framesAlone == 10 && now.player == 1 && Scenes::FindAllByTag("Enemy").empty())
            now.report = "Nobody";
    };
    runs.Add("away for 10", WithSkills(turn), AllSkills, AllSkills);
}
