// Reviving in co-op. A player who holds a revive can use it for themselves or for the partner. Both
// stages are paused meanwhile, and resume when both players have decided.
#include "engine/Clock.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/services/LocalizationController.h"
#include "game/services/ScreenControl.h"
#include "game/skills/perks/InvincibilityStarPerk.h"
#include "game/stage/DeathScreen.h"
#include "game/stage/FlashTexts.h"
#include "game/stage/GameControl.h"
#include "game/stage/PrefabManager.h"
#include "game/stage/ReviveScreen.h"

using GamesparksData::PlayerData;

static bool HoldsRevive() {
    return PlayerData.RemainingRevives > 0 && PlayerData.ReviveRunes > 0;
}

// ---- The downed player's side ----

void GameControl::HandleDeathTogether() {
    if (HoldsRevive()) return RevieveScreenOpen();
    if (GameManagerForMultiplayer::Instance->OtherPlayerDontHaveRevive) return DeathScreen::Open();
    PlayerObservable::NotifyPartner("SendRequestForRevive");
    RealtimeService::Instance->SendOutgoing();
    StartRoutine(ShowDefeatScreen());
}

// Shows the defeat unless the partner answers. Most answers come before the player needs to be told
// about the wait. While the stage is held for the partner, time stands still.
Routine GameControl::ShowDefeatScreen() {
    constexpr float patience = 5.5f, messageInterval = 2;  // seconds
    float nextMessageTime = 0.5f;
    for (float waited = 0; waited < patience && !GameSettings::IsSinglePlayer();
         waited += IsHeld ? 0 : FrameTime()) {
        co_await NextFrame();
        if (!Player::IsDown() || ReviveScreen::IsShown() || ScreenControl::DefeatOrVictory)
            co_return;
        if (waited < nextMessageTime || !FlashTextControl::Instance) continue;
        nextMessageTime += messageInterval;
        FlashTextControl::Instance->ActivateInFight(
            LocalizationController::GetSingleText("You_have_Fallen_Multiplayer"));
    }
    GameSettings::IsSinglePlayer() ? HandleDeathAlone() : DeathScreen::Open();
}

void GameControl::ResumeWhenBothAgree() {
    if (GameSettings::IsSinglePlayer()) {
        PlayerClickRevive = OtherPlayerClickRevive = false;
        return;
    }
    auto* coordinator = GameManagerForMultiplayer::Instance.Get();
    bool hasPartnerAgreed =
        OtherPlayerClickRevive || (coordinator && coordinator->OtherPlayerDontHaveRevive);
    if (!PlayerClickRevive || !hasPartnerAgreed || !Player::IsUp()) return;
    PlayerClickRevive = OtherPlayerClickRevive = false;
    PlayerObservable::NotifyPartner("HideReviveScreen");
    if (ReviveScreen::IsShown()) ReviveScreen::Instance->Resume();
}

void PlayerObservable::RPCForReviveAFriend() {
    if (!Player::IsDown() || !GameControl::Instance) return;
    GameControl::Instance->StandUp();
    GameControl::Instance->PlayerRevived = true;
}

void PlayerObservable::ShowDeathScreen() {
    if (Player::IsDown()) DeathScreen::Open();
}

// ---- The partner's side ----

// Checks the hero's health itself, since the partner's call arrives before the frame in which he
// would go down.
static bool HasFallen() {
    Player* hero = Player::Instance.Get();
    if (hero && hero->Stats()->CurrentHP < 1) hero->DoOnDeath();
    return Player::IsDown();
}

void PlayerObservable::ShowReviveScreen(int revives) {
    GameControl* stage = GameControl::Instance.Get();
    if (!stage || !Player::Instance || ScreenControl::DefeatOrVictory) return;
    if (HasFallen() && revives < 1) {  // both are down, and each decides alone
        if (ReviveScreen::IsShown()) return;
        return HoldsRevive() ? ReviveScreen::Instance->Open() : DeathScreen::Open();
    }
    if (Player::IsDown()) {
        stage->ReviveScreenOpenPlayerNeedHelp();
        ReviveScreen::Instance->WaitForPartner();
    } else {
        stage->ReviveScreenOpenByCoopFake();
    }
    stage->PlayerClickRevive = true;
    NotifyPartner("SyncBothClickOnRevive");
}

void PlayerObservable::SendRequestForRevive() {
    if (!GameControl::Instance) return;
    if (HasFallen() || !HoldsRevive() || ScreenControl::DefeatOrVictory) {
        NotifyPartner("ShowDeathScreen");
    } else {
        NotifyPartner("ShowReviveScreen", {PlayerData.RemainingRevives});
        GameControl::Instance->ReviveScreenOpenByCoopFakeNoLife();
    }
    RealtimeService::Instance->SendOutgoing();
}

void PlayerObservable::SyncBothClickOnRevive() {
    if (GameControl::Instance) GameControl::Instance->OtherPlayerClickRevive = true;
}

// The partner is up again. If this hero is still down, his revive offer stays open.
void PlayerObservable::HideReviveScreen() {
    if (_fakePlayer) _fakePlayer->FakePlayerDied = false;
    if (Player::IsDown() || !GameControl::Instance || !ReviveScreen::Instance) return;
    GameControl& stage = *GameControl::Instance;
    stage.OtherPlayerClickRevive = false;
    // If both agreed at the same moment, the partner doesn't know yet that this hero is up.
    if (std::exchange(stage.PlayerClickRevive, false)) NotifyPartner("HideReviveScreen");
    ReviveScreen::Instance->ContinueWithPartner();
}

// ---- The partner's shield ----

void PlayerObservable::EnableInvincibilityShield() {
    if (auto* star = object->GetInChildren<InvincibilityStarPerk>()) star->EnablePerk();
}

void PlayerObservable::InstantiateInvincibilityStarFake() {
    if (!PrefabManager::Instance || !_owner) return;
    InvincibilityStarPerk* star = InvincibilityStarPerk::PlaceOn(*_owner);
    star->object->DestroyAfter(star->Duration);
}
