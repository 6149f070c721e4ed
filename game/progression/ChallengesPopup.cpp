#include "game/progression/ChallengesPopup.h"

#include <algorithm>

#include "engine/SceneObject.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Label.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksLoad.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/backend/Replies.h"
#include "game/economy/shop/MissingCurrency.h"
#include "game/progression/ChallengeGroup.h"
#include "game/services/ExtensionMethods.h"
#include "game/services/InGameEvents.h"
#include "game/services/MenuFade.h"
#include "game/services/PopupManager.h"
#include "game/stage/Chapters.h"
#include "game/stage/SavedRun.h"
#include "game/stage/SceneControl.h"

DESCRIBE(ChallengesPopup, Component, _ticketAmountText, cards, viewsPrefab)

using Codes = GamesparksShortCodes;
using GamesparksData::DailyChallengeData;
using GamesparksData::PlayerData;
using GamesparksData::UserData;

static constexpr const char* TicketPurchase = "CHALLENGE_PURCHASE";

static const DailyChallengeData* Find(int challengeID) {
    auto found = std::ranges::find(PlayerData.DailyChallengeStatus, challengeID,
                                   &DailyChallengeData::ChallengeID);
    return found == PlayerData.DailyChallengeStatus.end() ? nullptr : &*found;
}

int ChallengesPopup::PlaysLeft(int challengeID) {
    const DailyChallengeData* bought = Find(challengeID);
    return bought ? bought->RemainingAmount : 0;
}

bool ChallengesPopup::IsEntering() {
    return GamesparksCommonRequests::IsBuying(TicketPurchase);
}

void ChallengesPopup::OnCreate() {
    screen = object->Get<CustomScreen>();
    screen->shown.Add(this, &ChallengesPopup::Open);
    for (ChallengeGroup* group : cards->GetAllInChildren<ChallengeGroup>())
        _groups.push_back(group);
}

void ChallengesPopup::Open() {
    if (!IsSignedIn()) return;
    CheckForReset();
    ShowCards();
    CanvasMotion::RiseInTurn(*cards);
}

void ChallengesPopup::ShowCards() {
    for (auto& group : _groups) group->Refresh();
    if (views) views->Destroy();
    views = Create(viewsPrefab);
    for (auto& group : _groups) views->FindChild(group->View())->SetActive(true);
}

void ChallengesPopup::OnFrame() {
    if (!screen->IsOpen()) {
        if (views && screen->CanvasGroup->opacity == 0) views->Destroy();
        return;
    }
    if (!IsSignedIn()) return;
    if (std::exchange(_previousTicketAmount, PlayerData.Tickets) != PlayerData.Tickets)
        _ticketAmountText->SetText(Text("x", PlayerData.Tickets));
    if (CheckForReset())
        for (auto& group : _groups) group->Refresh();
    GamesparksLoad::LoadNewDay("DAILYCHALLENGES", [self = Ref(this)] {
        if (self) self->ShowCards();
    });
}

// The backend's reply contains no profile, so the reset is repeated here.
bool ChallengesPopup::CheckForReset() {
    using Dates = ExtensionMethods;
    int64_t now = GamesparksData::ServerTime;
    if (Dates::UTCDay(now) <= Dates::UTCDay(PlayerData.DailyChallengeTimer)) return false;
    if (!GamesparksManager::CanSend()) return false;
    GamesparksManager::Instance.LogEventRequest(Codes::S_RESET_DAILY_CHALLENGES);
    PlayerData.DailyChallengeStatus.clear();
    PlayerData.DailyChallengeVictoryStatus.clear();
    PlayerData.DailyChallengeTimer = now;
    return true;
}

void ChallengesPopup::OnButtonClick(int challengeID) {
    if (!ChallengeGroup::RoomsOf(challengeID)) return;
    if (IsEntering()) return;
    bool isPaid = PlaysLeft(challengeID) > 0;
    if (!EnsureCanBuy(CurrencyType::Ticket, isPaid ? 0 : 1)) return;
    _challengeID = challengeID;
    for (auto& group : _groups)
        if (group->ChallengeID() == challengeID)
            GameSettings::RewardToGive = group->ChallengeReward;
    if (isPaid) return RequestPlay(Codes::S_DAILY_CHALLENGE_PURCHASED);
    GamesparksCommonRequests::DebitCurrency(
        CurrencyType::Ticket, 1, TicketPurchase,
        GamesparksCommonRequests::BeginPurchase(TicketPurchase,
                                                IfAlive(this, &ChallengesPopup::DebitTickets)));
}

void ChallengesPopup::DebitTickets(const BackendReply& reply) {
    if (IsError(reply, "Ticket debit error response: ")) {
        EnsureCanPay(CurrencyType::Ticket, 1);
        return;
    }
    UserData::CreditDebitCurrencyResponse(reply);
    GamesparksCommonRequests::ForgetPurchase(TicketPurchase);  // otherwise RequestPlay would fail
    // Asked only now, as the day's plays may have been reset meanwhile.
    bool hasPlayedToday = Find(_challengeID);
    RequestPlay(hasPlayedToday ? Codes::S_REFRESH_DAILY_CHALLENGE
                               : Codes::S_DAILY_CHALLENGE_PURCHASED);
}

void ChallengesPopup::RequestPlay(const char* event) {
    auto handler = GamesparksCommonRequests::BeginPurchase(
        TicketPurchase, IfAlive(this, &ChallengesPopup::ChallengePurchaseResponse));
    if (!handler) return PopupManager::Instance->ShowConnectionLostNotification();
    SavedRun::GiveBackEntry();
    SavedRun::BeginOtherMode();
    GamesparksManager::Instance.LogEventRequest(event, Codes::E_CHALLENGE_ID, _challengeID,
                                                std::move(handler));
}

void ChallengesPopup::ChallengePurchaseResponse(const BackendReply& reply) {
    if (IsError(reply, "Daily Challenge Purchase error: ")) return SavedRun::Forget();
    const Json& response = ResponseOf(reply);
    PlayerData.Tickets = response["Tickets"].Int();
    PlayerData.DailyChallengeStatus.clear();
    for (const Json& bought : response["DailyChallengeStatus"].Items())
        ReadRecord(PlayerData.DailyChallengeStatus.emplace_back(), bought);
    if (MenuFade::IsDark()) return;  // another run has begun meanwhile
    MenuFade::Instance->SetCallback([self = Ref(this)] { self->PlayChallenge(); });
    MenuFade::Instance->StartFadeIn();
}

void ChallengesPopup::PlayChallenge() {
    GameSettings::HasPlayedGame = true;
    GameSettings::ChapterToPlayID = _challengeID * ChaptersPerChallenge;
    Begin(ChallengeGroup::RoomsOf(_challengeID)->Levels,
          GamesparksData::DailyChallengesGS.at(_challengeID));
    InGameEvents::ChallengeStarted(_challengeID);
}

void ChallengesPopup::Begin(const std::vector<GamesparksData::LevelData>& rooms,
                            const GamesparksData::DailyChallenge& challenge) {
    GameSettings::ResetRunSettings();
    GameSettings::ChallengePlayed = true;
    GameSettings::UseDefaultPlayer = challenge.UseDefaultPlayer;
    SceneControl::Instance->PrepareRun({.levels = rooms,
                                        .frame = challenge.FrameConfigurationID,
                                        .poolTag = challenge.PoolTag,
                                        .levelUps = challenge.CharacterLevelUpParametersID});
    SceneControl::Instance->LoadScene();
}
