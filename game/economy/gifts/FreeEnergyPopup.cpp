#include "game/economy/gifts/FreeEnergyPopup.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Image.h"
#include "engine/sound/Sound.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/Replies.h"
#include "game/combat/Parameters.h"
#include "game/economy/rewards/CoinAndDiamondScreen.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"

DESCRIBE(FreeEnergyPopup, Component, LightA, LightB, _rotationSpeed, OnClaimButtonClick,
         OnEventShowSound, OnEventPopupSound, OnEventTextShuffle)

using GamesparksData::PlayerData;

static constexpr int amount = 20;

void FreeEnergyPopup::OnFirstFrame() {
    _anim = object->Get<Animator>();
}

void FreeEnergyPopup::OnFrame() {
    Quaternion turn = Quaternion::Euler(0, 0, _rotationSpeed * FrameTime());
    LightA->object->SetLocalRotation(LightA->object->LocalRotation() * turn);
    LightB->object->SetLocalRotation(LightB->object->LocalRotation() * turn.Inverse());
}

bool FreeEnergyPopup::CheckForEnergyPopup() {
    bool isDue = IsSignedIn() && !PlayerData.HasCollectedFreeEnergy &&
                 PlayerData.Energy < Parameters::PlayCost && PlayerData.MapProgress.Chapter <= 10;
    if (!isDue) return false;
    Scenes::FindFirst<FreeEnergyPopup>(true)->ShowPopup();
    PlayerData.HasCollectedFreeEnergy = true;
    return true;
}

void FreeEnergyPopup::ShowPopup() {
    PopupManager::Instance->ShowPopup("FreeEnergyPopup");
    if (_anim) _anim->SetBool("FreeEnergy", true);
}

// Also called by a tap outside the popup. After a double tap, it is already closed.
void FreeEnergyPopup::OnClaimButtonClick() {
    if (!object->Get<CustomScreen>()->IsOpen()) return;
    if (_anim) _anim->SetBool("FreeEnergy", false);
    PopupManager::Instance->HidePopup("FreeEnergyPopup");
    GamesparksCommonRequests::CreditCurrency(CurrencyType::Energy, amount, "Gift",
                                             IfAlive(this, &FreeEnergyPopup::OnCredited));
}

void FreeEnergyPopup::OnCredited(const BackendReply& reply) {
    if (IsError(reply, "<color=red>")) return;
    GamesparksData::UserData::CopyCurrencies(ResponseOf(reply));
    GamesparksManager::Instance.LogEventRequest("HAS_COLLECTED_FREE_ENERGY");
    CoinAndDiamondScreen::ShowReward("Energy", LocalizationController::GetSingleText("Shop_Energy"),
                                     amount);
}

void FreeEnergyPopup::OnEventShowSound() {
    Sound::Play("FreeEnergyShow");
}
void FreeEnergyPopup::OnEventPopupSound() {
    Sound::Play("VictoryScreen");
}
void FreeEnergyPopup::OnEventTextShuffle() {
    Sound::Play("TextShuffle");
}
