// What the player takes into a run, and what they bring back.
#include <algorithm>

#include "engine/Crypto.h"
#include "engine/Describe.h"
#include "engine/Log.h"
#include "standins/backend/Events.h"
#include "standins/backend/Inventory.h"
#include "standins/backend/Progress.h"
#include "standins/backend/Wallet.h"

namespace backend {

static constexpr int EventRunExperience = 30;
static constexpr int FirstPlayableChapter = 2;
static constexpr size_t MaxProgressLength = 50'000;
// The boss hunt is unlocked by this entry, which no run can produce.
static constexpr BestLevel HuntUnlock{102, 16};

Json UpdateLoadout(Call& call) {
    std::vector<std::string> loadout;
    std::vector<int> slots;
    for (const Json& entry : call.attribute.List("NEW_LOADOUT")) {
        const StoredItem* item = call.profile.FindItem(entry.Text());
        if (!item || std::ranges::find(slots, item->ItemType) != slots.end()) continue;
        slots.push_back(item->ItemType);
        loadout.push_back(item->LocalID);
    }
    call.profile.Loadout = std::move(loadout);
    return {};
}

static const FirstGift* NextFirstGift(const Call& call) {
    const std::vector<FirstGift>& gifts = call.tables.loot.FirstGifts;
    size_t received = size_t(call.memory.FirstGifts);
    return received < gifts.size() ? &gifts[received] : nullptr;
}

static RunLoot PackFirstGift(Call& call, const FirstGift& gift) {
    RunLoot loot;
    for (int id : gift.Items) loot.Items.push_back({NewItem(RequireItem(call, id)), 1});
    for (const StoredBlueprints& stack : gift.Scrolls)
        loot.Scrolls.push_back(
            {BlueprintsOf(call, RequireItem(call, stack.ID).itemEquipmentType, stack.Count), 1});
    return loot;
}

// Never the first room, which is empty, or the last, which ends the run.
static int RandomRoom(Call& call) {
    const ChapterRow* chapter =
        Find(call.tables.chapters, &ChapterRow::OrderNumber, call.profile.MapProgress.Chapter);
    return call.random.Range(1, std::max(2, chapter ? chapter->LastLevel() : 2));
}

static RunLoot RollLoot(Call& call) {
    const LootRules& rules = call.tables.loot;
    RunLoot loot;
    if (call.random.Range(0, 100) < rules.ItemChancePerRun)
        loot.Items.push_back({RollCommon(call), RandomRoom(call)});
    std::vector<int> slots{Head, Hands, Necklace, Chest, Legs, Weapon};
    call.random.Shuffle(slots);
    for (int i = 0; i < rules.BlueprintStacksPerRun; ++i) {
        int count = call.random.Range(1, rules.MostBlueprintsPerStack + 1);
        int room = i == 0 ? 1 : RandomRoom(call);  // so that an early defeat also brings some
        loot.Scrolls.push_back({BlueprintsOf(call, slots[size_t(i)], count), room});
    }
    return loot;
}

// The first gifts drop one per run, each until the player has received it, because the menu
// tutorials build on them.
Json DropLoot(Call& call) {
    RunLoot& loot = call.profile.LootDrop;
    if (loot.IsEmpty()) {
        const FirstGift* gift = NextFirstGift(call);
        loot = gift ? PackFirstGift(call, *gift) : RollLoot(call);
    }
    return WriteRecord(loot);
}

Json DropFirstGifts(Call& call) {
    return DropLoot(call);
}

Json SetDynamicDifficulty(Call& call) {
    return call.profile.DynamicDifficulty = call.attribute.Int("VALUE");
}

static bool IsIn(const std::vector<StoredBlueprints>& stacks, const StoredBlueprints& wanted) {
    return std::ranges::find(stacks, wanted.ItemType, &StoredBlueprints::ItemType) != stacks.end();
}

namespace {
// What the client reports at the end of a run.
struct RunReport {
    int chapter, level;  // last completed level, from 0; -1 for none
    std::vector<StoredItem> items;
    std::vector<StoredBlueprints> blueprints;
    bool isEvent, hasDoubleExperience;
    int ratingChange;

    RunReport(const Call& call, const Fields& data)
        : chapter(data.Map("CHAPTER_PROGRESS").Int("ChapterIndex")),
          level(data.Map("CHAPTER_PROGRESS").Int("Level")),
          isEvent(data.Bool("EVENT_PLAYED")),
          hasDoubleExperience(data.Bool("HAS_DOUBLE_XP")),
          ratingChange(data.Int("ELO_RATING")) {
        for (const Json& entry : data.List("LOOT")) {
            Fields item(entry);
            items.push_back({.ID = item.Int("ID"), .LocalID = item.Value()["LocalID"].Text()});
        }
        for (const Json& entry : data.List("SCROLLS")) {
            Fields stack(entry);
            const ItemRow& row = RequireItem(call, stack.Int("ID"));
            int count = stack.Int("Count");
            if (!row.IsBlueprint() || count < 0) throw Refusal("NOT BLUEPRINTS");
            blueprints.push_back({row.ID, count, row.itemEquipmentType});
        }
    }
};
}  // namespace

static void CountPlay(std::vector<ChapterPlays>& plays, int chapter) {
    auto found = std::ranges::find(plays, chapter, &ChapterPlays::ChapterIndex);
    if (found != plays.end())
        ++found->PlayCount;
    else
        plays.push_back({chapter, 1});
}

static void SaveProgress(Call& call, const ChapterRow& chapter, int level) {
    Profile& profile = call.profile;
    if (level < 0) return;
    BestLevel* best = FindBestLevel(profile, chapter.OrderNumber);
    if (!best) best = &profile.LevelProgress.emplace_back(chapter.OrderNumber, level);
    best->Level = std::max(best->Level, level);
    if (level < chapter.LastLevel()) return;
    if (chapter.OrderNumber == profile.MapProgress.Chapter) UnlockNextChapter(call);
    if (chapter.OrderNumber == FirstPlayableChapter &&
        !FindBestLevel(profile, HuntUnlock.ChapterIndex))
        profile.LevelProgress.push_back(HuntUnlock);
}

static void TakeLoot(Call& call, const RunReport& run) {
    for (const StoredItem& item : run.items)
        if (!ClaimPromisedItem(call, item))
            LogWarning("Backend: item ", item.ID, " was never granted, so it is not kept");
    for (const StoredBlueprints& stack : run.blueprints)
        AddBlueprints(call, stack.ItemType, stack.Count);
}

// Collected items have already been removed from the loot.
static void CloseLoot(Call& call, const RunReport& run, bool isChapterRun, bool hadLoot) {
    RunLoot& loot = call.profile.LootDrop;
    std::erase_if(loot.Scrolls,
                  [&](const BlueprintDrop& drop) { return IsIn(run.blueprints, drop.Scroll); });
    if (hadLoot && loot.IsEmpty() && NextFirstGift(call)) ++call.memory.FirstGifts;
    if (isChapterRun) loot = {};  // otherwise the rest would drop again under the same IDs
}

Json EndRun(Call& call) {
    Fields data = call.attribute.Map("DATA");
    std::string checksum = ToHex(Md5(data.Value().Write()));
    call.extraReplyData["CURRENCIES"] = call.Balances();
    if (checksum == call.memory.LastEndOfRun) return WriteRecord(call.profile);  // sent twice

    RunReport run(call, data);
    const ChapterRow* chapter = Find(call.tables.chapters, &ChapterRow::OrderNumber, run.chapter);
    // A boss hunt reports itself like a chapter, and challenges send numbers that no chapter has.
    bool isChapterRun = chapter && !run.isEvent && call.memory.LastLaunch != Launch::Hunt;

    int experience = EventRunExperience;
    if (isChapterRun) {
        if (run.level < -1 || run.level > chapter->LastLevel()) throw Refusal("UNKNOWN LEVEL");
        CountPlay(call.profile.PlaythroughData, run.chapter);
        if (run.level + 1 >= chapter->LastLevel()) CountPlay(call.memory.LastFights, run.chapter);
        SaveProgress(call, *chapter, run.level);
        experience = call.tables.experiencePerRun * (run.level + 1) / (chapter->LastLevel() + 1);
    }
    bool hadLoot = !call.profile.LootDrop.IsEmpty();
    TakeLoot(call, run);
    CloseLoot(call, run, isChapterRun, hadLoot);
    AddExperience(call, run.hasDoubleExperience ? 2 * experience : experience);
    const SettingsTable& settings = call.tables.settings;
    call.profile.EloRating = AddClamped(
        call.profile.EloRating,
        std::clamp(run.ratingChange, settings.EloRatingDecrease, settings.EloRatingIncrease));
    call.memory.LastEndOfRun = checksum;
    call.memory.Entry = {};
    return WriteRecord(call.profile);
}

Json CreditExperience(Call& call) {
    int amount = call.attribute.Int("AMOUNT");
    bool isKnown = std::ranges::any_of(call.tables.questRewards, [&](const QuestRewardRow& reward) {
        return reward.Amount == amount && reward.type.find("Xp") != std::string::npos;
    });
    if (!isKnown) throw Refusal("UNKNOWN AMOUNT");
    AddExperience(call, amount);
    Release(call, {held::QuestChest});
    return {{"Level", call.profile.Level}, {"CurrentXP", call.profile.CurrentXP}};
}

Json SaveChapterProgress(Call& call) {
    Json progress = call.attribute.Map("DATA").Value();
    if (progress.Write().size() > MaxProgressLength) throw Refusal("TOO LONG");
    call.profile.ChapterProgress = std::move(progress);
    return {};
}

}  // namespace backend
