#include "game/stage/ReviveScreen.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Joystick.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/InternetConnectionCheck.h"
#include "game/backend/InternetConnectionErrorPopup.h"
#include "game/backend/Replies.h"
#include "game/combat/DamageControl.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerFlash.h"
#include "game/combat/PlayerParameters.h"
#include "game/multiplayer/BotPartner.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/multiplayer/WaitPlayerAbsence.h"
#include "game/platform/RemoteConfigData.h"
#include "game/platform/RewardedAds.h"
#include "game/services/GenericPopup.h"
#include "game/services/LocalizationController.h"
#include "game/services/ScreenControl.h"
#include "game/skills/perks/InvincibilityStarPerk.h"
#include "game/stage/DeathScreen.h"
#include "game/stage/GameControl.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/RunReport.h"
#include "game/stage/SceneControl.h"
#include "game/stage/StagePause.h"

DESCRIBE(ReviveScreen, Component, TimerText, RemainingText, WaitToReviveText, ReviveTitleText,
         declineText, ReviveFriendButton, _levelText, _lightningText, _coinText, _diamondText,
         _runeText, _energyFillImage, ring, _reviveFriendPopup, _adButton, _diamondButton,
         _runeButton, Revive, WatchAd, CancelRevive, ReviveFriend, ReviveFriendPopup)

using GamesparksData::PlayerData;
static constexpr const char* Reason = "REVIVE";
static constexpr float ReviveOfferTime = 5.5f;  // seconds
static constexpr float RescueOfferTime = 10;    // offered in mid-fight, and needs a confirmation

static const std::string& Translated(const char* key) {
    return LocalizationController::GetSingleText(key);
}
static void HideConnectionError() {
    if (InternetConnectionErrorPopup::Instance) InternetConnectionErrorPopup::Instance->HidePopup();
}

void ReviveScreen::OnCreate() {
    if (!Instance) Instance = this;
    CanvasGroup = object->Get<class CanvasGroup>();
}

bool ReviveScreen::IsShown() {
    if (!Instance) return false;
    // The screen is still transparent in the frame in which it opens, and the partner may leave
    // just then.
    return Instance->CanvasGroup->opacity > 0 || Instance->object->Get<CustomScreen>()->IsOpen();
}

void ReviveScreen::ShowAmounts() {
    if (!IsSignedIn()) return;
    _levelText->SetText(Text(PlayerData.Level));
    _lightningText->SetText(Text(PlayerData.Energy, "/20"));
    _energyFillImage->fill = float(PlayerData.Energy) / 20;
    _coinText->SetText(Text(PlayerData.Coins + GameControl::Instance->CoinsCollected));
    _diamondText->SetText(Text(PlayerData.Diamonds));
    _runeText->SetText(Text(PlayerData.ReviveRunes));
}

void ReviveScreen::Open() {
    ScreenControl::Instance->ShowScreen("ReviveScreen");
    InitializeScreen();
}

void ReviveScreen::InitializeScreen() {
    isPartnerDeciding = false;
    ShowButtons(true);
    GameControl& stage = *GameControl::Instance;
    stage.GamePause = GamePause::YES;
    if (stage.Joystick) {
        stage.Joystick->Center();
        if (!GameSettings::IsSinglePlayer()) stage.Joystick->object->SetActive(false);
    }
    SetTimer(ReviveOfferTime);
    ShowAmounts();
    if (GameSettings::IsSinglePlayer() && IsSignedIn())
        _adButton->SetActive(!GameSettings::ReviveAdWatched &&
                             Chance().Range(0.0f, 100.0f) <
                                 GamesparksData::GameSettingsGS.WatchAdChance);
    if (BotPartner::Instance) _adButton->SetActive(false);
    StartCountdown = true;
    RemainingText->SetText(Text(Translated("Remaining"), PlayerData.RemainingRevives));
    Explain("Revive_Popup", "", false);
    TurnOnReviveButton(RemoteConfigData::UseReviveRunes);
}

void ReviveScreen::Explain(const char* title, const char* waiting, bool canReviveFriend) {
    ReviveTitleText->SetText(Translated(title));
    WaitToReviveText->SetText(*waiting ? Translated(waiting) : "");
    ReviveFriendButton->SetActive(canReviveFriend);
    if (canReviveFriend) SetTimer(RescueOfferTime);
    // The button says "Give up" only if the hero is down and no bot can help, otherwise "No".
    bool isDown = Player::Instance->PlayerDied;
    bool isSafe = BotPartner::Instance && BotPartner::Instance->CanHelp();
    declineText->object->Parent()->SetActive(isDown || canReviveFriend);
    declineText->SetText(Translated(isDown && !isSafe ? "Revive_Give_Up" : "Common_No"));
}

void ReviveScreen::ShowButtons(bool areShown) {
    _runeButton->Parent()->SetActive(areShown);  // includes all other offers
    declineText->object->Parent()->SetActive(areShown);
    _reviveFriendPopup->SetActive(false);
}

void ReviveScreen::TurnOnReviveButton(bool isForRune) {
    _runeButton->SetActive(isForRune);
    _diamondButton->SetActive(!isForRune);
}
void ReviveScreen::TurnOffReviveButton() {
    _runeButton->SetActive(false);
    _diamondButton->SetActive(false);
}

void ReviveScreen::SetTimer(float seconds) {
    _timer = timerDuration = seconds;
}
void ReviveScreen::WaitForPartner() {
    isPartnerDeciding = true;
    SetTimer(RescueOfferTime);
}
void ReviveScreen::ResetTimer() {
    SetTimer(5);
}
void ReviveScreen::StopCountdown() {
    ResetTimer();
    StartCountdown = false;
}

void ReviveScreen::OnFrame() {
    // Pauses the stage again: the partner may have led the way into the next room, whose start
    // resumes it, and may have left the run since.
    if (object->Get<CustomScreen>()->IsOpen()) GameControl::Instance->GamePause = GamePause::YES;
    bool isCovered = WaitPlayerAbsence::IsShown() || GameControl::IsHeld;
    if (!StartCountdown || isCovered) return;
    _runeText->SetText(Text(PlayerData.ReviveRunes));
    if (!GameSettings::IsSinglePlayer() || !RewardedAds::IsAvailable(AdPlacementIds::REVIVE_REWARD))
        _adButton->SetActive(false);
    ShowCountdown();
    _timer -= FrameTime();
    if (_timer > 0) return;
    StartCountdown = false;
    if (!isPartnerDeciding) Decline();
}

void ReviveScreen::ShowCountdown() {
    TimerText->SetText(Text(int(_timer + 0.5f)));
    ring->fill = _timer / timerDuration;
    CountdownDuration = TruncateToInt(_timer - 0.5f);
    if (std::exchange(_previousCountdonwDuration, CountdownDuration) == CountdownDuration) return;
    if (!_soundBool) Sound::Play("Revive_Countdown");
}

void ReviveScreen::Decline() {
    if (Player::Instance->PlayerDied) {
        if (GameControl::Instance->AskBotForHelp()) return;
        --PlayerData.RemainingRevives;
        return DeathScreen::Open();
    }
    bool couldHelp = !GameSettings::IsSinglePlayer() && ReviveFriendButton->IsActiveSelf();
    if (couldHelp) PlayerObservable::NotifyPartner("ShowDeathScreen");
    Resume();
}

void ReviveScreen::ContinueWithoutPartner() {
    bool wasForFriend = std::exchange(isFriendPaidFor, false);
    if (wasForFriend) RunReport::Refund(heldPaymentID);
    if (!Player::Instance->PlayerDied) CancelPayment();  // one for the friend may be under way
    if (wasForFriend || !Player::Instance->PlayerDied)   // the hero's own death is handled later
        Resume();
    else if (isPartnerDeciding)
        GameControl::Instance->HandleDeathAlone();
}

void ReviveScreen::Resume() {
    GameControl& stage = *GameControl::Instance;
    stage.GamePause = GamePause::NO;
    PlayerFlash::Enabled = true;
    if (stage.Joystick) stage.Joystick->object->SetActive(true);
    StartCountdown = false;
    ScreenControl::Instance->HideScreen("ReviveScreen");
    ScreenControl::Instance->OnlyShowScreen("GameHUD");
}

static void NotifyNoRevivesLeft() {
    if (!GameSettings::IsSinglePlayer())
        PhotonNetworkExtension::RPC("SyncNoMoreRevivesLeft", RpcTarget::Others, {},
                                    GameManagerForMultiplayer::Instance->photonView);
}

void ReviveScreen::SpendRevive() {
    if (--PlayerData.RemainingRevives < 1) NotifyNoRevivesLeft();
}

void ReviveScreen::Revive() {
    Player& hero = *Player::Instance;
    hero.Stats()->DamageControl->ClearAllDamages();
    hero.ResetCurrentResistanceTime();
    _soundBool = true;
    if (BotPartner::Instance && !hero.PlayerDied) return;
    GameControl::Instance->OnRevive();
    if (!GameSettings::IsSinglePlayer()) StartRoutine(ShowWaitingText());
}

Routine ReviveScreen::ShowWaitingText() {
    co_await Seconds(0.1f);
    bool isPaying = !_runeButton->Parent()->IsActiveSelf();
    if (isPaying && CanvasGroup->opacity == 1)
        WaitToReviveText->SetText(Translated("You_have_Fallen_Multiplayer"));
}

void ReviveScreen::WatchAd() {
    if (RewardedAds::Show(AdPlacementIds::REVIVE_REWARD)) StopCountdown();
}

void ReviveScreen::CancelRevive() {
    CancelPayment();
    StopCountdown();
    SetTimeScale(1);
    bool isDown = Player::Instance->PlayerDied;
    Decline();
    if (isDown && ScreenControl::DefeatOrVictory) Player::Instance->Stats()->CurrentHP = 1;
}

// ---- Paying ----

void ReviveScreen::Pay(CurrencyType currency, int amount, BackendService::ReplyHandler paid) {
    StartCountdown = false;
    ShowButtons(false);  // no paying twice, and no giving up during a payment
    heldPaymentID = RunReport::Hold(currency, amount, Reason);
    payment = StartRoutine(Paying(currency, amount, std::move(paid)));
}

Routine ReviveScreen::Paying(CurrencyType currency, int amount, BackendService::ReplyHandler paid) {
    for (float retryDelay = 1;; retryDelay *= 2) {
        RequestDebit(currency, amount);
        for (float waited = 0; !*answer; waited += FrameTime()) {
            if (waited > 5) AllowGivingUp();
            co_await NextFrame();
        }
        if (!(*answer)->HasErrors) break;
        LogError("<color=red>", (*answer)->Errors.Write(), "</color>");
        if (retryDelay > 4) {
            OfferAgain();
            co_return;
        }
        if (InternetConnectionErrorPopup::Instance)
            InternetConnectionErrorPopup::Instance->ShowPopup();
        co_await RealSeconds(retryDelay);
    }
    HideConnectionError();
    ShowButtons(false);  // what has been paid can't be given up any more
    ShowAmounts();
    LogInfo("Diamonds: ", PlayerData.Diamonds, " Coins: ", PlayerData.Coins,
            " Energy: ", PlayerData.Energy);
    const BackendReply reply = **std::exchange(answer, nullptr);
    paid(reply);
    if (!isFriendPaidFor) RunReport::Release(heldPaymentID);
}

void ReviveScreen::CancelPayment() {
    if (!std::exchange(answer, nullptr)) return;
    StopRoutine(payment);
    if (InternetConnectionCheck::HasInternet) HideConnectionError();
    RunReport::Refund(heldPaymentID);
}

void ReviveScreen::RequestDebit(CurrencyType currency, int amount) {
    answer = std::make_shared<std::optional<BackendReply>>();
    if (!GamesparksManager::CanSend()) {
        *answer = BackendReply{.HasErrors = true, .Errors = "NO CONNECTION", .ScriptData = {}};
        return;
    }
    GamesparksCommonRequests::DebitCurrency(
        currency, amount, Reason,
        [asked = std::weak_ptr(answer)](const BackendReply& reply) {
            if (!reply.HasErrors) GamesparksData::UserData::CopyCurrencies(ResponseOf(reply));
            if (auto awaited = asked.lock()) *awaited = reply;
        },
        heldPaymentID);
}

void ReviveScreen::AllowGivingUp() {
    HideConnectionError();
    declineText->object->Parent()->SetActive(true);
}

void ReviveScreen::OfferAgain() {
    answer = nullptr;
    RunReport::Release(heldPaymentID);  // every attempt was refused
    HideConnectionError();
    InsufficientTextInGame::ShowMessage("Connection_Lost");
    GameControl::Instance->PlayerClickRevive = false;
    Player::Instance->InvincibilityStarActivated = false;
    ShowButtons(true);
    WaitToReviveText->SetText("");
    ResetTimer();
    StartCountdown = true;
}

void ReviveScreen::ReopenAfterShop() {
    ResetTimer();
    _soundBool = false;
    ShowAmounts();
    ScreenControl::Instance->ShowScreen("ReviveScreen");
    StartCountdown = true;
}

// ---- Reviving the partner ----

void ReviveScreen::ReviveFriendPopup() {
    _reviveFriendPopup->SetActive(true);
}

void ReviveScreen::ReviveFriend() {
    if (PlayerData.ReviveRunes < 1)
        return InsufficientTextInGame::ShowMessage("Insufficient_Gems_Popup");
    Pay(CurrencyType::ReviveRune, 1, IfAlive(this, &ReviveScreen::ReviveResponse));
}

void ReviveScreen::ReviveResponse(const BackendReply&) {
    if (BotPartner::Instance) {
        SpendRevive();
        BotPartner::Instance->ReviveCoopFakePlayer();
        return Resume();
    }
    isFriendPaidFor = true;
    if (GameSettings::IsSinglePlayer()) return ContinueWithoutPartner();  // the partner has left
    PlayerObservable::NotifyPartner("RPCForReviveAFriend");
    PlayerObservable::NotifyPartner("SyncBothClickOnRevive");
    StartRoutine(ShowWaitingText());
}

void ReviveScreen::ContinueWithPartner() {
    if (std::exchange(isFriendPaidFor, false)) {
        SpendRevive();
        RunReport::Release(heldPaymentID);
    }
    if (IsShown()) Resume();
}

// ---- Protection after the revive ----

static InvincibilityStarPerk* PlaceStar(PlayerBehavior& target) {
    Sound::Play("ForceField_OnEnable");
    return InvincibilityStarPerk::PlaceOn(target);
}

void ReviveScreen::InstantiateInvisibilityStar() {
    if (SceneControl::Instance->AlreadyStarted) return;
    Player::Instance->InvincibilityStarActivated = true;
    StartRoutine(ShieldHero());
}

Routine ReviveScreen::ShieldHero() {
    while (CanvasGroup->opacity == 1) co_await NextFrame();
    Ref<Player> hero = Player::Instance;
    Ref<InvincibilityStarPerk> star = PlaceStar(*hero);
    if (!GameSettings::IsSinglePlayer())
        PlayerObservable::NotifyPartner("InstantiateInvincibilityStarFake");
    co_await StageSeconds(star->Duration + 0.1f);
    if (star) star->object->Destroy();
    if (hero) hero->InvincibilityStarActivated = false;
}

void ReviveScreen::InstantiateForceFieldForfakeCoop() {
    BotPartner* bot = BotPartner::Instance.Get();
    if (SceneControl::Instance->AlreadyStarted || !bot) return;
    InvincibilityStarPerk* star = PlaceStar(*bot);
    star->object->DestroyAfter(star->Duration);
}
