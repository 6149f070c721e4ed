// Cheats for developers, refused in the live project.
#include <algorithm>

#include "engine/Describe.h"
#include "standins/backend/Events.h"
#include "standins/backend/Inventory.h"
#include "standins/backend/NewPlayer.h"
#include "standins/backend/Progress.h"
#include "standins/backend/Wallet.h"

namespace backend {

static void Beat(Profile& profile, const ChapterRow& chapter) {
    BestLevel* best = FindBestLevel(profile, chapter.OrderNumber);
    if (!best) best = &profile.LevelProgress.emplace_back(chapter.OrderNumber);
    best->Level = chapter.LastLevel();
}

static void OpenChaptersUpTo(Call& call, int last, bool isLastBeaten) {
    for (const ChapterRow& chapter : call.tables.chapters) {
        bool isPlayable = chapter.OrderNumber >= call.tables.newPlayer.FirstChapter;
        if (isPlayable && chapter.OrderNumber < last + isLastBeaten) Beat(call.profile, chapter);
    }
    call.profile.MapProgress.Chapter = last;
}

Json UnlockAllChapters(Call& call) {
    call.RequireCheats();
    OpenChaptersUpTo(call, call.tables.LastChapter(), true);
    return WriteField(call.profile.LevelProgress);
}

Json UnlockAllItems(Call& call) {
    call.RequireCheats();
    Json items = Json::NewList();
    for (const ItemRow& row : call.tables.items)
        if (!row.IsBlueprint()) items.Add(WriteRecord(AddItem(call, NewItem(row))));
    return items;
}

Json ResetPlayer(Call& call) {
    call.RequireCheats();
    StartAnew(call.state, call.tables, call.now);
    return {};
}

Json CreditMultipleCurrencies(Call& call) {
    call.RequireCheats();
    for (const Json& entry : call.attribute.List("DATA")) {
        Fields credit(entry);
        int amount = credit.Int("Amount");
        if (amount < 0) throw Refusal("NEGATIVE AMOUNT");
        Give(call, credit.CurrencyOf("CurrencyType"), amount);
    }
    return call.Balances();
}

Json CheatChapter(Call& call) {
    call.RequireCheats();
    int chapter = call.attribute.Map("DATA").Int("WheelID");
    int first = call.tables.newPlayer.FirstChapter;
    OpenChaptersUpTo(call, std::clamp(chapter, first, call.tables.LastChapter()), false);
    return {};
}

}  // namespace backend
