#include "game/economy/rewards/ChestControllerAlternate.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/StartOver.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Sound.h"
#include "game/backend/GamesparksManager.h"
#include "game/economy/rewards/GenericRewardManager.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"
#include "game/services/WaitingSign.h"

DESCRIBE(ChestTypeStruct, void, ChestType, chestAnimator)
DESCRIBE(ChestControllerAlternate, Component, _screenAnimator, _screenObject, _chestTypes,
         _hiddenOpenButton, cards, _screenUICanvasGroup, _topBarLerpSpeed, waitingPlace,
         _openAgainButton, _openAgainTextNewCost, _openAgainTextOldCost)
DESCRIBE_MORE(ChestControllerAlternate, _openAgainTextKeyCost, _gemsCostObject, _keyCostObject,
              keyIcon, OpenChest, OpenChest_Button, CloseScreen, Hurry,
              InstantiateSprites_AnimationCall, ShowTopBar_AnimationCall,
              DeactivateScreen_AnimationCall, ReportConnectionLost)
DESCRIBE(ChestAnimationEvents, Component, ShowItems_AnimationCall, IdleSound_AnimationCall)
STARTS_OVER(ChestControllerAlternate, OnOpenButtonClick, OnClose)

static constexpr float MaxReplyWait = 5;  // seconds to wait for the reply to a purchase

void ChestControllerAlternate::OnCreate() {
    MonoAwakeSingleton::OnCreate();
    OnOpenButtonClick = {};  // left over from an earlier visit to the menu
}

void ChestControllerAlternate::CheckContent(ContentReport& report) const {
    for (ChestType kind : {ChestType::COMMON, ChestType::EPIC})
        report.Check(std::ranges::count(_chestTypes, kind, &ChestTypeStruct::ChestType) == 1,
                     "_chestTypes must have one of each kind");
}

void ChestControllerAlternate::SetChestType(ChestType chestType, bool isPack) {
    type = chestType;
    auto* buttonText = _openAgainButton->GetInChildren<LocalizationText>(true);
    buttonText->SetKey(isPack ? "Shop_Epic_Crate_Pack" : "Shop_Open_Again");
    keyIcon->sprite =
        GenericRewardManager::IconOf(type == ChestType::COMMON ? GenericRewardType::CommonChestKey
                                                               : GenericRewardType::EpicCrateKey);
}

void ChestControllerAlternate::SetCost(const std::string& newCost, const std::string& oldCost,
                                       bool hasOldCost) {
    _openAgainTextNewCost->SetText(newCost);
    _openAgainTextOldCost->SetText(oldCost);
    _openAgainTextOldCost->object->SetActive(hasOldCost);
    _gemsCostObject->SetActive(true);
    _keyCostObject->SetActive(false);
}

void ChestControllerAlternate::SetKeyCost(int numOfKeys) {
    const std::string& free = LocalizationController::GetSingleText("Chest_Button_Free");
    _openAgainTextKeyCost->SetText(
        Text(LocalizationController::ToUpper(free), " ", numOfKeys, "/1"));
    _gemsCostObject->SetActive(false);
    _keyCostObject->SetActive(true);
}

// ---- Opening and closing the screen ----

void ChestControllerAlternate::ShowScreen(const std::vector<ChestItem>& items) {
    if (!_canOpen) {
        lateItems.insert(lateItems.end(), items.begin(), items.end());
        return;
    }
    if (IsScreenOpen && _hiddenOpenButton->IsActive()) {  // an unopened chest takes these items too
        _items.insert(_items.end(), items.begin(), items.end());
        return;
    }
    SetWaiting(false);
    bool isNext = std::exchange(IsScreenOpen, true);
    ResetOpen();
    _items = items;
    _openAgainButton->SetActive(bool(OnOpenButtonClick));
    if (isNext) return OpenChest();

    PlaceChest();
    _hiddenOpenButton->SetActive(true);
    _screenObject->SetActive(true);
    for (const char* trigger : {"ShootOut", "ShowOpenAgain", "Close"})
        _screenAnimator->ResetTrigger(trigger);
    _screenAnimator->SetTrigger("Open");
}

void ChestControllerAlternate::PlaceChest() {
    auto kind = std::ranges::find(_chestTypes, type, &ChestTypeStruct::ChestType);
    _chestAnimator = Create(kind->chestAnimator);
}

void ChestControllerAlternate::ResetOpen() {
    cards->Clear();
    StopRoutine(buttonFade);
    _screenUICanvasGroup->Hide();
}

void ChestControllerAlternate::CloseScreen() {
    if (!IsScreenOpen) return;
    IsScreenOpen = false;
    _canOpen = false;
    SetWaiting(false);
    cards->SendAway();
    StopRoutine(buttonFade);
    _screenUICanvasGroup->isInteractable = false;
    _hiddenOpenButton->SetActive(false);
    _screenAnimator->speed = 1;
    _screenAnimator->SetTrigger("Close");
    OnOpenButtonClick = {};
    if (auto callback = OnClose) callback();
}

void ChestControllerAlternate::DeactivateScreen_AnimationCall() {
    cards->Clear();
    _screenObject->SetActive(false);
    _chestAnimator->object->Destroy();
    _canOpen = true;
    if (!lateItems.empty()) ShowScreen(std::exchange(lateItems, {}));
}

// ---- Opening the chest ----

void ChestControllerAlternate::OpenChest() {
    _hiddenOpenButton->SetActive(false);
    SetAnimationSpeed(1);
    _chestAnimator->ResetTrigger("Idle");
    _chestAnimator->SetTrigger("Open");
    Sound::Play("OpenChest");
}

void ChestAnimationEvents::ShowItems_AnimationCall() {
    if (ChestControllerAlternate::Instance) ChestControllerAlternate::Instance->ShowChestItems();
}
void ChestAnimationEvents::IdleSound_AnimationCall() {
    Sound::Play("ChestIdle");
}

void ChestControllerAlternate::ShowChestItems() {
    if (IsScreenOpen) _screenAnimator->SetTrigger("ShootOut");
}

void ChestControllerAlternate::InstantiateSprites_AnimationCall() {
    cards->Show(_items);
}

void ChestControllerAlternate::ShowTopBar_AnimationCall() {
    buttonFade = StartRoutine(FadeButtonsIn());
    _chestAnimator->SetTrigger("Hide");
}

// Called by a tap while the items come out.
void ChestControllerAlternate::Hurry() {
    if (replyTimeout) return;
    cards->ShowRemainingAtOnce();
    SetAnimationSpeed(4);
}

void ChestControllerAlternate::SetAnimationSpeed(float speed) {
    _chestAnimator->speed = _screenAnimator->speed = speed;
}

Routine ChestControllerAlternate::FadeButtonsIn() {
    while (_screenUICanvasGroup->opacity < 1) {
        co_await NextFrame();
        _screenUICanvasGroup->opacity += _topBarLerpSpeed * FrameTime();
    }
    _screenUICanvasGroup->Show();
}

// ---- The next chest ----

// Replaces the cards with a closed chest, which opens when the reply arrives.
void ChestControllerAlternate::OpenChest_Button() {
    if (!GamesparksManager::CanSend()) return ReportConnectionLost();
    ResetOpen();
    SetAnimationSpeed(1);
    _chestAnimator->SetTrigger("Idle");
    _screenAnimator->SetTrigger("ShowOpenAgain");
    SetWaiting(true);
    if (auto buy = OnOpenButtonClick) buy();  // a copy, because it may assign another one
}

void ChestControllerAlternate::SetWaiting(bool isWaiting) {
    WaitingSign::Show(*waitingPlace, isWaiting);
    StopRoutine(replyTimeout);
    replyTimeout = isWaiting ? CallLater("ReportConnectionLost", MaxReplyWait) : RoutineHandle();
}

void ChestControllerAlternate::ReportConnectionLost() {
    OnPurchaseFailed();
    PopupManager::Instance->ShowConnectionLostNotification();
}

void ChestControllerAlternate::OnPurchaseFailed() {
    OnOpenButtonClick = {};
    CloseScreen();
}
