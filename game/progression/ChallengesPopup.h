// The day's challenges: short runs with rules of their own. A ticket buys some plays of one.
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
    static int PlaysLeft(int challengeID);  // that are paid
    // Its run, in these rooms; the rest is as the challenge's record says.
    static void Begin(const std::vector<GamesparksData::LevelData>& rooms,
                      const GamesparksData::DailyChallenge& challenge);
    void OnButtonClick(int challengeID);

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void Open();
    void ShowViews();
    bool CheckForReset();
    void DebitTickets(const BackendReply& reply, const char* nextEvent);
    void AskForPlay(const char* event);
    void ChallengePurchaseResponse(const BackendReply& reply);
    void PlayChallenge();

    Ref<Label> _ticketAmountText;
    int _challengeID = 0;
    std::vector<Ref<ChallengeGroup>> _groups;
    int _previousTicketAmount = -1;
    Ref<CustomScreen> screen;
    Ref<SceneObject> cards;
    Template<> viewsPrefab;
    Ref<SceneObject> views;  // what the cards picture, as long as the popup can be seen
};
