#include "game/progression/quests/DailyQuestProgressBar.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/progression/quests/DailyQuestManager.h"
#include "game/progression/quests/QuestCatalogue.h"
#include "game/progression/quests/Quests.h"

DESCRIBE(DailyQuestProgressBarChest, Component, _chestID, _xpToUnlock, _collectedImage, _animator,
         threshold, OnClick)
DESCRIBE(DailyQuestProgressBarControl, Component, _chests, _fillBarImage, _totalXP)

using Codes = GamesparksShortCodes;
using GamesparksData::PlayerData;

void DailyQuestProgressBarControl::CalculateTotalXpBasedOnProgress() {
    int before = std::exchange(TotalXpBasedOnProgress, 0);
    for (auto& quest : PlayerData.DailyQuestProgress.DailyQuestStatus) {
        auto record = GamesparksData::DailyQuestsGS.find(quest.ID);
        if (record != GamesparksData::DailyQuestsGS.end() &&
            quest.DailyQuestStatus == DailyQuestStatus::RewardCollected)
            TotalXpBasedOnProgress += record->second->XP;
    }
    if (TotalXpBasedOnProgress != before) {
        LogInfo("Total XP : ", TotalXpBasedOnProgress);
        StopRoutine(filling);
        filling = StartRoutine(LerpFillAmount());
    }
    for (auto& chest : _chests) chest->CheckForStatusUpdate(TotalXpBasedOnProgress);
}

Routine DailyQuestProgressBarControl::LerpFillAmount() {
    float from = _fillBarImage->fill, to = float(TotalXpBasedOnProgress) / float(_totalXP);
    for (float fraction = 0; fraction < 1;) {
        fraction += 5 * FrameTime();
        _fillBarImage->fill = Lerp(from, to, fraction);
        co_await NextFrame();
    }
}

void DailyQuestProgressBarChest::OnCreate() {
    threshold->SetText(Text(_xpToUnlock));
}

const GamesparksData::DailyQuestProgressBarChest* DailyQuestProgressBarChest::FindProgress() const {
    auto& chests = PlayerData.DailyQuestProgress.ProgressBarStatus;
    auto found =
        std::ranges::find(chests, _chestID, &GamesparksData::DailyQuestProgressBarChest::ChestID);
    return found == chests.end() ? nullptr : &*found;
}

void DailyQuestProgressBarChest::CheckForStatusUpdate(int claimedXP) {
    auto* progress = FindProgress();
    if (!progress) return;
    if (progress->Status == RewardStatus::Inactive && claimedXP >= _xpToUnlock)
        DailyQuestManager::Instance().SendRequest(
            Codes::S_DAILY_PROGRESS_BAR_CHEST_READY_TO_COLLECT, Codes::E_CHEST_ID, _chestID, "");
    _animator->SetBool("PlayActiveAnim", progress->Status == RewardStatus::ReadyToCollect);
    _collectedImage->SetActive(progress->Status == RewardStatus::Collected);
}

// Uses no component, because the player may have left the menu before the backend replies.
static void GiveContents(int chestID) {
    auto chest = GamesparksData::DailyQuestProgressBarGS.find(chestID);
    if (chest == GamesparksData::DailyQuestProgressBarGS.end()) return;
    if (auto reward = CopyOf(GamesparksData::DailyQuestRewardsGS, chest->second.ChestReward))
        reward->GiveReward();
}

void DailyQuestProgressBarChest::OnClick() {
    auto* progress = FindProgress();
    if (progress && progress->Status == RewardStatus::ReadyToCollect)
        DailyQuestManager::Instance().SendRequest(Codes::S_COLLECT_QUEST_PROGRESS_BAR_CHEST,
                                                  Codes::E_CHEST_ID, _chestID, "",
                                                  [id = _chestID] { GiveContents(id); });
}

void DailyQuestProgressBarControl::PrintData() const {
    for (auto& chest : _chests) chest->PrintData();
}

void DailyQuestProgressBarChest::PrintData() const {
    if (auto* progress = FindProgress())
        LogError("ChestID: ", _chestID, "\nStatus: ", NameOf(progress->Status));
}
