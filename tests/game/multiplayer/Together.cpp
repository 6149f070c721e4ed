#include "tests/game/multiplayer/Together.h"

#include <sys/wait.h>
#include <unistd.h>
#include <csignal>

#include <cstdio>
#include <sstream>

#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/Steps.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/sound/SoundLog.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Projectile.h"
#include "game/enemies/core/DangerSign.h"
#include "game/multiplayer/NetworkView.h"
#include "game/stage/RoomTrial.h"
#include "standins/relay/NetTime.h"
#include "standins/relay/RelayClient.h"
#include "standins/relay/RelayHost.h"
#include "tests/TestFolder.h"
#include "tests/game/GoodNetwork.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/standins/LossyConnection.h"

static constexpr int JoinTimeoutFrames = 600;  // until both are in the level

static uint32_t TimeOf(int frame) {
    return uint32_t(frame * 1000 / 60);
}

static std::string GestureOf(const EnemyBehavior& enemy) {
    auto* animator = enemy.object->Get<Animator>();
    std::string state = animator ? animator->State() : "";
    if (state.starts_with("Death")) return "Death";  // each game picks one of several
    return state.empty() ? "-" : state;
}

// Writes one line: "room report {id health colliders x z gesture} | shots signs | {sound}". The
// parts in braces are repeated for each enemy and each sound.
static std::string DescribeFrame(const std::string& report, bool hasShots) {
    std::string line = Text(Scenes::ActiveName().empty() ? "nowhere" : Scenes::ActiveName(), " ",
                            report.empty() ? "-" : report, " ");
    for (const Ref<NetworkView>& view : NetworkView::All()) {  // far fewer than there are objects
        auto* enemy =
            view && view->object->IsActive() ? view->object->Get<EnemyBehavior>() : nullptr;
        if (!enemy) continue;
        Vector3 position = enemy->object->Position();
        auto colliders = std::ranges::count_if(enemy->object->GetAllInChildren<Collider>(),
                                               [](Collider* part) { return part->IsEnabled(); });
        line += Text(enemy->photonView->ViewID, " ", enemy->Stats()->CurrentHP, " ", colliders, " ",
                     position.x, " ", position.z, " ", GestureOf(*enemy), " ");
    }
    line += Text("| ", hasShots ? Scenes::FindAll<Projectile>().size() : 0, " ",
                 hasShots ? Scenes::FindAll<DangerSign>().size() : 0, " |");
    for (const SoundLog::Entry& sound : SoundLog::Entries()) line += " " + sound.name;
    SoundLog::Clear();
    return line + "\n";
}

namespace {
// A game in a process of its own, which runs one frame whenever it is asked to.
class Game {
public:
    Game(int number, int port, const Together::Plan& plan) {
        int request[2], reply[2];
        if (pipe(request) != 0 || pipe(reply) != 0) throw std::runtime_error("no pipe");
        process = fork();
        if (process == 0) {
            close(request[1]), close(reply[0]);
            Play(number, port, plan, request[0], reply[1]);
            _exit(0);
        }
        close(request[0]), close(reply[1]);
        requestPipe = request[1];
        replyPipe = fdopen(reply[0], "r");
    }
    ~Game() {
        close(requestPipe);  // ends the process
        std::fclose(replyPipe);
        waitpid(process, nullptr, 0);
    }

    // Waits for the end, because on a busy machine the process closes its last sockets a while
    // later.
    void Kill() {
        siginfo_t end;
        if (kill(process, SIGKILL) == 0) waitid(P_PID, id_t(process), &end, WEXITED | WNOWAIT);
    }

    std::string RunFrame() {
        char* line = nullptr;
        size_t size = 0;
        if (write(requestPipe, "f", 1) != 1 || getline(&line, &size, replyPipe) < 0)
            throw std::runtime_error("a player's game has ended");
        std::string reply = line;
        free(line);
        return reply;
    }

private:
    static void Play(int number, int port, const Together::Plan& plan, int requests, int reply) {
        SetLogLevel(LogLevel::Silent);
        SetDataFolder(Text(TestFolder(), "/player", getpid()));
        auto client = std::make_unique<RelayClient>("127.0.0.1", port);
        RealtimeService::Instance = client.get();
        GoodNetwork network;
        Chance().Seed(uint64_t(number));
        std::optional<std::vector<Template<>>> enemies;
        if (!plan.enemies.empty()) enemies.emplace();
        for (const std::string& enemy : plan.enemies) enemies->push_back(TemplateNamed(enemy));
        RoomTrial::StartTogether(plan.rooms, enemies);
        ScriptedPlayer scriptedPlayer;
        Together::Turn turn{number - 1, 0, scriptedPlayer};
        std::string line;
        int resumeFrame = 0;
        for (char request; read(requests, &request, 1) == 1;) {
            NetTime::Set(TimeOf(++turn.frame));
            if (turn.frame == resumeFrame) Steps::NotifyPause(false);
            if (plan.turn && client && turn.frame >= resumeFrame) plan.turn(turn);
            if (turn.minimisedFor > 0) Steps::NotifyPause(true);
            float seconds = std::exchange(turn.minimisedFor, 0) + std::exchange(turn.hangsFor, 0);
            if (seconds > 0) {
                resumeFrame = turn.frame + int(seconds * 60);
                if (seconds == Together::Turn::ForEver) line = "over - | 0 0 |\n";
            }
            if (turn.isQuitting && std::exchange(client, nullptr)) line = "over - | 0 0 |\n";
            if (client && turn.frame >= resumeFrame) {
                plan.isPlayed ? scriptedPlayer.AdvanceFrame() : AdvanceFrame();
                line = DescribeFrame(turn.report, !plan.isPlayed);
            }
            if (write(reply, line.data(), line.size()) < 0) return;
        }
    }

    pid_t process;
    int requestPipe;
    FILE* replyPipe;
};
}  // namespace

Together::Moment Together::ReadMoment(const std::string& line, const Timeline& before) {
    Moment moment;
    if (!before.empty()) moment.sounds = before.back().sounds;
    std::istringstream words(line);
    words >> moment.room >> moment.report;
    for (std::string word; words >> word && word != "|";) {
        Enemy& enemy = moment.enemies[std::stoi(word)];
        words >> enemy.health >> enemy.colliders >> enemy.position.x >> enemy.position.z >>
            enemy.gesture;
        enemy.health = std::max(enemy.health, 0);
    }
    std::string bar;
    words >> moment.shots >> moment.signs >> bar;
    // Hits on a hero are decided by that player's game, and arrive late on a slow connection.
    // Critical hits, hearts and buttons are heard only by the player they belong to.
    for (std::string sound; words >> sound;)
        if (!sound.starts_with("Player_") && !sound.ends_with("_Critical") && sound != "Heal" &&
            sound != "ButtonClick")
            moment.sounds.insert(sound);
    return moment;
}

Together::Together(std::vector<std::string> enemies, float seconds, int delay, double loss)
    : Together(Plan{{"Jungle_Clearing"}, std::move(enemies), seconds, delay, loss}) {}

Together Together::Run(std::vector<std::string> rooms, std::vector<std::string> enemies,
                       float seconds) {
    return Together(Plan{std::move(rooms), std::move(enemies), seconds, 0, 0, true});
}

Together::Together(const Plan& plan)
    : hasBadConnection(plan.delay > 0 || plan.loss > 0),
      // A packet that is lost three times in a row is sent again after 0.6 seconds each time.
      slack(20 + plan.delay * 2 * 60 / 1000 + (plan.loss > 0 ? 112 : 0)) {
    StartOver();
    NetTime::Set(0);
    {
        auto relay = std::make_unique<RelayHost>();
        std::unique_ptr<LossyConnection> connection;
        if (plan.delay > 0 || plan.loss > 0)
            connection = std::make_unique<LossyConnection>(relay->Port(), plan.delay, plan.loss);
        int port = connection ? connection->Port() : relay->Port();
        Game players[] = {{1, port, plan}, {2, port, plan}};
        int end = JoinTimeoutFrames;
        for (int frame = 1; frame < end; ++frame) {
            NetTime::Set(TimeOf(frame));
            bool isKillTime = startFrame >= 0 && frame >= startFrame + int(plan.killedAfter * 60);
            for (int i = 0; i < 2; ++i) {
                if (i == plan.killed && isKillTime) {
                    players[i].Kill();
                    continue;
                }
                timelines[i].push_back(ReadMoment(players[i].RunFrame(), timelines[i]));
            }
            if (connection) connection->Step(TimeOf(frame));
            if (plan.killed == 2 && isKillTime) relay = nullptr;
            if (relay && !(plan.killed == 3 && isKillTime)) relay->Step();
            if (connection) connection->Step(TimeOf(frame));
            int enemies =
                int(timelines[0].back().enemies.size() + timelines[1].back().enemies.size());
            if (startFrame >= 0 && !plan.isPlayed && enemies == 0)
                end = std::min(end, frame + 2 * slack);
            if (startFrame >= 0 && frame % 60 == 0 && HaveArrived(plan.expectedHistories)) break;
            bool areBothThere = std::ranges::all_of(timelines, [&](const Timeline& each) {
                const Moment& now = each.back();
                return plan.isPlayed ? now.room == plan.rooms.front() : !now.enemies.empty();
            });
            if (startFrame >= 0 || !areBothThere) continue;
            startFrame = frame + slack;
            end = startFrame + int(plan.seconds * 60);
        }
    }
    NetTime::FollowRealTime();
}

bool Together::HaveArrived(const std::string (&expectedHistories)[2]) const {
    bool hasExpectation = !expectedHistories[0].empty() || !expectedHistories[1].empty();
    return hasExpectation && HistoryOf(0).starts_with(expectedHistories[0]) &&
           HistoryOf(1).starts_with(expectedHistories[1]);
}

template <class Predicate>
bool Together::HasMatchNear(const Timeline& timeline, int frame, Predicate&& matches) const {
    for (int nearbyFrame = std::max(frame - slack, 0); nearbyFrame <= frame + slack; ++nearbyFrame)
        if (nearbyFrame < int(timeline.size()) && matches(timeline[size_t(nearbyFrame)]))
            return true;
    return false;
}

// Lists all enemies that have left the arena, with the first position seen outside.
std::string Together::FindStrayEnemies(int player) const {
    std::map<int, Vector3> strays;
    for (const Moment& moment : timelines[player])
        for (const auto& [id, enemy] : moment.enemies) {
            auto [x, y, z] = enemy.position;
            if (x < 0 || x > 11 || z < -10 || z > 10) strays.emplace(id, enemy.position);
        }
    std::string found;
    for (const auto& [id, position] : strays)
        found += Text("player ", player + 1, " sees enemy ", id, " leave the arena at ", position.x,
                      " ", position.z, "\n");
    return found;
}

std::string Together::Differences() const {
    if (!HaveMet()) return "they have not met\n";
    std::string found = FindStrayEnemies(0) + FindStrayEnemies(1);
    for (int frame = startFrame + 60; frame + slack < int(timelines[0].size()); frame += 60) {
        for (int i = 0; i < 2; ++i) {
            const Moment& own = timelines[i][size_t(frame)];
            const Timeline& other = timelines[1 - i];
            // One shot, sign or gesture may end just before the next begins; the other player need
            // not see the gap.
            auto isMatchedNearby = [&](auto matches) {
                constexpr int gap = 5;
                for (int nearbyFrame = frame - gap; nearbyFrame <= frame + gap; ++nearbyFrame)
                    if (HasMatchNear(other, frame, [&](auto& moment) {
                            return matches(timelines[i][size_t(nearbyFrame)], moment);
                        }))
                        return true;
                return false;
            };
            std::string who =
                Text("after ", (frame - startFrame) / 60, " s, only player ", i + 1, " ");
            for (const auto& [id, enemy] : own.enemies) {
                bool hasSamePosition =
                    HasMatchNear(other, frame, [&, id = id, &enemy = enemy](auto& moment) {
                        auto same = moment.enemies.find(id);
                        return same ==
                                   moment.enemies.end() ||  // it died; the health check covers that
                               Distance(same->second.position, enemy.position) <
                                   (hasBadConnection ? 1.2f : 0.5f);
                    });
                // Each player sees their own hits first, so the health only has to agree within the
                // time window.
                auto healthOf = [id = id](const Moment& moment) {
                    auto same = moment.enemies.find(id);
                    return same != moment.enemies.end() ? same->second.health : 0;
                };
                bool hasSameHealth = HasMatchNear(other, frame,
                                                  [&, &enemy = enemy](auto& m) {
                                                      return healthOf(m) <= enemy.health;
                                                  }) &&
                                     HasMatchNear(other, frame, [&, &enemy = enemy](auto& m) {
                                         return healthOf(m) >= enemy.health;
                                     });
                if (!hasSamePosition)
                    found += Text(who, "sees enemy ", id, " at ", enemy.position.x, " ",
                                  enemy.position.z, "\n");
                bool hasSameColliders =
                    HasMatchNear(other, frame, [&, id = id, &enemy = enemy](auto& moment) {
                        auto same = moment.enemies.find(id);
                        return same == moment.enemies.end() ||
                               same->second.colliders == enemy.colliders;
                    });
                if (!hasSameColliders)
                    found += Text(who, "touches ", enemy.colliders, " parts of enemy ", id, "\n");
                bool hasSameGesture =
                    hasBadConnection || isMatchedNearby([id = id](auto& own, auto& moment) {
                        auto mine = own.enemies.find(id), same = moment.enemies.find(id);
                        return mine == own.enemies.end() || same == moment.enemies.end() ||
                               mine->second.gesture == same->second.gesture;
                    });
                if (!hasSameGesture)
                    found += Text(who, "sees ", enemy.gesture, " of enemy ", id, "\n");
                if (!hasSameHealth)
                    found += Text(who, "sees enemy ", id, " with health ", enemy.health, "\n");
            }
            if (hasBadConnection) continue;
            // Of many shots, some end a moment earlier or later.
            bool hasShots = isMatchedNearby([](auto& own, auto& moment) {
                return std::abs(moment.shots - own.shots) <= own.shots / 8;
            });
            bool hasSameSigns =
                isMatchedNearby([](auto& own, auto& moment) { return moment.signs == own.signs; });
            if (!hasSameSigns) found += Text(who, "sees ", own.signs, " signs", "\n");
            if (!hasShots) found += Text(who, "sees ", own.shots, " shots", "\n");
            for (const std::string& sound : own.sounds)
                if (!HasMatchNear(other, frame,
                                  [&](auto& moment) { return moment.sounds.contains(sound); }))
                    found += Text(who, "has heard ", sound, "\n");
        }
    }
    return found;
}

int Together::EnemiesLeft() const {
    return int(timelines[0].back().enemies.size());
}

std::string Together::HistoryOf(int player) const {
    std::string history, room = "nowhere", report = "-";
    auto appendChange = [&](std::string& last, const std::string& now) {
        if (std::exchange(last, now) != now) history += now + " ";
    };
    for (const Moment& moment : timelines[player]) {
        appendChange(room, moment.room);
        appendChange(report, moment.report);
    }
    return history;
}
