#include "game/progression/ChallengeGroup.h"

#include <algorithm>

#include "engine/Describe.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksData.h"
#include "game/economy/rewards/GenericRewardManager.h"
#include "game/progression/ChallengesPopup.h"
#include "game/services/LocalizationController.h"
#include "game/stage/SceneControl.h"

DESCRIBE(DailyChallengeInfoPanel, Component, _iconImage, _amountText)
DESCRIBE(ChallengeImages, void, SequenceID, Icon)
DESCRIBE(ChallengeGroup, Component, _challengeID, _challengeImages, _image, _enterText, _infoPanel,
         _infoPanelComponent, enter, locked, ticket, paid, OnEnterButtonClick, OnInfoButtonClick,
         OnCloseInfoPanelButtonClick)

using GamesparksData::DailyChallenge;
using GamesparksData::DailyChallengeReward;
using GamesparksData::DailyChallengesGS;
using GamesparksData::LevelSequence;
using GamesparksData::PlayerData;

void DailyChallengeInfoPanel::InitializePopup(const DailyChallengeReward& reward) {
    _iconImage->sprite = GenericRewardManager::IconOf(reward.RewardType);
    _amountText->SetText(Text(reward.Amount));
}

const std::string& ChallengeGroup::View() const {
    return _image->texture;
}

static auto SequenceOfToday(const DailyChallenge& challenge) {
    return std::ranges::find(challenge.LevelSequences, true, &LevelSequence::IsSequenceActive);
}

const LevelSequence* ChallengeGroup::RoomsOf(int challengeID) {
    auto challenge = DailyChallengesGS.find(challengeID);
    if (challenge == DailyChallengesGS.end()) return nullptr;
    auto rooms = SequenceOfToday(challenge->second);
    if (rooms == challenge->second.LevelSequences.end()) return nullptr;
    return SceneControl::DoLevelsExist(rooms->Levels) ? &*rooms : nullptr;
}

void ChallengeGroup::Refresh() {
    _infoPanel->Hide();
    auto challenge = DailyChallengesGS.find(_challengeID);
    if (challenge == DailyChallengesGS.end()) return;
    auto today = SequenceOfToday(challenge->second) - challenge->second.LevelSequences.begin();
    auto image = std::ranges::find(_challengeImages, int(today), &ChallengeImages::SequenceID);
    if (image != _challengeImages.end()) _image->texture = image->Icon;

    bool isOpen = RoomsOf(_challengeID);
    enter->SetActive(isOpen);
    locked->SetActive(!isOpen);
    int plays = ChallengesPopup::PlaysLeft(_challengeID);
    ticket->SetActive(plays == 0);
    paid->SetActive(plays > 0);
    _enterText->SetText(
        plays > 0 ? Text(plays, "/", GamesparksData::GameSettingsGS.DailyChallengesPerTicket)
                  : LocalizationController::GetSingleText("Event_Enter"));
    ChooseReward(challenge->second);
}

// The main reward is for the first win of the day.
void ChallengeGroup::ChooseReward(const DailyChallenge& challenge) {
    const auto& won = PlayerData.DailyChallengeVictoryStatus;
    bool isMain = std::ranges::find(won, _challengeID) == won.end();
    std::vector<DailyChallengeReward> choice;
    std::ranges::copy_if(challenge.Rewards, std::back_inserter(choice),
                         [&](const auto& reward) { return reward.IsMainReward == isMain; });
    ChallengeReward = choice.empty() ? DailyChallengeReward{} : Chance().Pick(choice);
    _infoPanelComponent->InitializePopup(ChallengeReward);
}

void ChallengeGroup::OnEnterButtonClick() {
    object->GetInParents<ChallengesPopup>()->OnButtonClick(_challengeID);
}

void ChallengeGroup::OnInfoButtonClick() {
    CanvasMotion::TurnOver(*object, [this] { _infoPanel->Show(); });
}
void ChallengeGroup::OnCloseInfoPanelButtonClick() {
    CanvasMotion::TurnOver(*object, [this] { _infoPanel->Hide(); });
}
