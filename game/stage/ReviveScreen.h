// Offers to revive the hero on the spot, for a few seconds. In multiplayer it also tells the
// players who is waiting for whom.
#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "engine/Component.h"
#include "engine/services/BackendService.h"
#include "game/Enumerations.h"

class CanvasGroup;
class Image;
class Label;

class ReviveScreen : public Component {
public:
    static inline Ref<ReviveScreen> Instance;

    Ref<Label> TimerText, RemainingText, WaitToReviveText, ReviveTitleText;
    Ref<SceneObject> ReviveFriendButton;
    bool StartCountdown = false;
    int CountdownDuration = 0;  // changes with every second shown

    static bool IsShown();  // including while it fades

    void Open();              // in place of all other screens
    void InitializeScreen();  // with the offer to revive the hero
    // Sets the title and the waiting text, by their localisation keys ("" for none).
    void Explain(const char* title, const char* waiting, bool canReviveFriend);
    void TurnOnReviveButton(bool isForRune);
    void TurnOffReviveButton();
    void ResetTimer();
    void StopCountdown();
    void ReopenAfterShop();                   // after a visit to the shop
    void WaitForPartner();                    // the partner decides when the wait ends
    void ContinueWithPartner();               // after the partner has been revived
    void ContinueWithoutPartner();            // after the partner has left the run
    void SpendRevive();                       // uses up one of the run's revives
    void InstantiateInvisibilityStar();       // protects the hero after a revive
    void InstantiateForceFieldForfakeCoop();  // the same for the bot
    void Resume();                            // continues the fight; other screens stay as they are

    // The countdown stops until the backend has answered. After repeated errors, the offer returns
    // and `paid` is never called.
    void Pay(CurrencyType currency, int amount, BackendService::ReplyHandler paid);

    // Called by the buttons.
    void Revive();
    void WatchAd();
    void CancelRevive();
    void ReviveFriend();
    void ReviveFriendPopup();

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void ShowAmounts();  // what the player owns
    void ShowButtons(bool areShown);
    void SetTimer(float seconds);
    void ShowCountdown();
    void Decline();
    void ReviveResponse(const BackendReply& reply);
    Routine Paying(CurrencyType currency, int amount, BackendService::ReplyHandler paid);
    void RequestDebit(CurrencyType currency, int amount);
    void CancelPayment();  // while it is under way
    void AllowGivingUp();  // if the backend doesn't answer
    void OfferAgain();
    Routine ShowWaitingText();
    Routine ShieldHero();

    Ref<class CanvasGroup> CanvasGroup;
    bool isPartnerDeciding = false;
    float _timer = 5.5f, timerDuration = _timer;
    int _previousCountdonwDuration = 5;
    bool _soundBool = false;  // stops the ticking
    RoutineHandle payment;
    std::shared_ptr<std::optional<BackendReply>> answer;  // set while a reply is awaited
    std::string heldPaymentID;                            // see RunReport::Hold
    bool isFriendPaidFor = false;                         // but not yet revived

    Ref<Label> declineText;
    Ref<Label> _levelText, _lightningText, _coinText, _diamondText, _runeText;
    Ref<Image> _energyFillImage, ring;
    Ref<SceneObject> _reviveFriendPopup, _adButton, _diamondButton, _runeButton;
};
