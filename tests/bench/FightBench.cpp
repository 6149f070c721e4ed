// The feel of the fights, in figures: runs by players who react after a quarter of a second, by
// quicker and slower ones, and by one who never moves. Compare them before and after changing an
// enemy, a room or the hero.
// ./test bench fight_lost_by_moving Court Ruins: fights only in these rooms and skips all others.
#define DOCTEST_CONFIG_DISABLE  // the test headers use doctest, but a benchmark runs no tests
#include <sstream>

#include "game/progression/quests/DailyQuestManager.h"
#include "game/progression/quests/Quests.h"
#include "tests/ParallelRunner.h"
#include "tests/bench/ReadyPlayer.h"
#include "tests/bench/Run.h"

DESCRIBE(RoomTally, void, fights, deaths, seconds, lost, moving, wait)
DESCRIBE(RunTally, void, rooms, shots, hits, firstShots, wrongFirstShots, cleared)

// Rooms such as Arena_Wave belong to every chapter.
static bool IsSelected(const RunOptions& options, const Chapter& chapter) {
    if (!options.boss.empty()) return &ChapterOfBoss(options.boss) == &chapter;
    return std::ranges::any_of(Content::Names("scenes"), [&](const std::string& room) {
        const Chapter* home = ChapterOfRoom(room);
        return IsRoomSelected(room) && (!home || home == &chapter);
    });
}

RunTally PlayRuns(RunOptions options, unsigned runs) {
    ParallelRunner all;
    for (unsigned seed = 1; seed <= runs; ++seed)
        for (int chapter : {2, 3, 4, 5}) {
            if (!IsSelected(options, Chapters[chapter - 2])) continue;
            all.Add([=] {
                ReadyPlayer session(chapter);
                return WriteRecord(Run(options, seed, chapter).tally).Write() + "\n";
            });
        }
    std::istringstream found(all.Run());
    RunTally sum;
    for (std::string line; std::getline(found, line);) {
        RunTally run;
        ReadRecord(run, Json::Parse(line));
        sum += run;
    }
    return sum;
}

namespace {
// Returns a "+" for each daily quest that two runs complete, for a player who has just reached the
// level for quests.
std::string QuestsOfTwoRuns(unsigned seed, int chapter) {
    ReadyPlayer session(chapter);
    std::string file = session.folder + "/backend/player.json";
    Json player = Json::Parse(ReadFile(file).value_or(""), file);
    player.Remove("Checksum");
    player["Profile"]["Level"] = QuestGoal::FirstLevel;
    player["Profile"].Remove("DailyQuestProgress");  // so that the seed draws new ones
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

static const RunTally& MovingPlayer() {
    static const RunTally runs = PlayRuns({});
    return runs;
}
static const RunTally& StandingPlayer() {
    static const RunTally runs = PlayRuns({.standsStill = true});
    return runs;
}
static double ClearedRooms(RunOptions options) {
    options.isMortal = true;
    RunTally runs = PlayRuns(options);
    for (auto& [name, room] : runs.rooms)
        if (room.deaths > 0)
            std::printf("    %s: %d of %d die\n", name.c_str(), room.deaths, room.fights);
    return runs.cleared / runs.count;
}

void ShowRooms(const RunTally& runs) {
    for (auto& [name, room] : runs.rooms) {
        if (room.fights == 0) continue;  // enemies left over from a boss fight
        double fights = room.fights;
        std::printf(
            "    %-40s %3d fights of %2.0f s, wait %.1f s, lost %2.0f +- %.0f %%, %d fall\n",
            name.c_str(), room.fights, room.seconds / fights, room.wait / fights,
            room.lost / fights, room.StandardError(), room.defeats);
    }
}
static double ShowLosses(const RunTally& runs) {
    ShowRooms(runs);
    return runs.PerFight(&RoomTally::lost);
}

// The health lost should rise from room to room.
BENCH(fight_lost_by_moving, "% of the health a room") {
    return ShowLosses(MovingPlayer());
}
BENCH(fight_lost_by_standing, "% of the health a room") {
    return ShowLosses(StandingPlayer());
}
BENCH(fight_wrong_first_shots, "%") {
    return 100.0 * MovingPlayer().wrongFirstShots / MovingPlayer().firstShots;
}
BENCH(fight_hits, "%") {
    return 100.0 * MovingPlayer().hits / MovingPlayer().shots;
}
BENCH(fight_cleared_by_quick, "rooms of ten") {
    return ClearedRooms({.reaction = 8});
}
BENCH(fight_cleared_by_moving, "rooms of ten") {
    return ClearedRooms({});
}
BENCH(fight_cleared_by_clumsy, "rooms of ten") {
    return ClearedRooms({.reaction = 30});
}
BENCH(fight_cleared_by_standing, "rooms of ten") {
    return ClearedRooms({.standsStill = true});
}
BENCH(fight_time_on_the_move, "%") {
    return 100 * MovingPlayer().PerFight(&RoomTally::moving) /
           MovingPlayer().PerFight(&RoomTally::seconds);
}
BENCH(fight_room, "s") {
    return MovingPlayer().PerFight(&RoomTally::seconds);
}
BENCH(fight_wait, "s") {  // from a room's first frame to the first input that counts
    return MovingPlayer().PerFight(&RoomTally::wait);
}
BENCH(fight_quests, "done in two runs") {
    ParallelRunner all;
    constexpr unsigned players = 16;
    for (unsigned seed = 1; seed <= players; ++seed)
        for (int chapter : {2, 3, 4, 5}) all.Add([=] { return QuestsOfTwoRuns(seed, chapter); });
    return double(all.Run().size()) / (4 * players);
}
