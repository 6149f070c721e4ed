// Simulates a regular: someone who starts as a new player, plays for half an hour a day, longer on
// the first, and takes, buys and wears everything the menu offers. Runs are actually fought until
// the last world is won. Later runs and all other game modes are only calculated: they use up a
// typical amount of time, are won as often as such a player would win them, and pay what the tables
// say.
#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/Random.h"
#include "standins/backend/Tables.h"
#include "tests/game/backend/TestSession.h"

struct Source {
    int coins = 0;
    double minutes = 0;
};

struct PlayedRun {
    int chapter = 0, day = 0, rooms = 0;
    bool isWon = false;
    int idle = 0;  // consecutive runs that brought neither progress nor anything new to wear
};

struct PlayedDay {
    int worlds = 0;  // won so far
    int visits = 0,
        emptyVisits = 0;  // visits to the menu, and those among them that offered nothing to do
    int level = 0, talents = 0, itemLevels = 0, rarities = 0, newItems = 0;
    int damage = 0, health = 0;
    int coins = 0, diamonds = 0, tickets = 0, blueprints = 0;  // left at the end of the day
    std::map<std::string, Source> sources;
};

struct Diary {
    int habit = 0;
    std::vector<PlayedRun> runs;
    std::vector<PlayedDay> days;
};

class Regular : public TestSession {
public:
    struct Habit {
        const char* name;
        size_t reaction;  // frames
        float wins;       // share of the calculated runs that are won
        int hits;         // taken in boot camp; they set the difficulty
    };
    static const std::vector<Habit> Habits;

    Regular(int habit, int number, bool fights);
    Diary Play(int days);

private:
    void PlayDay();
    void PlaySomething();
    void PlayRun();
    void FightRun(PlayedRun& run);
    void CalculateRun(PlayedRun& run);
    void EndRun(int chapter, int level, const Json& items, const Json& blueprints);
    void Hunt();
    void UseTicket();
    void EndOtherGame(double minutes, int coins, const backend::SectorRow& prize);

    void TakeGifts();
    void WatchVideos();
    void TakeMapGifts();
    void TakeQuestChests();

    // Each returns the number of actions taken.
    int BuyTalents();
    int BuyDeals();
    int BuyCrates();
    int FuseItems();
    int WearBestItems();
    int LevelUpItems();

    void VisitMenu();
    bool HasPlayedRuns(int runs) const;
    int PriceOfTalent() const;
    int Savings() const;
    bool BuyDeal(int number, const backend::OfferRow& offer);
    double ValueOf(const backend::StoredItem& item) const;
    void Summarise();

    template <class Work>
    void TrackEarnings(const char* source, Work work);
    void OpenMenu();
    backend::State LoadState() const;
    backend::Balances Purse() const { return LoadState().balances; }
    BackendReply ReplyTo(const char* event, Json attribute = {});
    bool Ask(const char* event, Json attribute = {}) {
        return !ReplyTo(event, std::move(attribute)).HasErrors;
    }
    bool Buy(const char* good) {
        return Ask("BUY_VIRTUAL_GOOD", {{"DATA", Json({{"VG_SHORT_CODE", good}})}});
    }
    bool Credit(const char* currency, int amount, const char* reason);
    bool Debit(const char* currency, int amount, const char* reason);
    bool Take(const backend::SectorRow& prize, const char* reason);

    const Habit& habit;
    const int number;
    const bool fights;
    const backend::Tables tables = backend::Tables::Load();
    Random chance;
    Diary diary;
    PlayedDay today;
    int64_t bedtime = 0;
    int day = 0, starts = 0, ticketsUsed = 0;
    int worlds = 0, best = 0, idle = 0;  // worlds won, the farthest room, runs without progress
    int damage = 0, health = 0;          // of the hero at the start of the last run
    bool hasHunted = false;
    std::set<int> wornBefore;  // IDs
    std::set<int> deeds;       // done today, as quest IDs
};
