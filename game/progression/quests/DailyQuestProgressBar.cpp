#include "game/progression/quests/DailyQuestProgressBar.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/progression/quests/DailyQuestManager.h"
#include "game/progression/quests/QuestCatalogue.h"
#include "game/progression/quests/Quests.h"

DESCRIBE(DailyQuestProgressBarChest, Component, _chestID, _xpToUnlock, _collectedImage, _animator,
         threshold, OnClick)
DESCRIBE(DailyQuestProgressBarControl, Component, _chests, _fillBarImage, _totalXP)

using Codes = GamesparksShortCodes;
using GamesparksData::PlayerData;

static std::string OwedKey(int chest) {  // 1: it was tapped, and has not paid yet
    return Text("OwedQuestChest", chest);
}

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
    for (float part = 0; part < 1;) {
        part += 5 * FrameTime();
        _fillBarImage->fill = Lerp(from, to, part);
        co_await NextFrame();
    }
}

void DailyQuestProgressBarChest::OnCreate() {
    threshold->SetText(Text(_xpToUnlock));
}

const GamesparksData::DailyQuestProgressBarChest* DailyQuestProgressBarChest::FindProgress() const {
    auto& chests = PlayerData.DailyQuestProgress.ProgressBarStatus;
    auto own =
        std::ranges::find(chests, _chestID, &GamesparksData::DailyQuestProgressBarChest::ChestID);
    return own == chests.end() ? nullptr : &*own;
}

void DailyQuestProgressBarChest::CheckForStatusUpdate(int claimedXP) {
    auto* progress = FindProgress();
    if (!progress) return;
    if (progress->Status == RewardStatus::Inactive && claimedXP >= _xpToUnlock)
        DailyQuestManager::Instance().Ask(Codes::S_DAILY_PROGRESS_BAR_CHEST_READY_TO_COLLECT,
                                          Codes::E_CHEST_ID, _chestID, "");
    if (progress->Status == RewardStatus::Collected) PayOwed();
    _animator->SetBool("PlayActiveAnim", progress->Status == RewardStatus::ReadyToCollect);
    _collectedImage->SetActive(progress->Status == RewardStatus::Collected);
}

void DailyQuestProgressBarChest::OnClick() {
    auto* progress = FindProgress();
    if (!progress || progress->Status != RewardStatus::ReadyToCollect) return;
    if (DailyQuestManager::Instance().Ask(Codes::S_COLLECT_QUEST_PROGRESS_BAR_CHEST,
                                          Codes::E_CHEST_ID, _chestID, ""))
        Preferences::SetInt(OwedKey(_chestID), 1);
}

// The player may have left the menu, or the game, before the answer came.
void DailyQuestProgressBarChest::PayOwed() {
    if (Preferences::GetInt(OwedKey(_chestID)) == 0 || !GamesparksManager::CanSend()) return;
    Preferences::SetInt(OwedKey(_chestID), 0);
    auto chest = GamesparksData::DailyQuestProgressBarGS.find(_chestID);
    if (chest == GamesparksData::DailyQuestProgressBarGS.end()) return;
    if (auto reward = CopyOf(GamesparksData::DailyQuestRewardsGS, chest->second.ChestReward))
        reward->GiveReward();
}

void DailyQuestProgressBarControl::PrintData() const {
    for (auto& chest : _chests) chest->PrintData();
}

void DailyQuestProgressBarChest::PrintData() const {
    if (auto* progress = FindProgress())
        LogError("ChestID: ", _chestID, "\nStatus: ", NameOf(progress->Status));
}
