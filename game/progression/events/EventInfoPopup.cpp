#include "game/progression/events/EventInfoPopup.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/economy/rewards/GenericRewardManager.h"

DESCRIBE(RewardData, Component, picture, Amount, RewardTexts)
DESCRIBE(EventInfoPopup, Component, _eventImage, _eventName, _descriptionText, Rewards)

// Items and blueprints show a question mark instead of an amount, because it isn't known yet which
// one it will be.
void RewardData::Show(const GamesparksData::EventReward& reward, bool hasRanks) {
    bool isSurprise = reward.RewardType == GenericRewardType::Item ||
                      reward.RewardType == GenericRewardType::Blueprint;
    picture->sprite = GenericRewardManager::IconOf(reward.RewardType);
    Amount->SetText(isSurprise ? "?" : Text("X", reward.Amount));
    RewardTexts->SetActive(hasRanks);
}

void EventInfoPopup::OnCreate() {
    if (!Instance) Instance = this;
}

// Each player gets one reward; if there are several, their rank decides which.
void EventInfoPopup::SetPopupData(const SpriteName& picture, const std::string& name,
                                  const std::string& description,
                                  const std::vector<GamesparksData::EventReward>& rewards) {
    _eventImage->sprite = picture;
    _eventName->SetText(name);
    _descriptionText->SetText(description);
    for (size_t i = 0; i < Rewards.size(); ++i) {
        Rewards[i]->object->SetActive(i < rewards.size());
        if (i < rewards.size()) Rewards[i]->Show(rewards[i], rewards.size() > 1);
    }
}
