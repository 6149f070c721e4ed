// The day's challenges: short runs with rules of their own. One ticket buys several plays.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/Template.h"
#include "game/backend/records/Offers.h"

struct BackendReply;
class ChallengeGroup;
class CustomScreen;
class Label;

class ChallengesPopup : public Component {
public:
    static int PlaysLeft(int challengeID);  // already paid for
    // Starts a challenge run in these rooms; everything else comes from the challenge's record.
    static void Begin(const std::vector<GamesparksData::LevelData>& rooms,
                      const GamesparksData::DailyChallenge& challenge);
    void OnButtonClick(int challengeID);
    static bool IsEntering();  // the backend hasn't confirmed the player's choice yet

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void Open();
    void ShowCards();
    bool CheckForReset();
    void DebitTickets(const BackendReply& reply);
    void RequestPlay(const char* event);
    void ChallengePurchaseResponse(const BackendReply& reply);
    void PlayChallenge();

    Ref<Label> _ticketAmountText;
    int _challengeID = 0;
    std::vector<Ref<ChallengeGroup>> _groups;
    int _previousTicketAmount = -1;
    Ref<CustomScreen> screen;
    Ref<SceneObject> cards;
    Template<> viewsPrefab;
    Ref<SceneObject> views;  // the scenes on the cards, as long as the popup is visible
};
