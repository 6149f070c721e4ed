// Describes an event, and shows everything that can be won in it.
#pragma once

#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"
#include "game/backend/records/Offers.h"

class Image;
class Label;

class RewardData : public Component {
public:
    void Show(const GamesparksData::EventReward& reward, bool hasRanks);

private:
    Ref<Image> picture;
    Ref<Label> Amount;
    Ref<SceneObject> RewardTexts;  // names the rank that gets this reward
};

class EventInfoPopup : public Component {
public:
    static inline Ref<EventInfoPopup> Instance;

    void SetPopupData(const SpriteName& picture, const std::string& name,
                      const std::string& description,
                      const std::vector<GamesparksData::EventReward>& rewards);

protected:
    void OnCreate() override;

private:
    Ref<Image> _eventImage;
    Ref<Label> _eventName, _descriptionText;
    std::vector<Ref<RewardData>> Rewards;
};
