// A challenge in the popup: a card with the day's rooms, and a description and reward on its back.
#pragma once

#include <string>
#include <vector>

#include "engine/Component.h"
#include "game/backend/records/Offers.h"

class CanvasGroup;
class Image;
class Label;

class DailyChallengeInfoPanel : public Component {
public:
    void InitializePopup(const GamesparksData::DailyChallengeReward& reward);

private:
    Ref<Image> _iconImage;
    Ref<Label> _amountText;
};

struct ChallengeImages {
    int SequenceID = 0;  // index of one of the challenge's LevelSequences
    std::string Icon;    // one of the views of "ChallengeViews"
};

class ChallengeGroup : public Component {
public:
    GamesparksData::DailyChallengeReward ChallengeReward;  // for the next win

    int ChallengeID() const { return _challengeID; }
    const std::string& View() const;  // shown on the card
    // Returns today's rooms, or null if they aren't available yet.
    static const GamesparksData::LevelSequence* RoomsOf(int challengeID);

    void Refresh();  // from the player's profile
    void OnEnterButtonClick();
    void OnInfoButtonClick();
    void OnCloseInfoPanelButtonClick();

private:
    void ChooseReward(const GamesparksData::DailyChallenge& challenge);

    int _challengeID = 0;
    std::vector<ChallengeImages> _challengeImages;
    Ref<Image> _image;
    Ref<Label> _enterText;
    Ref<CanvasGroup> _infoPanel;
    Ref<DailyChallengeInfoPanel> _infoPanelComponent;
    Ref<SceneObject> enter, locked;
    Ref<SceneObject> ticket, paid;  // the price of entry, or that it is already paid
};
