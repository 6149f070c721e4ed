// A challenge in its popup: a card with the day's rooms, and on its back what it is and pays.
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
    int SequenceID = 0;  // the day's, counted from 0
    std::string Icon;    // one of the views of "ChallengeViews"
};

class ChallengeGroup : public Component {
public:
    GamesparksData::DailyChallengeReward ChallengeReward;  // for the next win

    int ChallengeID() const { return _challengeID; }
    const std::string& View() const;  // which the card shows
    // The rooms of the day. None as long as they are still to come.
    static const GamesparksData::LevelSequence* RoomsOf(int challengeID);

    void Refresh();  // as the profile says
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
    Ref<SceneObject> ticket, paid;  // what entering takes, or that it takes nothing now
};
