#include "game/progression/events/CustomEvent.h"

#include "engine/Scenes.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/backend/Replies.h"
#include "game/economy/rewards/GenericRewardManager.h"
#include "game/economy/shop/MissingCurrency.h"
#include "game/economy/shop/PriceTag.h"
#include "game/multiplayer/LauncherMultiplayer.h"
#include "game/progression/events/EventInfoPopup.h"
#include "game/progression/events/EventUnlockControl.h"
#include "game/services/LocalizationController.h"
#include "game/services/MenuFade.h"
#include "game/services/PopupManager.h"
#include "game/stage/Chapters.h"
#include "game/stage/SceneControl.h"

DESCRIBE(EventInfoPanel, Component, _rewardIcon, _amountText, sign)
DESCRIBE(CustomEvent, Component, ID, _eventNameText, _playersText, _descriptionText, _image, _buyIn,
         _infoPanel, prize, prizeOnBack, lock, OnButtonClick, OnInfoButtonClick,
         OnCloseInfoPanelButtonClick, OnPictureClick)

using Codes = GamesparksShortCodes;
using GamesparksData::EventParameters;

// Shows the winner's reward.
void EventInfoPanel::Show(const std::vector<GamesparksData::EventReward>& rewards) {
    object->SetActive(!rewards.empty());
    if (rewards.empty()) return;
    _rewardIcon->sprite = GenericRewardManager::IconOf(rewards.front().RewardType);
    _amountText->SetText(Text(sign, rewards.front().Amount));
}

void CustomEvent::OnEnable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Add(this, &CustomEvent::Show);
}
void CustomEvent::OnDisable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Remove(this, &CustomEvent::Show);
}

const EventParameters* CustomEvent::Event() const {
    auto event = GamesparksData::EventParametersGS.find(ID);
    bool isKnown = IsSignedIn() && event != GamesparksData::EventParametersGS.end();
    return isKnown ? &event->second : nullptr;
}
const std::string& CustomEvent::Description() const {
    return LocalizationController::GetSingleText(Text("Event_", ID));
}

void CustomEvent::Show() {
    const EventParameters* event = Event();
    if (!event) return;
    _eventNameText->SetText(EventName(ID));
    _playersText->SetText(Text(event->NumberOfPlayers));
    _descriptionText->SetText(Description());
    _buyIn->Set(event->BuyIn.CurrencyType, event->BuyIn.Amount);
    for (auto& panel : {prize, prizeOnBack}) panel->Show(event->Rewards);
    lock->SetUnlockText(*event);
}

void CustomEvent::OnButtonClick() {
    const EventParameters* event = Event();
    if (!event || !EnsureCanBuy(event->BuyIn.CurrencyType, event->BuyIn.Amount)) return;
    // A copy, because a new day may change the card before the reply arrives.
    auto handler = GamesparksCommonRequests::BeginPurchase(
        Codes::S_EVENT_PLAY, [self = Ref(this), chosen = *event](const BackendReply& reply) {
            if (self) OnEventPlayClickResponse(chosen, reply);
        });
    if (handler)
        GamesparksManager::Instance.LogEventRequest(Codes::S_EVENT_PLAY, Codes::E_EVENT_ID, ID,
                                                    std::move(handler));
}

void CustomEvent::OnEventPlayClickResponse(const EventParameters& event,
                                           const BackendReply& reply) {
    if (IsError(reply, "<color=red>")) return;
    if (!ResponseOf(reply).Bool()) {
        EnsureCanPay(event.BuyIn.CurrencyType, event.BuyIn.Amount);
        return;
    }
    bool hasBegunAnother = GameSettings::CurrentEvent || MenuFade::IsDark();
    if (hasBegunAnother) return;
    GameSettings::HasPlayedGame = true;
    Begin(event);
}

void CustomEvent::Begin(const EventParameters& event) {
    GameSettings::CurrentEvent = std::make_shared<const EventParameters>(event);
    GameSettings::CurrentEventID = event.ID;
    GameSettings::ActivateTalents = event.ActivateTalents;
    SceneControl::Instance->PrepareRun({.levels = event.Levels,
                                        .frame = event.LevelFrameConfig,
                                        .poolTag = event.Pool,
                                        .levelUps = event.CharacterLevelUpParametersID});
    auto* lobby = Scenes::FindFirst<LauncherMultiplayer>();
    if (!lobby) return SceneControl::Instance->LoadScene();  // no lobby: play alone
    lobby->MaxPlayersPerRoom = event.NumberOfPlayers;
    lobby->FindMatch();
}

void CustomEvent::OnInfoButtonClick() {
    CanvasMotion::TurnOver(*object, [this] { _infoPanel->Show(); });
}
void CustomEvent::OnCloseInfoPanelButtonClick() {
    CanvasMotion::TurnOver(*object, [this] { _infoPanel->Hide(); });
}

void CustomEvent::OnPictureClick() {
    const EventParameters* event = Event();
    if (!event) return;
    EventInfoPopup::Instance->SetPopupData(_image->sprite, EventName(ID), Description(),
                                           event->Rewards);
    PopupManager::Instance->ShowPopup("EventInfoPopup");
}
