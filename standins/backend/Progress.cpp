#include "standins/backend/Progress.h"

#include <algorithm>

namespace backend {

int LevelAfter(const Call& call, int gain) {
    int level = call.profile.Level, experience = AddClamped(call.profile.CurrentXP, gain);
    while (const AccountLevelRow* row =
               Find(call.tables.accountLevels, &AccountLevelRow::Level, level)) {
        // The client looks up the row of any level it receives, so there must be one.
        bool isLast = !Find(call.tables.accountLevels, &AccountLevelRow::Level, level + 1);
        if (experience < row->XpToNextLevel || isLast) break;
        ++level;
    }
    return level;
}

void AddExperience(Call& call, int amount) {
    call.profile.Level = LevelAfter(call, amount);
    call.profile.CurrentXP = AddClamped(call.profile.CurrentXP, amount);
}

BestLevel* FindBestLevel(Profile& profile, int chapter) {
    auto found = std::ranges::find(profile.LevelProgress, chapter, &BestLevel::ChapterIndex);
    return found != profile.LevelProgress.end() ? &*found : nullptr;
}

void UnlockNextChapter(Call& call) {
    int& chapter = call.profile.MapProgress.Chapter;
    const ChapterRow* row = Find(call.tables.chapters, &ChapterRow::OrderNumber, chapter);
    const BestLevel* best = FindBestLevel(call.profile, chapter);
    // Going past the last chapter would leave the client without a chapter to play.
    if (row && best && best->Level >= row->LastLevel())
        chapter = std::min(chapter + 1, call.tables.LastChapter());
}

void BeginLaunch(Call& call, Launch launch, HeldPayment entry) {
    call.memory.Entry = std::move(entry);
    call.memory.LastLaunch = launch;
    call.memory.LastEndOfRun.clear();
}

void BeginHuntDay(Call& call) {
    if (call.LocalDate() <= call.memory.HuntDate) return;
    call.memory.HuntDate = call.LocalDate();
    call.profile.BossHuntData = {};
}

}  // namespace backend
