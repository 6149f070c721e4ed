#define DOCTEST_CONFIG_DISABLE  // the test headers use doctest, but a benchmark runs no tests
#include "tests/bench/Regular.h"

#include "game/backend/Replies.h"
#include "game/economy/gifts/MapRewardUI.h"
#include "game/progression/NewTalentScreenControl.h"
#include "game/skills/TalentManager.h"
#include "standins/backend/Progress.h"
#include "tests/bench/Run.h"

using namespace backend;

static constexpr int64_t Minute = 60 * 1000;
static constexpr int HuntChapter = 102;  // unlocked once the first chapter is won

// What the daily quests ask for, by quest ID; all others ask for kills.
enum Deed {
    GiftTaken = 1,
    ItemsFused,
    ItemRaised,
    TalentBought,
    CommonCrateOpened,
    EpicCrateOpened,
    RunsPlayed,
    EventPlayed,
    ChallengePlayed,
    VideoWatched = 24,
    DealTaken = 26,
    WheelSpun = 27
};

const std::vector<Regular::Habit> Regular::Habits{
    {"able", 14, 0.9f, 1}, {"average", 21, 0.75f, 4}, {"clumsy", 30, 0.55f, 9}};

Regular::Regular(int kind, int number, bool fights)
    : habit(Habits.at(size_t(kind))),
      number(number),
      fights(fights),
      chance(unsigned(7919 * number + kind)) {
    diary.habit = kind;
    OpenMenu();
}

Diary Regular::Play(int days) {
    int64_t evening = now + 7 * Hour;
    for (day = 0; day < days; ++day, evening += Day) {
        now = std::max(now, evening);
        bedtime = now + (chance.Range(20, 41) + (day == 0 ? 20 : 0)) * Minute;
        PlayDay();
    }
    return diary;
}

void Regular::PlayDay() {
    today = {};
    deeds.clear();
    hasHunted = false;
    if (day > 0) {
        TrackEarnings("gifts", [&] { TakeGifts(); });
        TrackEarnings("videos", [&] { WatchVideos(); });
    }
    while (now < bedtime) {
        VisitMenu();
        PlaySomething();
    }
    TrackEarnings("quests", [&] { TakeQuestChests(); });
    VisitMenu();
    Summarise();
}

// ---- Playing ----

// One hunt and one challenge a day, for the quests; runs while there is energy, then the remaining
// tickets.
void Regular::PlaySomething() {
    for (;; now += Minute) {
        Ask("CALCULATE_TIME_REWARDS");
        State state = LoadState();
        bool hasTicket = state.balances.currency5 > 0 && state.profile.Level >= 5;
        bool hasEnergy = state.balances.currency3 >= 5;
        if (FindBestLevel(state.profile, HuntChapter) && !std::exchange(hasHunted, true))
            return TrackEarnings("hunts", [&] { Hunt(); });
        if (hasTicket && (!hasEnergy || !deeds.contains(ChallengePlayed)))
            return TrackEarnings("tickets", [&] { UseTicket(); });
        if (hasEnergy) return TrackEarnings("runs", [&] { PlayRun(); });
        if (!state.profile.HasCollectedFreeEnergy) Credit("Energy", 20, "Gift");
    }
}

void Regular::PlayRun() {
    PlayedRun run{.chapter = LoadState().profile.MapProgress.Chapter - 1, .day = day + 1};
    fights&& worlds < run.chapter ? FightRun(run) : CalculateRun(run);
    now += Minute / 2;  // time in the menu
    if (run.isWon) worlds = std::max(worlds, run.chapter);
    int reached = 100 * run.chapter + run.rooms;
    run.idle = idle = reached > best ? 0 : idle + 1;
    best = std::max(best, reached);
    deeds.insert(RunsPlayed);
    diary.runs.push_back(run);
}

void Regular::FightRun(PlayedRun& run) {
    OpenMenu();  // so that the run starts with everything bought so far
    unsigned runSeed =
        unsigned(6 * (100 * number + int(diary.runs.size())));  // Run skips seed % 6 turns
    Run fought({.isMortal = true, .reaction = habit.reaction}, runSeed, run.chapter + 1);
    if (fought.frames == 0) throw std::runtime_error(Text("stuck in ", Scenes::ActiveName()));
    now += fought.frames * int64_t(1000) / 60;
    run.rooms = int(fought.tally.cleared);
    run.isWon = !fought.isDead;
    if (run.isWon) OpenMenu();  // skips the view of a newly won world
    damage = fought.damage;
    health = fought.health;
}

// Calculates a run without fighting it, for when only its earnings matter.
void Regular::CalculateRun(PlayedRun& run) {
    constexpr int rooms = 10, runsOfWorld[] = {2, 4, 8, 18};  // roughly what each world takes
    auto before = std::ranges::count(diary.runs, run.chapter, &PlayedRun::chapter);
    run.isWon = worlds < run.chapter ? before + 1 == runsOfWorld[run.chapter - 1]
                                     : chance.Chance(habit.wins);
    run.rooms = run.isWon ? rooms : chance.Range(3, rooms);
    now += run.rooms * Minute * 2 / 5;
    Debit("Energy", 5, "PLAY");
    RunLoot loot;
    ReadRecord(loot, ResponseOf(ReplyTo("LOOT_DROP_V3")));
    Json items = Json::NewList(), blueprints = Json::NewList();
    for (const ItemDrop& drop : loot.Items)
        if (drop.LevelToDrop < run.rooms) items.Add(WriteRecord(drop.Item));
    for (const BlueprintDrop& drop : loot.Scrolls)
        if (drop.LevelToDrop < run.rooms) blueprints.Add(WriteRecord(drop.Scroll));
    int coins = tables.baseCoins + tables.coinIncrease * (run.chapter - 1);
    Credit("Coins", coins * run.rooms / rooms, "LEVEL_END");
    EndRun(run.chapter + 1, run.rooms - 1, items, blueprints);
}

void Regular::EndRun(int chapter, int level, const Json& items, const Json& blueprints) {
    bool isOther = chapter > tables.LastChapter();
    Json progress{{"ChapterIndex", chapter}, {"Level", level}};
    Ask("DT_PLAYER_UPDATE_END_GAME", {{"DATA", Json({{"CHAPTER_PROGRESS", progress},
                                                     {"LOOT", items},
                                                     {"SCROLLS", blueprints},
                                                     {"EVENT_PLAYED", isOther},
                                                     {"HAS_DOUBLE_XP", false},
                                                     {"ELO_RATING", 0}})}});
}

// The earnings of another game mode: everything for a victory, half the coins for a defeat.
void Regular::EndOtherGame(double minutes, int coins, const SectorRow& prize) {
    now += int64_t(minutes * Minute);
    bool isWon = chance.Chance(habit.wins);
    Credit("Coins", isWon ? coins : coins / 2, "LEVEL_END");
    if (isWon) Take(prize, "EVENT_REWARD");
    EndRun(100, 3, Json::NewList(), Json::NewList());
}

// Returns the coins for a run of an event, which the backend's own tables leave out.
static int CoinsOf(int event) {
    return (*Tables::Document("EventParameters", 0))["Events"]
        .At(size_t(event - 1))["CoinsForThisEvent"]
        .Int();
}

void Regular::Hunt() {
    Ask("PLAY_BOSS_HUNT");
    EndOtherGame(1.5, CoinsOf(6), {.RewardType = int(Reward::CommonCrate), .Amount = 1});
}

// Alternates between a challenge, which can be played three times per ticket, and an event for two.
void Regular::UseTicket() {
    bool isForTwo = ++ticketsUsed % 2 == 0;
    deeds.insert(isForTwo ? EventPlayed : ChallengePlayed);
    if (isForTwo) {
        Debit("Ticket", 1, "EVENT_PLAY");
        return EndOtherGame(4, CoinsOf(1), FindId(tables.events, 1)->Rewards[0]);
    }
    Debit("Ticket", 1, "CHALLENGE_PURCHASE");
    const ChallengeRow& party = *FindId(tables.challenges, 3 + ticketsUsed / 2 % 3);
    for (int play = 0; play < tables.settings.DailyChallengesPerTicket; ++play) {
        Ask("DAILY_CHALLENGE_PURCHASED", {{"CHALLENGE_ID", party.ID}});
        EndOtherGame(2, tables.baseCoins * 4 / 10, party.Rewards[play > 0]);
    }
}

// ---- Gifts and free rewards ----

void Regular::TakeGifts() {
    Ask("UNLOCK_NEXT_DAILY_GIFT");
    if (Ask("CLAIM_DAILY_GIFT")) deeds.insert(GiftTaken);
}

void Regular::WatchVideos() {
    constexpr int videosPerDay = 2, wheelLevel = 7;
    deeds.insert(VideoWatched);
    const Json& wheel =
        (*Tables::Document("SpinningWheelParameters", 0))["SpinningWheelData"].At(4);
    for (int i = 0; i < videosPerDay; ++i) {
        now += Minute;
        Credit("Coins", tables.settings.VideoCoins, "Ad watched");
        Credit("Diamond", tables.settings.VideoDiamonds, "Ad watched");
        if (LoadState().profile.Level < wheelLevel) continue;
        now += Minute / 2;
        deeds.insert(WheelSpun);
        const Json* sector = nullptr;
        double drawn = chance.Range(0.0f, 99.9f);
        for (size_t next = 0; drawn >= 0; drawn -= (*sector)["Chance"].Number())
            sector = &wheel["SpinningWheelRewards"].At(next++);
        Take({(*sector)["RewardType"].Int(), (*sector)["Amount"].Int()}, "SPINNING_WHEEL_REWARDS");
    }
}

// Collects the gifts on the map, which shows the progress of the last run, and those of the stage
// wheels.
void Regular::TakeMapGifts() {
    AdvanceFrames(5);
    for (MapRewardUI* gift : Scenes::FindAll<MapRewardUI>()) {
        gift->OnClick();
        AdvanceFrames(10);
    }
    Ask("DT_GENERATE_WHEEL_PROGRESS_REWARDS");
    for (const BestLevel& best : LoadState().profile.LevelProgress) {
        const ChapterRow* chapter =
            Find(tables.chapters, &ChapterRow::OrderNumber, best.ChapterIndex);
        for (int third = 0; chapter && third < 3; ++third)
            for (int status : {1, 2})
                if (best.Level * 3 >= chapter->LastLevel() * (third + 1))
                    Ask("DT_SET_WHEEL_PROGRESS_REWARD_STATUS",
                        {{"DATA", Json({{"WHEEL_ID", best.ChapterIndex},
                                        {"REWARD_STATUS", status},
                                        {"REWARD_INDEX", third}})}});
    }
}

void Regular::TakeQuestChests() {
    constexpr int level = 6, thresholds[] = {30, 60, 100};
    if (LoadState().profile.Level < level) return;
    Ask("GENERATE_DAILY_QUESTS");
    int experience = 0;
    for (const QuestProgress& quest : LoadState().profile.DailyQuestProgress.DailyQuestStatus) {
        bool asksForKills = FindId(tables.quests, quest.ID)->type == "EnemyKillQuest";
        if (asksForKills ? deeds.contains(RunsPlayed) : deeds.contains(quest.ID)) experience += 20;
    }
    for (const ProgressChestRow& chest : tables.progressChests) {
        Json which{{"CHEST_ID", chest.ChestID}};
        if (experience < thresholds[chest.ChestID - 1]) break;
        Ask("DAILY_PROGRESS_BAR_CHEST_READY_TO_COLLECT", which);
        if (!Ask("COLLECT_QUEST_PROGRESS_BAR_CHEST", which)) continue;
        const QuestRewardRow& reward = *FindId(tables.questRewards, chest.ChestReward);
        if (reward.type == "QuestCoinReward") Credit("Coins", reward.Amount, "Quest Reward");
        if (reward.type == "QuestCrateGemReward") {
            Ask("DT_CREDIT_CRATE_KEY_ONLY", {{"CRATE_TYPE", int(backend::Crate::Common)}});
            Credit("Diamond", reward.Amount, "DAILY_QUEST");
        }
        if (reward.type == "QuestXpBlueprintReward") {
            Ask("DT_CREDIT_EXPERIENCE", {{"AMOUNT", reward.Amount}});
            Take({int(Reward::Blueprint), 5}, "");
        }
    }
}

// ---- Purchases and equipment ----

void Regular::VisitMenu() {
    TrackEarnings("the map", [&] { TakeMapGifts(); });
    int actions = 0;
    for (auto action :
         {&Regular::BuyTalents, &Regular::BuyCrates, &Regular::FuseItems, &Regular::WearBestItems,
          &Regular::LevelUpItems, &Regular::BuyDeals, &Regular::LevelUpItems})
        actions += (this->*action)();
    ++today.visits;
    today.emptyVisits += actions == 0;
}

// Talents, crates and deals unlock with lessons in the menu, after some runs.
bool Regular::HasPlayedRuns(int runs) const {
    return int(diary.runs.size()) >= runs;
}

int Regular::BuyTalents() {
    int before = LoadState().profile.TalentLevels(), owned = before;
    while (HasPlayedRuns(3) && Purse().currency2 >= PriceOfTalent() && PriceOfTalent() > 0) {
        NewTalentScreenControl::Instance->AcquireTalent();
        for (int i = 0; i < 600 && TalentManager::OwnedLevels() == owned; ++i) AdvanceFrame();
        owned = LoadState().profile.TalentLevels();
        deeds.insert(TalentBought);
    }
    return owned - before;
}

// Returns 0 while no talent can be bought.
int Regular::PriceOfTalent() const {
    Profile profile = LoadState().profile;
    int owned = profile.TalentLevels();
    const TalentCostRow* cost = Find(tables.talentCosts, &TalentCostRow::Level, owned + 1);
    return cost && owned < profile.Level ? cost->Price : 0;
}

// Returns the coins to keep for the next talent or the next level of a worn item.
int Regular::Savings() const {
    int savings = PriceOfTalent();
    Profile profile = LoadState().profile;
    for (const std::string& worn : profile.Loadout) {
        const StoredItem& item = *profile.FindItem(worn);
        if (const UpgradeRow* price = Find(tables.upgrades, &UpgradeRow::Level, item.Level))
            savings = std::max(savings, price->Gold);
    }
    return savings;
}

// Buys crates, and blueprints if coins are left over.
int Regular::BuyDeals() {
    if (!HasPlayedRuns(2)) return 0;
    Ask("RESET_DAILY_SHOP");
    deeds.insert(DealTaken);
    const auto& offers = tables.products.at(size_t(now / Day) % tables.products.size()).Offers;
    int bought = 0;
    for (size_t i = 0; i < offers.size(); ++i) {
        const OfferRow& offer = offers[i];
        Reward reward = Reward(offer.RewardType);
        auto wants = [&] {
            if (offer.Price == 0) return true;
            if (offer.CurrencyType == int(Currency::Diamond))
                return reward == Reward::EpicCrate && Purse().currency1 >= offer.Price;
            return Purse().currency2 >= offer.Price + Savings();
        };
        while (wants() && BuyDeal(int(i), offer)) bought += offer.Price > 0;
    }
    return bought;
}

bool Regular::BuyDeal(int number, const OfferRow& offer) {
    for (const OfferPurchases& purchases : LoadState().profile.DailyShopPurchase)
        if (purchases.Offer == number && purchases.Amount >= offer.DailyAvailableAmount)
            return false;
    const char* currency = offer.CurrencyType == int(Currency::Diamond) ? "Diamond" : "Coins";
    return Debit(currency, offer.Price, "DAILY SHOP PURCHASE") &&
           Ask("DAILY_SHOP_PURCHASE_MADE", {{"OFFER", number}}) &&
           Take({offer.RewardType, offer.Amount}, "DAILY SHOP");
}

int Regular::BuyCrates() {
    if (!HasPlayedRuns(2)) return 0;
    const SettingsTable& settings = tables.settings;
    Profile profile = LoadState().profile;
    auto takeFree = [&](backend::Crate crate, int64_t begun, int hours, const char* good) {
        if (begun != None && now >= begun + hours * Hour)
            Ask("DT_CREDIT_CRATE_KEY", {{"CRATE_TYPE", int(crate)}});
        while (Buy(good))
            deeds.insert(crate == backend::Crate::Common ? CommonCrateOpened : EpicCrateOpened);
    };
    takeFree(backend::Crate::Common, profile.CommonCrateRewardTimerStarted,
             settings.CommonCrateRewardInHours, "VG_COMMON_CRATE_KEY");
    takeFree(backend::Crate::Epic, profile.EpicCrateRewardTimerStarted,
             settings.EpicCrateRewardInHours, "VG_EPIC_CRATE_KEY");
    int bought = 0;
    while (Buy("VG_EPIC_CRATE")) ++bought;
    return bought;
}

int Regular::FuseItems() {
    std::map<int, Json> equal;
    for (const StoredItem& item : LoadState().profile.Inventory) {
        Json& group = equal.try_emplace(item.ID, Json::NewList()).first->second;
        group.Add(item.LocalID);
        if (group.Size() < 3 || !Ask("DT_FUSE", {{"DATA", Json({{"ITEM_LIST", group}})}})) continue;
        deeds.insert(ItemsFused);
        return 1 + FuseItems();
    }
    return 0;
}

// Wears the best item of each slot. Only an item worn for the first time counts as new.
int Regular::WearBestItems() {
    std::map<int, StoredItem> best;
    for (const StoredItem& item : LoadState().profile.Inventory) {
        StoredItem& worn = best.try_emplace(item.ItemType, item).first->second;
        if (ValueOf(item) > ValueOf(worn)) worn = item;
    }
    Json loadout = Json::NewList();
    int newCount = 0;
    for (auto& [slot, item] : best) {
        loadout.Add(item.LocalID);
        newCount += wornBefore.insert(item.ID).second;
    }
    Ask("DT_UPDATE_LOADOUT", {{"NEW_LOADOUT", loadout}});
    today.newItems += newCount;
    if (newCount > 0) idle = 0;
    return newCount;
}

double Regular::ValueOf(const StoredItem& item) const {
    const Json& main = FindId(tables.items, item.ID)->itemStats.At(0);
    return main["val"].Number() + main["increaseValue"].Number() * (item.Level - 1);
}

// Levels up worn items, the lowest level first.
int Regular::LevelUpItems() {
    Profile profile = LoadState().profile;
    std::ranges::sort(profile.Inventory, {}, &StoredItem::Level);
    for (const StoredItem& item : profile.Inventory) {
        Json which{{"LOCAL_ID", item.LocalID}};
        if (std::ranges::count(profile.Loadout, item.LocalID) == 0 ||
            (!Ask("LEVEL_UP_ITEM_FREE", which) && !Ask("DT_LEVEL_UP_ITEM", which)))
            continue;
        deeds.insert(ItemRaised);
        return 1 + LevelUpItems();
    }
    return 0;
}

void Regular::Summarise() {
    State state = LoadState();
    const Profile& profile = state.profile;
    today.worlds = worlds;
    today.damage = damage;
    today.health = health;
    today.level = profile.Level;
    today.talents = profile.TalentLevels();
    today.coins = state.balances.currency2;
    today.diamonds = state.balances.currency1;
    today.tickets = state.balances.currency5;
    for (const StoredBlueprints& stack : profile.Scrolls) today.blueprints += stack.Count;
    for (const StoredItem& item : profile.Inventory) {
        if (std::ranges::count(profile.Loadout, item.LocalID) == 0) continue;
        today.itemLevels += item.Level;
        today.rarities += FindId(tables.items, item.ID)->_rarity;
    }
    diary.days.push_back(today);
}

// ---- The backend ----

template <class Work>
void Regular::TrackEarnings(const char* source, Work work) {
    int coins = Purse().currency2;
    int64_t begun = now;
    work();
    Source& earned = today.sources[source];
    earned.coins += Purse().currency2 - coins;
    earned.minutes += double(now - begun) / Minute;
}

// Restarts the game, so that the menu knows everything that has been bought.
void Regular::OpenMenu() {
    seed = unsigned(1000 * number + 100000 * diary.habit + ++starts);
    Restart();
    if (!ReachMenu()) throw std::runtime_error("There is no menu");
    Preferences::SetInt("PlayerHit", habit.hits);
    AdvanceFrames(5);
}

State Regular::LoadState() const {
    std::string file = folder + "/backend/player.json";
    return State::Read(Json::Parse(ReadFile(file).value_or(""), file));
}

BackendReply Regular::ReplyTo(const char* event, Json attribute) {
    BackendReply answer;
    backend->SendEvent(event, std::move(attribute),
                       [&](const BackendReply& reply) { answer = reply; });
    Mailbox::Deliver();
    return answer;
}

static Json Money(const char* currency, int amount, const char* reason, const char* reasonKey) {
    return {
        {"CURRENCY_DATA",
         Json({{"CURRENCY_TYPE", currency}, {"CURRENCY_AMMOUNT", amount}, {reasonKey, reason}})}};
}
bool Regular::Credit(const char* currency, int amount, const char* reason) {
    return Ask("CREDIT_CURRENCY", Money(currency, amount, reason, "CREDIT_REASON"));
}
bool Regular::Debit(const char* currency, int amount, const char* reason) {
    return Ask("DEBIT_CURRENCY", Money(currency, amount, reason, "DEBIT_REASON"));
}

bool Regular::Take(const SectorRow& prize, const char* reason) {
    auto roll = [&](const char* event, Json attribute = {}) {
        return ResponseOf(ReplyTo(event, std::move(attribute)));
    };
    switch (Reward(prize.RewardType)) {
        case Reward::Diamond:
            return Credit("Diamond", prize.Amount, reason);
        case Reward::Coin:
            return Credit("Coins", prize.Amount, reason);
        case Reward::ReviveRune:
            return Credit("ReviveRune", prize.Amount, reason);
        case Reward::Blueprint:
            return Ask(
                "DT_ADD_SCROLLS",
                {{"SCROLL_JSON", roll("GENERATE_SCROLL_AMOUNT", {{"AMOUNT", prize.Amount}})}});
        case Reward::CommonCrate:
            return Ask("DT_ADD_TO_INVENTORY", {{"ITEM", roll("GENERATE_COMMON_CRATE_ITEM")}});
        case Reward::EpicCrate:
            return Ask("DT_ADD_TO_INVENTORY", {{"ITEM", roll("GENERATE_EPIC_CRATE_ITEM")}});
        default:
            throw std::runtime_error(Text("no way to take a reward ", prize.RewardType));
    }
}
