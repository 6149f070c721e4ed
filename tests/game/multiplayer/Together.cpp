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

// "room told id health touching x z gesture id health touching x z gesture | shots signs | sound
// sound"
static std::string DescribeFrame(const std::string& told, bool hasShots) {
    std::string line = Text(Scenes::ActiveName().empty() ? "nowhere" : Scenes::ActiveName(), " ",
                            told.empty() ? "-" : told, " ");
    for (const Ref<NetworkView>& view : NetworkView::All()) {  // far fewer than there are objects
        auto* enemy =
            view && view->object->IsActive() ? view->object->Get<EnemyBehavior>() : nullptr;
        if (!enemy) continue;
        Vector3 place = enemy->object->Position();
        auto touching = std::ranges::count_if(enemy->object->GetAllInChildren<Collider>(),
                                              [](Collider* part) { return part->IsEnabled(); });
        line += Text(enemy->photonView->ViewID, " ", enemy->Stats()->CurrentHP, " ", touching, " ",
                     place.x, " ", place.z, " ", GestureOf(*enemy), " ");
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
        int ask[2], answer[2];
        if (pipe(ask) != 0 || pipe(answer) != 0) throw std::runtime_error("no pipe");
        process = fork();
        if (process == 0) {
            close(ask[1]), close(answer[0]);
            Play(number, port, plan, ask[0], answer[1]);
            _exit(0);
        }
        close(ask[0]), close(answer[1]);
        asking = ask[1];
        answers = fdopen(answer[0], "r");
    }
    ~Game() {
        close(asking);  // ends the process
        std::fclose(answers);
        waitpid(process, nullptr, 0);
    }

    // Waits for the end, because on a busy machine the process closes its last sockets a while
    // later.
    void Kill() {
        siginfo_t end;
        if (kill(process, SIGKILL) == 0) waitid(P_PID, id_t(process), &end, WEXITED | WNOWAIT);
    }

    std::string Live() {
        char* line = nullptr;
        size_t size = 0;
        if (write(asking, "f", 1) != 1 || getline(&line, &size, answers) < 0)
            throw std::runtime_error("a player's game has ended");
        std::string answer = line;
        free(line);
        return answer;
    }

private:
    static void Play(int number, int port, const Together::Plan& plan, int asked, int answer) {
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
        ScriptedPlayer hands;
        Together::Turn turn{number - 1, 0, hands};
        std::string line;
        int resumeFrame = 0;
        for (char ask; read(asked, &ask, 1) == 1;) {
            NetTime::Set(TimeOf(++turn.frame));
            if (turn.frame == resumeFrame) Steps::NotifyPause(false);
            if (plan.turn && client && turn.frame >= resumeFrame) plan.turn(turn);
            if (turn.minimisedFor > 0) Steps::NotifyPause(true);
            float seconds = std::exchange(turn.minimisedFor, 0) + std::exchange(turn.hangsFor, 0);
            if (seconds > 0) {
                resumeFrame = turn.frame + int(seconds * 60);
                if (seconds == Together::Turn::ForEver) line = "over - | 0 0 |\n";
            }
            if (turn.isLeft && std::exchange(client, nullptr)) line = "over - | 0 0 |\n";
            if (client && turn.frame >= resumeFrame) {
                plan.isPlayed ? hands.AdvanceFrame() : AdvanceFrame();
                line = DescribeFrame(turn.told, !plan.isPlayed);
            }
            if (write(answer, line.data(), line.size()) < 0) return;
        }
    }

    pid_t process;
    int asking;
    FILE* answers;
};
}  // namespace

Together::Moment Together::ReadMoment(const std::string& line, const Story& before) {
    Moment moment;
    if (!before.empty()) moment.sounds = before.back().sounds;
    std::istringstream words(line);
    words >> moment.room >> moment.told;
    for (std::string word; words >> word && word != "|";) {
        Enemy& enemy = moment.enemies[std::stoi(word)];
        words >> enemy.health >> enemy.touching >> enemy.place.x >> enemy.place.z >> enemy.gesture;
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
    : isRough(plan.delay > 0 || plan.loss > 0),
      // A packet that is lost twice in a row is sent again after another 0.6 and 1.2 seconds.
      slack(20 + plan.delay * 2 * 60 / 1000 + (plan.loss > 0 ? 112 : 0)) {
    StartOver();
    NetTime::Set(0);
    {
        auto relay = std::make_unique<RelayHost>();
        std::unique_ptr<LossyConnection> road;
        if (plan.delay > 0 || plan.loss > 0)
            road = std::make_unique<LossyConnection>(relay->Port(), plan.delay, plan.loss);
        int port = road ? road->Port() : relay->Port();
        Game players[] = {{1, port, plan}, {2, port, plan}};
        int end = JoinTimeoutFrames;
        for (int frame = 1; frame < end; ++frame) {
            NetTime::Set(TimeOf(frame));
            bool isKillTime = begin >= 0 && frame >= begin + int(plan.killedAfter * 60);
            for (int i = 0; i < 2; ++i) {
                if (i == plan.killed && isKillTime) {
                    players[i].Kill();
                    continue;
                }
                stories[i].push_back(ReadMoment(players[i].Live(), stories[i]));
            }
            if (road) road->Step(TimeOf(frame));
            if (plan.killed == 2 && isKillTime) relay = nullptr;
            if (relay) relay->Step();
            if (road) road->Step(TimeOf(frame));
            int enemies = int(stories[0].back().enemies.size() + stories[1].back().enemies.size());
            if (begin >= 0 && !plan.isPlayed && enemies == 0)
                end = std::min(end, frame + 2 * slack);
            if (begin >= 0 && frame % 60 == 0 && HaveArrived(plan.ways)) break;
            bool areBothThere = std::ranges::all_of(stories, [&](const Story& story) {
                const Moment& now = story.back();
                return plan.isPlayed ? now.room == plan.rooms.front() : !now.enemies.empty();
            });
            if (begin >= 0 || !areBothThere) continue;
            begin = frame + slack;
            end = begin + int(plan.seconds * 60);
        }
    }
    NetTime::FollowRealTime();
}

bool Together::HaveArrived(const std::string (&ways)[2]) const {
    bool isAsked = !ways[0].empty() || !ways[1].empty();
    return isAsked && HistoryOf(0).starts_with(ways[0]) && HistoryOf(1).starts_with(ways[1]);
}

template <class IsAlike>
bool Together::IsSeen(const Story& by, int frame, IsAlike&& isAlike) const {
    for (int near = std::max(frame - slack, 0); near <= frame + slack; ++near)
        if (near < int(by.size()) && isAlike(by[size_t(near)])) return true;
    return false;
}

// Lists all enemies that have left the arena, with the first position seen outside.
std::string Together::FindStrayEnemies(int player) const {
    std::map<int, Vector3> strays;
    for (const Moment& moment : stories[player])
        for (const auto& [id, enemy] : moment.enemies) {
            auto [x, y, z] = enemy.place;
            if (x < 0 || x > 11 || z < -10 || z > 10) strays.emplace(id, enemy.place);
        }
    std::string found;
    for (const auto& [id, place] : strays)
        found += Text("player ", player + 1, " sees enemy ", id, " leave the arena at ", place.x,
                      " ", place.z, "\n");
    return found;
}

std::string Together::Differences() const {
    if (!HaveMet()) return "they have not met\n";
    std::string found = FindStrayEnemies(0) + FindStrayEnemies(1);
    for (int frame = begin + 60; frame + slack < int(stories[0].size()); frame += 60) {
        for (int i = 0; i < 2; ++i) {
            const Moment& own = stories[i][size_t(frame)];
            const Story& other = stories[1 - i];
            // One shot, sign or gesture may end just before the next begins; the other player need
            // not see the gap.
            auto isSeenSoon = [&](auto isAlike) {
                constexpr int gap = 5;
                for (int near = frame - gap; near <= frame + gap; ++near)
                    if (IsSeen(other, frame, [&](auto& moment) {
                            return isAlike(stories[i][size_t(near)], moment);
                        }))
                        return true;
                return false;
            };
            std::string who = Text("after ", (frame - begin) / 60, " s, only player ", i + 1, " ");
            for (const auto& [id, enemy] : own.enemies) {
                bool hasPlace = IsSeen(other, frame, [&, id = id, &enemy = enemy](auto& moment) {
                    auto same = moment.enemies.find(id);
                    return same == moment.enemies.end() ||  // it died; the health check covers that
                           Distance(same->second.place, enemy.place) < (isRough ? 1.2f : 0.5f);
                });
                // Each player sees their own hits first, so the health only has to agree within the
                // time window.
                auto healthOf = [id = id](const Moment& moment) {
                    auto same = moment.enemies.find(id);
                    return same != moment.enemies.end() ? same->second.health : 0;
                };
                bool hasHealth =
                    IsSeen(other, frame,
                           [&, &enemy = enemy](auto& m) { return healthOf(m) <= enemy.health; }) &&
                    IsSeen(other, frame,
                           [&, &enemy = enemy](auto& m) { return healthOf(m) >= enemy.health; });
                if (!hasPlace)
                    found += Text(who, "sees enemy ", id, " at ", enemy.place.x, " ", enemy.place.z,
                                  "\n");
                bool isTouchable = IsSeen(other, frame, [&, id = id, &enemy = enemy](auto& moment) {
                    auto same = moment.enemies.find(id);
                    return same == moment.enemies.end() || same->second.touching == enemy.touching;
                });
                if (!isTouchable)
                    found += Text(who, "touches ", enemy.touching, " parts of enemy ", id, "\n");
                bool hasGesture =
                    isRough || isSeenSoon([id = id](auto& own, auto& moment) {
                        auto mine = own.enemies.find(id), same = moment.enemies.find(id);
                        return mine == own.enemies.end() || same == moment.enemies.end() ||
                               mine->second.gesture == same->second.gesture;
                    });
                if (!hasGesture) found += Text(who, "sees ", enemy.gesture, " of enemy ", id, "\n");
                if (!hasHealth)
                    found += Text(who, "sees enemy ", id, " with health ", enemy.health, "\n");
            }
            if (isRough) continue;
            // Of many shots, some end a moment earlier or later.
            bool hasShots = isSeenSoon([](auto& own, auto& moment) {
                return std::abs(moment.shots - own.shots) <= own.shots / 8;
            });
            bool hasSigns =
                isSeenSoon([](auto& own, auto& moment) { return moment.signs == own.signs; });
            if (!hasSigns) found += Text(who, "sees ", own.signs, " signs", "\n");
            if (!hasShots) found += Text(who, "sees ", own.shots, " shots", "\n");
            for (const std::string& sound : own.sounds)
                if (!IsSeen(other, frame,
                            [&](auto& moment) { return moment.sounds.contains(sound); }))
                    found += Text(who, "has heard ", sound, "\n");
        }
    }
    return found;
}

int Together::ShotsSeen() const {
    int most = 0;
    for (const Moment& moment : stories[1]) most = std::max(most, moment.shots);
    return most;
}

int Together::EnemiesLeft() const {
    return int(stories[0].back().enemies.size());
}

std::string Together::HistoryOf(int player) const {
    std::string way, room = "nowhere", told = "-";
    auto follow = [&](std::string& last, const std::string& now) {
        if (std::exchange(last, now) != now) way += now + " ";
    };
    for (const Moment& moment : stories[player]) {
        follow(room, moment.room);
        follow(told, moment.told);
    }
    return way;
}
