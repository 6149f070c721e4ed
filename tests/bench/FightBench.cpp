// How the fight feels, in figures: runs of players who react after a quarter of a second, quicker
// and slower, and of one who never moves. Whoever changes an enemy, a room or the hero looks at
// them before and after.
// ./test bench fight_lost_by_moving Court Ruins: only these rooms are fought, and all others
// skipped.
#define DOCTEST_CONFIG_DISABLE  // only the session is wanted of its header
#include <sstream>

#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/sound/SoundLog.h"
#include "game/combat/Parameters.h"
#include "game/combat/PlayerParameters.h"
#include "game/progression/quests/DailyQuestManager.h"
#include "game/progression/quests/Quests.h"
#include "game/skills/NewBullet.h"
#include "game/stage/RunReport.h"
#include "tests/InParallel.h"
#include "tests/bench/Bench.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/backend/TestSession.h"

namespace {
struct RoomTally {  // all its fights together
    int fights = 0, deaths = 0;
    double seconds = 0, lost = 0, lostSquared = 0, moving = 0, wait = 0;

    void operator+=(const RoomTally& other) {
        fights += other.fights;
        deaths += other.deaths;
        seconds += other.seconds;
        lost += other.lost;
        lostSquared += other.lost * other.lost;  // of a run, which fights in each room once
        moving += other.moving;
        wait += other.wait;
    }
    // How far the mean loss may be from the true one.
    double Doubt() const {
        double mean = lost / fights;
        return std::sqrt(std::max(lostSquared / fights - mean * mean, 0.0) / fights);
    }
};

struct RunTally {
    int count = 0;  // of runs
    std::map<std::string, RoomTally> rooms;
    int shots = 0, hits = 0, firstShots = 0, wrongFirstShots = 0;
    double cleared = 0;  // rooms

    void operator+=(const RunTally& other) {
        ++count;
        for (auto& [name, room] : other.rooms) rooms[name] += room;
        shots += other.shots;
        hits += other.hits;
        firstShots += other.firstShots;
        wrongFirstShots += other.wrongFirstShots;
        cleared += other.cleared;
    }
    double PerFight(double RoomTally::*value) const {
        double sum = 0, fights = 0;
        for (auto& [name, room] : rooms) {
            sum += room.*value;
            fights += room.fights;
        }
        return sum / fights;
    }
};
}  // namespace
DESCRIBE(RoomTally, void, fights, deaths, seconds, lost, moving, wait)
DESCRIBE(RunTally, void, rooms, shots, hits, firstShots, wrongFirstShots, cleared)

namespace {
struct Kind {
    bool standsStill = false;
    bool isMortal = false;  // others are healed after each hit and see every fight to its end
    size_t reaction = 15;   // frames
};

// Who is ready for a chapter by what he has earned, as content/players has him; a new player for
// the jungle.
class ReadyPlayer : public TestSession {
public:
    explicit ReadyPlayer(int chapter) {
        const char* const files[] = {nullptr, "ready-for-desert", "ready-for-snow",
                                     "ready-for-city"};
        if (const char* file = files[chapter - 2]) {
            auto player = ReadFile(Text(Content::Folder(), "/players/", file, ".json"));
            WriteFile(folder + "/backend/player.json", *player);
            Restart();
        }
        ReachMenu();
    }
};

// Plays one run through a chapter, 2 for the jungle. There is a session already.
class Run {
public:
    Run(Kind kind, unsigned seed, int chapter) : kind(kind), chapter(chapter) {
        for (unsigned run = 0; run < seed % 6; ++run) EndRun(int(run));  // rooms take turns
        Chance().Seed(seed);
        SoundLog::Clear();
        ScriptedPlayer player;
        player.standsStill = kind.standsStill;
        player.reaction = kind.reaction;
        player.PlayRun(60 * 60 * 12, [&] {
            GameSettings::ChapterToPlayID = chapter;
            if (Player::Instance && GameControl::Instance) Watch();
        });
        for (int frame = 0; frame < 20; ++frame) player.AdvanceFrame();  // lets go of all keys
        tally.hits = SoundLog::Count("Enemies_recieveDamage");
        tally.cleared = level - isDead;
    }

    RunTally tally;

private:
    void EndRun(int number) const {
        Json progress{{"ChapterIndex", chapter}, {"Level", -1}};
        RunReport::Send({{"CHAPTER_PROGRESS", progress.Write()},
                         {"LOOT", "[]"},
                         {"SCROLLS", "[]"},
                         {"EVENT_PLAYED", false},
                         {"HAS_DOUBLE_XP", false},
                         {"ELO_RATING", number}});
        AdvanceFrames(10);
    }
    void Watch() {
        Player& hero = *Player::Instance;
        GameControl& stage = *GameControl::Instance;
        if (std::exchange(level, SceneControl::CurrentScene) != SceneControl::CurrentScene) {
            wait = 0;
            hasBegun = false;
        }
        PlayerParameters& stats = *hero.Stats();
        int before = std::exchange(health, stats.CurrentHP);
        if (stage.IsPaused()) wait += FrameTime();
        bool isFighting = stage.EnemyParametersAssignedFlag && !stage.EnemyDictionary.IsEmpty();
        if (!isFighting || stage.IsPaused()) return;
        if (!IsAskedFor()) return stage.KillAllEnemies();
        RoomTally& room = tally.rooms[NameOfFight()];
        if (!std::exchange(hasBegun, true)) {
            ++room.fights;
            room.wait += wait;
        }
        room.seconds += FrameTime();
        room.lost += 100.0 * std::max(before - stats.CurrentHP, 0) / stats.MaxHealth;
        if (kind.isMortal) {
            if (!hero.PlayerDied || std::exchange(isDead, true)) return;
            ++room.deaths;
            return Scenes::Load("MenuScene");
        }
        health = stats.CurrentHP = stats.MaxHealth;
        bool isMoving = stats.State == CharacterState::Move;
        room.moving += isMoving ? FrameTime() : 0;
        if (isMoving) hasMoved = true;
        LookAtShots(hero);
    }

    static bool IsAskedFor() {
        auto isPart = [](const std::string& word) {
            return Scenes::ActiveName().find(word) != std::string::npos;
        };
        return Bench::words.empty() || std::ranges::any_of(Bench::words, isPart);
    }

    // Each boss counts by itself, until it is gone.
    std::string NameOfFight() const {
        std::string name = Text(chapter, level < 10 ? ".0" : ".", level, " ", Scenes::ActiveName());
        for (auto& [object, enemy] : GameControl::Instance->EnemyDictionary)
            if (object && object->layer == Parameters::BossLayer)
                return name + ", " + enemy->Stats()->EnemyName;
        return name;
    }

    // The first shot after a walk shows whether the hero has turned in time.
    void LookAtShots(const Player& hero) {
        std::vector<Ref<NewBullet>> flying;
        for (NewBullet* shot : Scenes::FindAll<NewBullet>()) {
            flying.push_back(shot);
            if (std::ranges::count(seen, flying.back()) > 0) continue;
            ++tally.shots;
            if (!hero.ClossestEnemy || !std::exchange(hasMoved, false)) continue;
            Vector3 way = hero.ClossestEnemy->Position() - hero.object->Position();
            ++tally.firstShots;
            tally.wrongFirstShots += Angle(shot->object->Forward(), way.Flat()) > 15;
        }
        seen = std::move(flying);
    }

    const Kind kind;
    const int chapter;
    bool isDead = false;
    int level = 0, health = 0;
    double wait = 0;  // since the room stands on the screen
    bool hasBegun = false, hasMoved = false;
    std::vector<Ref<NewBullet>> seen;
};

// Through all chapters.
RunTally PlayRuns(Kind kind) {
    InParallel all;
    unsigned runs = Bench::words.empty() ? 16 : 60;
    for (unsigned seed = 1; seed <= runs; ++seed)
        for (int chapter : {2, 3, 4, 5})
            all.Add([=] {
                ReadyPlayer session(chapter);
                return WriteRecord(Run(kind, seed, chapter).tally).Write() + "\n";
            });
    std::istringstream found(all.Run());
    RunTally sum;
    for (std::string line; std::getline(found, line);) {
        RunTally run;
        ReadRecord(run, Json::Parse(line));
        sum += run;
    }
    return sum;
}

// A "+" for each quest of the day that two runs complete, by somebody for whom they have just begun
// to count.
std::string QuestsOfTwoRuns(unsigned seed, int chapter) {
    ReadyPlayer session(chapter);
    std::string file = session.folder + "/backend/player.json";
    Json player = Json::Parse(ReadFile(file).value_or(""), file);
    player.Remove("Checksum");
    player["Profile"]["Level"] = QuestGoal::FirstLevel;
    player["Profile"].Remove("DailyQuestProgress");  // others come with the seed
    player["Profile"]["MapProgress"]["Chapter"] = chapter;
    WriteFile(file, player.Write());
    session.seed = seed;
    session.Restart();
    session.ReachMenu();
    AdvanceFrames(5);
    for (unsigned run : {0, 1}) Run({.isMortal = true}, 6 * seed + run, chapter);
    std::string done;
    for (Quest* quest : DailyQuestManager::Instance().GetSortedQuests())
        if (quest->QuestStatus == DailyQuestStatus::QuestDone) done += "+";
    return done;
}
}  // namespace

static const RunTally& Moving() {
    static const RunTally runs = PlayRuns({});
    return runs;
}
static const RunTally& Standing() {
    static const RunTally runs = PlayRuns({.standsStill = true});
    return runs;
}
static double Cleared(Kind kind) {
    kind.isMortal = true;
    RunTally runs = PlayRuns(kind);
    for (auto& [name, room] : runs.rooms)
        if (room.deaths > 0)
            std::printf("    %s: %d of %d die\n", name.c_str(), room.deaths, room.fights);
    return runs.cleared / runs.count;
}

static double ShowRooms(const RunTally& runs) {
    for (auto& [name, room] : runs.rooms) {
        if (room.fights == 0) continue;  // who was left when a boss had gone
        double fights = room.fights;
        std::printf("    %-40s %3d fights of %2.0f s, wait %.1f s, lost %2.0f +- %.0f %%\n",
                    name.c_str(), room.fights, room.seconds / fights, room.wait / fights,
                    room.lost / fights, room.Doubt());
    }
    return runs.PerFight(&RoomTally::lost);
}

// What the rooms cost should rise with their order.
BENCH(fight_lost_by_moving, "% of the health a room") {
    return ShowRooms(Moving());
}
BENCH(fight_lost_by_standing, "% of the health a room") {
    return ShowRooms(Standing());
}
BENCH(fight_wrong_first_shots, "%") {
    return 100.0 * Moving().wrongFirstShots / Moving().firstShots;
}
BENCH(fight_hits, "%") {
    return 100.0 * Moving().hits / Moving().shots;
}
BENCH(fight_cleared_by_quick, "rooms of ten") {
    return Cleared({.reaction = 8});
}
BENCH(fight_cleared_by_moving, "rooms of ten") {
    return Cleared({});
}
BENCH(fight_cleared_by_clumsy, "rooms of ten") {
    return Cleared({.reaction = 30});
}
BENCH(fight_cleared_by_standing, "rooms of ten") {
    return Cleared({.standsStill = true});
}
BENCH(fight_time_on_the_move, "%") {
    return 100 * Moving().PerFight(&RoomTally::moving) / Moving().PerFight(&RoomTally::seconds);
}
BENCH(fight_room, "s") {
    return Moving().PerFight(&RoomTally::seconds);
}
BENCH(fight_wait, "s") {  // from a room's picture to the first input that counts
    return Moving().PerFight(&RoomTally::wait);
}
BENCH(fight_quests, "done in two runs") {
    InParallel all;
    constexpr unsigned players = 16;
    for (unsigned seed = 1; seed <= players; ++seed)
        for (int chapter : {2, 3, 4, 5}) all.Add([=] { return QuestsOfTwoRuns(seed, chapter); });
    return double(all.Run().size()) / (4 * players);
}
