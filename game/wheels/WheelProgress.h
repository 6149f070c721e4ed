// The bar beside the menu's wheels, with rewards for progress in the chapter.
#pragma once

#include <optional>
#include <vector>

#include "engine/Component.h"
#include "engine/Template.h"
#include "engine/canvas/Sprites.h"
#include "game/Enumerations.h"
#include "game/backend/GamesparksManager.h"
#include "game/backend/records/Offers.h"
#include "game/progression/quests/QuestRewards.h"

class Button;
class CanvasGroup;
class Image;
class Label;
class Rect;
class Slider;

struct ProgressBarRewardInfo {
    int RewardID = 0;
    SpriteName Icon, CollectedIcon;
};

// A milestone. It lights up when the bar reaches it, and is collected with a tap.
class RewardOnProgressBar : public Component {
public:
    float ReachValue = 0;
    Ref<Slider> ProgressSlider;
    ProgressBarRewardInfo RewardInfo;
    QuestReward MyReward;
    int WheelID = 0, OrderOnProgressBar = 0;

    void OnRewardClick();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void FindStatus();
    void Report(RewardStatus newStatus, GamesparksManager::ResponseHandler handler);
    void ShowCollected();

    Ref<Image> _icon;
    Ref<Label> amount;
    Ref<CanvasGroup> _canvasGroup;
    Ref<Button> _button;
    bool _requestSent = false;              // the bar has reached it
    std::optional<RewardStatus> _progress;  // empty if the backend doesn't know it
};

class MenuSpinnerProgressSlider : public Component {
public:
    void SetProgressResponse(const BackendReply& reply);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void AddReward(int order, const GamesparksData::RewardData& reward);

    Ref<Slider> _progressSlider;
    float _sliderSpeed = 4;  // fraction of the remaining distance per second
    Ref<Rect> _rewardHolder;
    Template<RewardOnProgressBar> _rewardPrefab;
    std::vector<ProgressBarRewardInfo> _rewardInfoList;
    float _numberOfSegments = 3;

    float _valueToReach = 0;
    bool _lerpProgressBar = true;
    float _passTime = 0;
};
