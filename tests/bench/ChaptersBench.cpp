// The game from the first run to the last boss, as new players live it. Half of them react after a
// quarter of a second, the clumsy ones after half a second. Each plays an hour each evening, the
// first time two, and spends what he earns as a sensible player does. He buys nothing for money,
// watches no videos and leaves out challenges and events, so others get on a little faster.
#define DOCTEST_CONFIG_DISABLE  // only the session is wanted of its header
#include <ranges>
#include <sstream>

#include "engine/canvas/Button.h"
#include "game/economy/gifts/MapRewardUI.h"
#include "game/progression/NewTalentScreenControl.h"
#include "game/progression/TalentManager.h"
#include "game/progression/quests/DailyQuestProgressBar.h"
#include "game/progression/quests/DailyQuestUI.h"
#include "game/progression/quests/Quests.h"
#include "standins/backend/Tables.h"
#include "tests/InParallel.h"
#include "tests/bench/Run.h"
#include "tests/game/backend/TestSession.h"

using namespace backend;

namespace {
struct Owned {
    int coins = 0, experience = 0, items = 0, blueprints = 0;
};

struct PlayedRun {
    int player = 0, chapter = 0, day = 0, rooms = 0;
    bool isWon = false;
    double minutes = 0, lost = 0;  // % of the health a room
    Owned gain;
    // As he sets out.
    int damage = 0, health = 0, level = 0, talents = 0, rarities = 0, itemLevels = 0, coinsLeft = 0;
};
}  // namespace
DESCRIBE(Owned, void, coins, experience, items, blueprints)
DESCRIBE(PlayedRun, void, player, chapter, day, rooms, isWon, minutes, lost, gain, damage, health,
         level, talents, rarities, itemLevels, coinsLeft)

namespace {
class Newcomer : public TestSession {
public:
    explicit Newcomer(int number) : number(number) { StartAgain(); }
    static bool IsClumsy(int number) { return number % 2 == 0; }

    PlayedRun Play() {
        FindEnergy();
        State before = Known();
        PlayedRun played = Describe(before);
        unsigned chance = unsigned(6 * (100 * number + ++runs));  // rooms take turns by themselves
        size_t reaction = IsClumsy(number) ? 30 : 15;
        Run run({.isMortal = true, .reaction = reaction}, chance, played.chapter);
        if (run.frames == 0)
            throw std::runtime_error(
                Text("Player ", number, " is stuck in ", Scenes::ActiveName()));
        now += run.frames * int64_t(1000) / 60;
        StartAgain();
        State after = Known();
        Owned had = OwnedBy(before), has = OwnedBy(after);
        played.gain = {has.coins - had.coins, has.experience - had.experience,
                       has.items - had.items, has.blueprints - had.blueprints};
        played.isWon = !run.isDead;
        played.rooms = int(run.tally.cleared);
        played.minutes = run.frames / 3600.0;
        played.lost = run.tally.PerFight(&RoomTally::lost);
        played.damage = run.damage;
        played.health = run.health;
        Spend();
        return played;
    }

private:
    void StartAgain() {
        seed = unsigned(1000 * number + runs);
        Restart();
        if (!ReachMenu()) throw std::runtime_error("There is no menu");
        AdvanceFrames(5);
    }
    State Known() const {
        std::string file = folder + "/backend/player.json";
        return State::Read(Json::Parse(ReadFile(file).value_or(""), file));
    }
    // False when the backend refuses.
    bool Ask(const char* event, Json attribute = {}) {
        bool isDone = false;
        backend->SendEvent(event, std::move(attribute),
                           [&](const BackendReply& reply) { isDone = !reply.HasErrors; });
        Mailbox::Deliver();
        return isDone;
    }
    bool Credit(const char* currency, int amount, const char* reason) {
        return Ask("CREDIT_CURRENCY", {{"CURRENCY_DATA", Json({{"CURRENCY_TYPE", currency},
                                                               {"CURRENCY_AMMOUNT", amount},
                                                               {"CREDIT_REASON", reason}})}});
    }

    static Owned OwnedBy(const State& state) {
        Owned owned{state.balances.currency2, state.profile.CurrentXP,
                    int(state.profile.Inventory.size()), 0};
        for (auto& stack : state.profile.Scrolls) owned.blueprints += stack.Count;
        return owned;
    }
    PlayedRun Describe(const State& state) const {
        const Profile& profile = state.profile;
        PlayedRun run{
            .player = number, .chapter = profile.MapProgress.Chapter, .day = day, .gain = {}};
        run.level = profile.Level;
        run.talents = profile.TalentLevels();
        run.coinsLeft = state.balances.currency2;
        for (const StoredItem& item : profile.Inventory) {
            if (std::ranges::count(profile.Loadout, item.LocalID) == 0) continue;
            run.rarities += FindId(tables.items, item.ID)->_rarity;
            run.itemLevels += item.Level;
        }
        return run;
    }

    void FindEnergy() {
        constexpr int price = 5;
        constexpr int64_t minute = 60 * 1000;
        if (now > bedtime) {
            now = bedtime - Hour + Day;
            bedtime += Day;
            ++day;
        }
        for (; Ask("CALCULATE_TIME_REWARDS"), Known().balances.currency3 < price; now += minute)
            if (!Known().profile.HasCollectedFreeEnergy) Credit("Energy", 20, "Gift");
        StartAgain();
    }

    void Spend() {
        while (BuyTalent()) {
        }
        ClaimQuests();
        for (MapRewardUI* gift : Scenes::FindAll<MapRewardUI>()) Press(*gift);
        TakeDeals();
        TakeGifts();
        OpenCrates();
        Fuse();
        Wear();
        Raise();
    }

    static void Press(Object& button) {
        ::Call(button, "OnClick", {});
        AdvanceFrames(10);
    }
    static void ClaimQuests() {
        PopupManager::Instance->ShowPopup("DailyQuestsPopup");
        AdvanceFrames(40);
        auto isDone = [](auto* row) {
            return row->Quest && row->Quest->QuestStatus == DailyQuestStatus::QuestDone;
        };
        for (int quest = 0; quest < 6; ++quest) {
            auto rows = Scenes::FindAll<DailyQuestUI>();
            auto done = std::ranges::find_if(rows, isDone);
            if (done == rows.end()) break;
            (*done)->OnClaimButtonClick();
            AdvanceFrames(10);
        }
        for (auto* chest : Scenes::FindAll<DailyQuestProgressBarChest>()) Press(*chest);
    }
    // The free one, an epic crate, and blueprints for coins that would lie there.
    static void TakeDeals() {
        PopupManager::Instance->ShowPopup("DailyShopPopup");
        AdvanceFrames(40);
        for (auto [deal, times] : {std::pair(0, 1), std::pair(3, 1), std::pair(1, 3)})
            for (int i = 0; i < times; ++i) {
                if (deal == 1 && GamesparksData::PlayerData.Coins < 500) return;
                Scenes::Find("DailyShopPopup")
                    ->FindChild(Text("Deals/", deal, "/Buy"))
                    ->Get<Button>()
                    ->Click();
                AdvanceFrames(10);
            }
    }

    static bool BuyTalent() {
        std::optional<int> price = TalentManager::NextPrice();
        int owned = TalentManager::OwnedLevels();
        bool isOpen = NewTalentScreenControl::Instance && TalentManager::HasFreeLevel();
        if (!isOpen || !price || GamesparksData::PlayerData.Coins < *price) return false;
        NewTalentScreenControl::Instance->AcquireTalent();
        for (int i = 0; i < 600 && TalentManager::OwnedLevels() == owned; ++i) AdvanceFrame();
        return TalentManager::OwnedLevels() > owned;
    }

    void TakeGifts() {
        Ask("UNLOCK_NEXT_DAILY_GIFT");
        Ask("CLAIM_DAILY_GIFT");
        Ask("DT_GENERATE_WHEEL_PROGRESS_REWARDS");
        State state = Known();
        for (const BestLevel& best : state.profile.LevelProgress) {
            const ChapterRow* chapter =
                Find(tables.chapters, &ChapterRow::OrderNumber, best.ChapterIndex);
            if (!chapter) continue;
            for (int part = 0; part < 3; ++part) {
                if (best.Level * 3 < chapter->LastLevel() * (part + 1)) break;
                for (int status : {1, 2})
                    Ask("DT_SET_WHEEL_PROGRESS_REWARD_STATUS",
                        {{"DATA", Json({{"WHEEL_ID", best.ChapterIndex},
                                        {"REWARD_STATUS", status},
                                        {"REWARD_INDEX", part}})}});
            }
        }
    }

    void OpenCrates() {
        const SettingsTable& settings = tables.settings;
        Profile profile = Known().profile;
        struct Free {
            int crate, hours;
            int64_t begun;
            const char* good;
        };
        for (auto [crate, hours, begun, good] :
             {Free{0, settings.CommonCrateRewardInHours, profile.CommonCrateRewardTimerStarted,
                   "VG_COMMON_CRATE_KEY"},
              Free{1, settings.EpicCrateRewardInHours, profile.EpicCrateRewardTimerStarted,
                   "VG_EPIC_CRATE_KEY"}}) {
            if (begun != None && now >= begun + hours * Hour)
                Ask("DT_CREDIT_CRATE_KEY", {{"CRATE_TYPE", crate}});
            while (Buy(good)) {
            }
        }
        while (Buy("VG_EPIC_CRATE")) {
        }
    }
    bool Buy(const char* good) {
        return Ask("BUY_VIRTUAL_GOOD", {{"DATA", Json({{"VG_SHORT_CODE", good}})}});
    }

    void Fuse() {
        for (bool isFused = true; std::exchange(isFused, false);) {
            std::map<int, Json> equal;
            for (const StoredItem& item : Known().profile.Inventory) {
                Json& group = equal.try_emplace(item.ID, Json::NewList()).first->second;
                group.Add(item.LocalID);
                if (group.Size() < 3) continue;
                isFused = Ask("DT_FUSE", {{"DATA", Json({{"ITEM_LIST", group}})}});
                if (isFused) break;
            }
        }
    }

    double ValueOf(const StoredItem& item) const {
        const Json& main = FindId(tables.items, item.ID)->itemStats.At(0);
        return main["val"].Number() + main["increaseValue"].Number() * (item.Level - 1);
    }
    void Wear() {
        std::map<int, StoredItem> best;
        for (const StoredItem& item : Known().profile.Inventory) {
            StoredItem& worn = best.try_emplace(item.ItemType, item).first->second;
            if (ValueOf(item) > ValueOf(worn)) worn = item;
        }
        Json loadout = Json::NewList();
        for (auto& [slot, item] : best) loadout.Add(item.LocalID);
        Ask("DT_UPDATE_LOADOUT", {{"NEW_LOADOUT", loadout}});
    }

    // The lowest first.
    void Raise() {
        for (bool isRaised = true; std::exchange(isRaised, false);) {
            Profile profile = Known().profile;
            std::ranges::sort(profile.Inventory, {}, &StoredItem::Level);
            for (const StoredItem& item : profile.Inventory) {
                if (std::ranges::count(profile.Loadout, item.LocalID) == 0) continue;
                Json which{{"LOCAL_ID", item.LocalID}};
                isRaised = Ask("LEVEL_UP_ITEM_FREE", which) || Ask("DT_LEVEL_UP_ITEM", which);
                if (isRaised) break;
            }
        }
    }

    const int number;
    const Tables tables = Tables::Load();
    int runs = 0, day = 1;
    int64_t bedtime = now + 2 * Hour;
};

// A line for each run.
std::string PlayAll(int player) {
    constexpr int mostForOne = 60;  // chapter
    std::string all;
    try {
        Newcomer newcomer(player);
        for (int chapter = 0, runs = 0; runs < mostForOne; ++runs) {
            PlayedRun run = newcomer.Play();
            all += WriteRecord(run).Write() + "\n";
            if (run.isWon && run.chapter == 5) break;
            if (std::exchange(chapter, run.chapter) != run.chapter) runs = 0;
        }
    } catch (const std::exception& trouble) {
        all += Text(trouble.what(), "\n");
    }
    return all;
}

template <class Value>
double Mean(const std::vector<PlayedRun>& runs, Value value) {
    double sum = 0;
    for (const PlayedRun& run : runs) sum += std::invoke(value, run);
    return runs.empty() ? 0 : sum / double(runs.size());
}

void ShowChapter(const char* who, int chapter, const std::vector<PlayedRun>& runs) {
    std::vector<PlayedRun> first, lost;
    std::map<int, int> count;  // by player
    for (const PlayedRun& run : runs) {
        if (++count[run.player] == 1) first.push_back(run);
        if (!run.isWon) lost.push_back(run);
    }
    auto [least, most] = std::ranges::minmax(std::views::values(count));
    std::printf(
        "    Chapter %d, %s: %d of %d win, after %d to %d runs of %.1f min; %.0f %% lost a room\n",
        chapter - 1, who, int(runs.size() - lost.size()), int(count.size()), least, most,
        Mean(runs, &PlayedRun::minutes), Mean(runs, &PlayedRun::lost));
    std::printf("        come on day %.1f with", Mean(first, &PlayedRun::day));
    const std::pair<const char*, int PlayedRun::*> state[] = {
        {"damage", &PlayedRun::damage},     {"health", &PlayedRun::health},
        {"talents", &PlayedRun::talents},   {"levels of items", &PlayedRun::itemLevels},
        {"rarities", &PlayedRun::rarities}, {"coins left", &PlayedRun::coinsLeft}};
    for (auto [name, value] : state) std::printf(" %.0f %s,", Mean(first, value), name);
    std::printf(" level %.0f\n", Mean(first, &PlayedRun::level));
    if (lost.empty()) return;
    std::printf("        lost in room %.1f, which leaves", Mean(lost, &PlayedRun::rooms) + 1);
    const std::pair<const char*, int Owned::*> gains[] = {{"coins", &Owned::coins},
                                                          {"experience", &Owned::experience},
                                                          {"items", &Owned::items},
                                                          {"blueprints", &Owned::blueprints}};
    for (auto [name, value] : gains) {
        auto gain = [value](const PlayedRun& run) { return run.gain.*value; };
        int worst = gain(std::ranges::min(lost, {}, gain));
        std::printf("  %.1f %s (at least %d)", Mean(lost, gain), name, worst);
    }
    std::printf("\n");
}
}  // namespace

BENCH(chapters, "of 8 players win the last one") {
    InParallel all;
    for (int player = 1; player <= 8; ++player) all.Add([player] { return PlayAll(player); });
    std::istringstream found(all.Run());
    std::map<std::pair<int, bool>, std::vector<PlayedRun>> runs;
    int winners = 0;
    for (std::string line; std::getline(found, line);) {
        if (!line.starts_with('{')) {
            std::printf("    %s\n", line.c_str());
            continue;
        }
        PlayedRun run;
        ReadRecord(run, Json::Parse(line));
        runs[{run.chapter, Newcomer::IsClumsy(run.player)}].push_back(run);
        winners += run.chapter == 5 && run.isWon;
    }
    for (auto& [kind, played] : runs)
        ShowChapter(kind.second ? "clumsy" : "able", kind.first, played);
    return winners;
}
