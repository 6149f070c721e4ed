// Offers to go on where the hero has fallen, for some seconds. The same screen tells who waits for
// whom when a partner is down.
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
    int CountdownDuration = 0;  // the whole second that is shown

    static bool IsShown();  // also while it fades

    void Open();              // in place of all other screens
    void InitializeScreen();  // the hero's own offer
    // What it says and offers, as whoever opens it wants it: two keys of texts ("" for none).
    void Explain(const char* title, const char* waiting, bool canSaveFriend);
    void TurnOnReviveButton(bool isForRune);
    void TurnOffReviveButton();
    void ResetTimer();
    void StopCountdown();
    void OfferAnew();                         // after a look into the shop
    void WaitForPartner();                    // he decides when it ends
    void GoOnWithPartner();                   // who stands again
    void GoOnWithoutPartner();                // who has left the run
    void SpendRevive();                       // one of the run's
    void InstantiateInvisibilityStar();       // nothing hurts who has just got up
    void InstantiateForceFieldForfakeCoop();  // nor the bot
    void Resume();                            // play goes on; other screens stay as they are

    // The countdown stands until the backend has answered. After some errors the offer is back, and
    // `paid` is never called.
    void Pay(CurrencyType currency, int amount, BackendService::ReplyHandler paid);

    // Its buttons.
    void Revive();
    void WatchAd();
    void CancelRevive();
    void ReviveFriend();
    void ReviveFriendPopup();

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void ShowAmounts();  // of what the player has
    void ShowButtons(bool areShown);
    void GiveTime(float seconds);
    void ShowCountdown();
    void Decline();
    void ReviveResponse(const BackendReply& reply);
    Routine Paying(CurrencyType currency, int amount, BackendService::ReplyHandler paid);
    void Ask(CurrencyType currency, int amount);
    void LetGiveUp();  // whom the backend does not answer
    void OfferAgain();
    Routine TellToWait();
    Routine ShieldHero();

    Ref<class CanvasGroup> CanvasGroup;
    bool isUpToPartner = false;
    float _timer = 5.5f, givenTime = _timer;
    int _previousCountdonwDuration = 5;
    bool _soundBool = false;  // no more ticks
    RoutineHandle payment;
    std::shared_ptr<std::optional<BackendReply>> answer;  // while it is awaited
    std::string price;                                    // held until he stands
    bool isFriendPaidFor = false;                         // and does not stand yet

    Ref<Label> declineText;
    Ref<Label> _levelText, _lightningText, _coinText, _diamondText, _runeText;
    Ref<Image> _energyFillImage, ring;
    Ref<SceneObject> _reviveFriendPopup, _adButton, _diamondButton, _runeButton;
};
