// The first two weeks of players who play for half an hour a day: how far they get, how often the
// menu has something for them, what they have left over, and what earns them coins.
// ./test bench weeks 1 2 plays only two of each kind.
// ./test bench purse skips the fights, and shows the effect of new prices within seconds.
#define DOCTEST_CONFIG_DISABLE  // the test headers use doctest, but a benchmark runs no tests
#include <cstdio>
#include <sstream>

#include "engine/Describe.h"
#include "tests/ParallelRunner.h"
#include "tests/bench/Bench.h"
#include "tests/bench/Regular.h"

DESCRIBE(Source, void, coins, minutes)
DESCRIBE(PlayedRun, void, chapter, day, rooms, isWon, idle)
DESCRIBE(PlayedDay, void, worlds, visits, emptyVisits, level, talents, itemLevels, rarities,
         newItems, damage, health, coins, diamonds, tickets, blueprints, sources)
DESCRIBE(Diary, void, habit, runs, days)

namespace {
constexpr int Days = 14, LastChapter = 4;
using Diaries = std::vector<Diary>;

std::string PlayWeeks(int habit, int number, bool fights) {
    try {
        return WriteRecord(Regular(habit, number, fights).Play(Days)).Write() + "\n";
    } catch (const std::exception& trouble) {
        return Text(Regular::Habits[size_t(habit)].name, " ", number, ": ", trouble.what(), "\n");
    }
}

// Prints the means of each day, without columns that are 0 on the first day.
void ShowDays(const Diaries& diaries) {
    const std::pair<const char*, int PlayedDay::*> columns[] = {
        {"worlds", &PlayedDay::worlds},     {"visits", &PlayedDay::visits},
        {"empty", &PlayedDay::emptyVisits}, {"new", &PlayedDay::newItems},
        {"level", &PlayedDay::level},       {"talents", &PlayedDay::talents},
        {"raised", &PlayedDay::itemLevels}, {"rarity", &PlayedDay::rarities},
        {"damage", &PlayedDay::damage},     {"health", &PlayedDay::health},
        {"coins", &PlayedDay::coins},       {"diamonds", &PlayedDay::diamonds},
        {"tickets", &PlayedDay::tickets},   {"blueprints", &PlayedDay::blueprints}};
    auto mean = [&](size_t day, int PlayedDay::*value) {
        double sum = 0;
        for (const Diary& diary : diaries) sum += diary.days[day].*value;
        return sum / double(diaries.size());
    };
    std::printf("    day");
    for (auto [name, value] : columns)
        if (mean(0, value) > 0) std::printf("%11s", name);
    for (size_t day = 0; day < Days; ++day) {
        std::printf("\n    %3d", int(day) + 1);
        for (auto [name, value] : columns)
            if (mean(0, value) > 0) std::printf("%11.*f", mean(day, value) < 10, mean(day, value));
    }
    std::printf("\n");
}

void ShowChapters(const Diaries& diaries) {
    for (int chapter = 1; chapter <= LastChapter; ++chapter) {
        std::printf("    world %d won", chapter);
        for (const Diary& diary : diaries) {
            int runs = 0, idle = 0;
            const PlayedRun* victory = nullptr;
            for (const PlayedRun& run : diary.runs) {
                if (run.chapter != chapter || victory) continue;
                ++runs;
                idle = std::max(idle, run.idle);
                if (run.isWon) victory = &run;
            }
            std::string when = victory ? Text("day ", victory->day) : "not yet";
            std::printf("  %s, %d runs (%d)", when.c_str(), runs, idle);
        }
        std::printf("\n");
    }
}

void ShowSources(const Diaries& diaries) {
    std::map<std::string, Source> all;
    for (const Diary& diary : diaries)
        for (const PlayedDay& day : diary.days)
            for (auto& [name, source] : day.sources) {
                all[name].coins += source.coins;
                all[name].minutes += source.minutes;
            }
    std::printf("    coins a day, and a minute:");
    for (auto& [name, source] : all)
        std::printf("  %s %.0f, %.0f", name.c_str(), source.coins / double(Days * diaries.size()),
                    source.minutes > 0 ? source.coins / source.minutes : 0);
    std::printf("\n");
}
// Returns the diaries of all players.
Diaries ShowWeeks(bool fights) {
    std::vector<int> numbers;
    for (const std::string& word : std::exchange(Bench::arguments, {}))  // or they'd filter rooms
        numbers.push_back(std::stoi(word));
    if (numbers.empty()) numbers = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12};
    ParallelRunner all;
    for (int number : numbers)
        for (size_t habit = 0; habit < Regular::Habits.size(); ++habit)
            all.Add([=] { return PlayWeeks(int(habit), number, fights); });
    std::istringstream found(all.Run());
    Diaries diaries;
    for (std::string line; std::getline(found, line);) {
        if (line.starts_with('{'))
            ReadRecord(diaries.emplace_back(), Json::Parse(line));
        else
            std::printf("    %s\n", line.c_str());
    }
    for (size_t habit = 0; habit < Regular::Habits.size(); ++habit) {
        Diaries alike = diaries;
        std::erase_if(alike, [=](const Diary& diary) { return diary.habit != int(habit); });
        if (alike.empty()) continue;
        std::printf("%s\n", Regular::Habits[habit].name);
        ShowDays(alike);
        if (fights) ShowChapters(alike);
        ShowSources(alike);
    }
    return diaries;
}
}  // namespace

BENCH(weeks, "players win the last world") {
    auto hasWon = [](const Diary& diary) { return diary.days.back().worlds == LastChapter; };
    return double(std::ranges::count_if(ShowWeeks(true), hasWon));
}

BENCH(purse, "coins lie about after two weeks") {
    Diaries diaries = ShowWeeks(false);
    double coins = 0;
    for (const Diary& diary : diaries) coins += diary.days.back().coins / double(diaries.size());
    return coins;
}
