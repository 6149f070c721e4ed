// An event on the events page: a card with its prize and price, and a description on its back.
#pragma once

#include <string>

#include "engine/Component.h"
#include "game/backend/records/Offers.h"

struct BackendReply;
class CanvasGroup;
class EventUnlockControl;
class Image;
class Label;
class PriceTag;

// Shows a prize as an icon and an amount.
class EventInfoPanel : public Component {
public:
    void Show(const std::vector<GamesparksData::EventReward>& rewards);

private:
    Ref<Image> _rewardIcon;
    Ref<Label> _amountText;
    std::string sign;  // before the amount
};

class CustomEvent : public Component {
public:
    int ID = 0;  // in the backend's table; 0 for none

    // Prepares the event's run, and lets the lobby look for other players.
    static void Begin(const GamesparksData::EventParameters& event);

    void Show();
    void OnButtonClick();  // asks the backend for the run; the price is charged once it begins
    void OnInfoButtonClick();
    void OnCloseInfoPanelButtonClick();
    void OnPictureClick();

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override { Show(); }

private:
    const GamesparksData::EventParameters* Event() const;
    const std::string& Description() const;
    static void OnEventPlayClickResponse(const GamesparksData::EventParameters& event,
                                         const BackendReply& reply);

    Ref<Label> _eventNameText, _playersText, _descriptionText;
    Ref<Image> _image;
    Ref<PriceTag> _buyIn;
    Ref<CanvasGroup> _infoPanel;
    Ref<EventInfoPanel> prize, prizeOnBack;
    Ref<EventUnlockControl> lock;
};
