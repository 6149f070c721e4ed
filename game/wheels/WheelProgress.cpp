#include "game/wheels/WheelProgress.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "engine/canvas/Slider.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/backend/Replies.h"
#include "game/stage/Chapters.h"

DESCRIBE(ProgressBarRewardInfo, void, RewardID, Icon, CollectedIcon)
DESCRIBE(RewardOnProgressBar, Component, _icon, amount, _canvasGroup, _button, OnRewardClick)
DESCRIBE(MenuSpinnerProgressSlider, Component, _progressSlider, _sliderSpeed, _rewardHolder,
         _rewardPrefab, _rewardInfoList, _numberOfSegments)

using Codes = GamesparksShortCodes;
using GamesparksData::PlayerData;
using StatusRecord = GamesparksData::MainSpinningWheelProgressRewardStatus;

static constexpr float ArrivalTolerance = 0.005f;  // this close, the easing bar counts as arrived

static bool ReadStatuses(const BackendReply& reply) {
    if (IsError(reply, "")) return false;
    PlayerData.WheelProgressRewardStatus = ReadList<StatusRecord>(ResponseOf(reply));
    return true;
}

static float ChapterProgress(int chapter) {
    auto found = GamesparksData::ChapterDataGS.find(chapter);
    if (found == GamesparksData::ChapterDataGS.end()) return 0;
    int rooms = RoomCount(found->second.Levels.size());
    return rooms > 0 ? float(GamesparksData::UserData::GetTopStage(chapter)) / float(rooms) : 0;
}

void MenuSpinnerProgressSlider::OnFirstFrame() {
    const Rect& bar = *Rect::Of(*_progressSlider->object);
    _rewardHolder->object->SetLocalPosition({-bar.Width() / 2 - 1.5f, 0, 0});
    if (!IsSignedIn()) return;
    _valueToReach = ChapterProgress(GameSettings::ChapterToPlayID);
    GamesparksManager::Instance.LogEventRequest(
        Codes::S_DT_GENERATE_WHEEL_PROGRESS_REWARDS,
        IfAlive(this, &MenuSpinnerProgressSlider::SetProgressResponse));
}

void MenuSpinnerProgressSlider::SetProgressResponse(const BackendReply& reply) {
    if (!ReadStatuses(reply)) return;
    auto wheel =
        GamesparksData::MainSpinningWheelProgressRewardsGS.find(GameSettings::ChapterToPlayID);
    if (wheel == GamesparksData::MainSpinningWheelProgressRewardsGS.end()) return;
    const auto& rewards = wheel->second.Rewards;
    for (int i = 0; float(i) < _numberOfSegments && i < int(rewards.size()); ++i)
        AddReward(i, rewards[size_t(i)]);
}

void MenuSpinnerProgressSlider::AddReward(int order, const GamesparksData::RewardData& reward) {
    auto quest = GamesparksData::DailyQuestRewardsGS.find(reward.RewardID);
    if (quest == GamesparksData::DailyQuestRewardsGS.end()) return;
    float fraction = float(order + 1) / _numberOfSegments;
    auto* marker = Create(_rewardPrefab, _rewardHolder->object);
    marker->object->SetLocalPosition(
        {fraction * Rect::Of(*_progressSlider->object)->Width(), 0, 0});
    auto info =
        std::ranges::find(_rewardInfoList, quest->second->ID, &ProgressBarRewardInfo::RewardID);
    marker->RewardInfo = info == _rewardInfoList.end() ? _rewardInfoList.at(0) : *info;
    marker->ReachValue = fraction - ArrivalTolerance;
    marker->MyReward = *quest->second;  // a copy, since the daily quests show other amounts
    marker->MyReward.Amount = reward.Amount;
    marker->ProgressSlider = _progressSlider;
    marker->WheelID = GameSettings::ChapterToPlayID;
    marker->OrderOnProgressBar = order;
}

void MenuSpinnerProgressSlider::OnFrame() {
    if (!_lerpProgressBar) return;
    _passTime += FrameTime();
    if (_passTime < 0.5f) return;
    float value = Lerp(_progressSlider->Value(), _valueToReach, _sliderSpeed * FrameTime());
    _lerpProgressBar = value < _valueToReach - ArrivalTolerance;
    _progressSlider->SetValue(_lerpProgressBar ? value : _valueToReach);
}

void RewardOnProgressBar::OnFirstFrame() {
    _icon->sprite = RewardInfo.Icon;
    amount->SetText(Text("x", MyReward.Amount));
    _button->isInteractable = false;
    FindStatus();
    if (_progress == RewardStatus::Collected) ShowCollected();
}

void RewardOnProgressBar::FindStatus() {
    const auto& all = PlayerData.WheelProgressRewardStatus;
    auto wheel = std::ranges::find(all, WheelID, &StatusRecord::WheelID);
    if (wheel != all.end() && OrderOnProgressBar < int(wheel->Status.size()))
        _progress = wheel->Status[size_t(OrderOnProgressBar)];
}

void RewardOnProgressBar::ShowCollected() {
    _canvasGroup->opacity = 1;
    _icon->sprite = RewardInfo.CollectedIcon;
}

void RewardOnProgressBar::OnFrame() {
    if (_requestSent || _progress == RewardStatus::Collected) return;
    if (ProgressSlider->Value() < ReachValue) {
        _canvasGroup->opacity = 0.5f;
        return;
    }
    _requestSent = true;
    if (!GamesparksManager::CanSend() || !_progress) return;
    _canvasGroup->opacity = 1;
    _button->isInteractable = true;
    if (_progress == RewardStatus::Inactive) Report(RewardStatus::ReadyToCollect, ReadStatuses);
}

void RewardOnProgressBar::Report(RewardStatus newStatus,
                                 GamesparksManager::ResponseHandler handler) {
    _progress = newStatus;
    GamesparksManager::Instance.LogEventRequest(Codes::S_DT_SET_WHEEL_PROGRESS_REWARD_STATUS,
                                                "DATA",
                                                Json{{"WHEEL_ID", WheelID},
                                                     {"REWARD_STATUS", int(newStatus)},
                                                     {"REWARD_INDEX", OrderOnProgressBar}},
                                                std::move(handler));
}

// The backend has already paid the reward, but its answer contains no amounts.
static void AddToProfile(const QuestReward& reward) {
    const QuestReward* kind = GamesparksData::DailyQuestRewardsGS.at(reward.ID).get();
    if (dynamic_cast<const QuestCoinReward*>(kind)) PlayerData.Coins += reward.Amount;
    if (dynamic_cast<const QuestDiamondReward*>(kind)) PlayerData.Diamonds += reward.Amount;
    if (dynamic_cast<const QuestEnergyReward*>(kind)) PlayerData.Energy += reward.Amount;
}

void RewardOnProgressBar::OnRewardClick() {
    if (!GamesparksManager::CanSend() || _progress != RewardStatus::ReadyToCollect) return;
    Report(RewardStatus::Collected, [reward = MyReward](const BackendReply& reply) {
        if (ReadStatuses(reply)) AddToProfile(reward);
    });
    ShowCollected();
}
