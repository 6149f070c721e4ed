// When one player minimises the game, the other waits for a few seconds. After a longer absence, or
// if one of them leaves, both go on alone.
#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/services/LocalizationController.h"
#include "game/services/ScreenControl.h"
#include "game/stage/FlashTexts.h"
#include "game/stage/GameControl.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/ReviveScreen.h"
#include "game/stage/SceneControl.h"

static constexpr float longestAbsence = 8;  // seconds
static constexpr float longestSilence = 1;  // seconds; a running game sends 15 states in that time

// No frames run while the game is minimised, so the partner must be told at once.
void GameManagerForMultiplayer::OnApplicationPause(bool isPaused) {
    if (GameSettings::IsSinglePlayer() || !PhotonNetworkExtension::InRoom()) return;
    if (GameControl::Instance && !GameControl::Instance->MultiplayerPauseEnabled) return;
    if (std::exchange(_isAway, isPaused) == isPaused) return;
    if (isPaused)
        _leftAt = PhotonNetworkExtension::ServerTimestamp();
    else if (PhotonNetworkExtension::SecondsSince(_leftAt) >= longestAbsence)
        return PartWays();
    SharedObjects::Call("SyncAppFocus", RpcTarget::Others, {!isPaused}, photonView);
    RealtimeService::Instance->SendOutgoing();
}

void GameManagerForMultiplayer::SyncAppFocus(bool isBack) {
    _hasPartnerMinimised = !isBack;
    _silence = 0;
    HoldForPartner(!isBack);
}

// When the master's game stalls, its enemies freeze long before the server drops it from the room,
// so the partner waits. The master itself doesn't wait during a fight; before and after one, both
// wait for each other.
void GameManagerForMultiplayer::DetectPartnerTimeout() {
    _silence += UnscaledFrameTime();
    const GameControl* stage = GameControl::Instance.Get();
    bool isMasterInFight = PhotonNetworkExtension::IsMasterClient() && stage &&
                           !stage->IsPaused() && !stage->EnemyDictionary.IsEmpty();
    // During the black fade, a partner who is still loading the level is expected too. So is one
    // who should follow: if the connection breaks just then, the new level never loads.
    bool isExpected =
        PhotonNetworkExtension::AllClientsSynced() || GameControl::IsHeld || RpcForLoadLvlResived;
    if (!PhotonNetworkExtension::HasPartner() || isMasterInFight || !isExpected) _silence = 0;
    if (GameControl::Instance && !GameControl::Instance->MultiplayerPauseEnabled) return;
    HoldForPartner(_hasPartnerMinimised || _silence > longestSilence);
}

void GameManagerForMultiplayer::HoldForPartner(bool isAway) {
    if (std::exchange(_isPartnerAway, isAway) == isAway) return;
    isAway ? GameControl::IsHeld.Hold(this) : GameControl::IsHeld.LetGo(this);
    if (!ScreenControl::Instance) return;
    if (isAway)
        ScreenControl::Instance->OnlyShowScreen("WaitForOtherPlayer");
    else
        ScreenControl::Instance->HideScreen("WaitForOtherPlayer");
}

void GameManagerForMultiplayer::PartWays() {
    bool isConnectionLost =
        PhotonNetworkExtension::InRoom() && !RealtimeService::Instance->IsAnswering();
    GameSettings::GameState = GameState::SinglePlayer;
    if (GameControl::Instance) GameControl::Instance->ReinstantiateEnemies();
    if (ResourcesManager::Instance)
        for (Ref<FakePlayer> puppet : ResourcesManager::Instance->FakePlayers)
            if (puppet) puppet->object->Destroy();
    PhotonNetworkExtension::Disconnect();
    ContinueAlone(isConnectionLost);
}

void GameManagerForMultiplayer::OnPlayerLeftRoom(const RealtimePlayer&) {
    if (_maxPlayersInRoom > 2) {
        IfIBeenMaster = PhotonNetworkExtension::IsMasterClient();
        return;
    }
    ContinueAlone();
}

void GameManagerForMultiplayer::OnDisconnected(DisconnectCause cause) {
    if (cause != DisconnectCause::ByClient && !OtherPlayerLeftRoom) ContinueAlone(true);
}

void GameManagerForMultiplayer::ContinueAlone(bool isConnectionLost) {
    OtherPlayerLeftRoom = true;
    SyncAppFocus(true);
    GameControl* stage = GameControl::Instance.Get();
    Player* hero = Player::Instance.Get();
    if (!stage || !SceneControl::Instance) return;
    stage->ReadyToLeave = true;
    bool mustTellPlayer =
        (isConnectionLost || !stage->AreRivals()) && !ScreenControl::DefeatOrVictory;
    if (mustTellPlayer && FlashTextControl::Instance)
        FlashTextControl::Instance->ActivateInFight(LocalizationController::GetSingleText(
            isConnectionLost ? "Connection_Lost" : "Friend_Left"));
    if (ReviveScreen::IsShown()) ReviveScreen::Instance->ContinueWithoutPartner();
    if (ScreenControl::DefeatOrVictory) return;  // the result screen has an exit of its own
    if (SceneControl::IsLastLevel()) return;     // its exit leads to the result without the master
    // At the exit, this player may have been waiting for the master.
    bool isAtExit = stage->lastLoadedSceneIndex == float(SceneControl::CurrentScene + 1);
    if (isAtExit || (hero && hero->TriggerAutoMoveCollider))
        SceneControl::Instance->StartFadeInAnim();
}

// ---- Messages about the partner ----

void GameManagerForMultiplayer::SyncNoMoreRevivesLeft() {
    OtherPlayerDontHaveRevive = true;
}

void GameManagerForMultiplayer::SendAvailabilityStatus(bool status) {
    if (!Player::Instance || !PhotonNetworkExtension::InRoom()) return;
    PhotonNetworkExtension::RPC(
        "ReceiveAvailabilityStatus", RpcTarget::Others,
        {RealtimeService::Instance->LocalActor(), status, PhotonNetworkExtension::ServerTimestamp(),
         Player::Instance->photonView->ViewID},
        photonView);
}

void GameManagerForMultiplayer::ReceiveAvailabilityStatus(int actor, bool status, int time,
                                                          int viewId) {
    if (actor != RemoteCalls::Sender()) return;
    for (AvailabilityClass& player : PlayerAvailabilityStatus) {
        if (player.actor != actor) continue;
        player.status = status;
        player.LastSeenTimestamp = time;
        return;
    }
    PlayerAvailabilityStatus.push_back({actor, time, status, viewId});
}

static bool IsValidAuraAmount(int amount) {
    return Player::Instance && amount >= 0 && amount <= 5000;  // far more than any talents give
}

void GameManagerForMultiplayer::AttackAuraTalent(int amount) {
    if (IsValidAuraAmount(amount)) Player::Instance->Stats()->GainDamage(amount);
}

void GameManagerForMultiplayer::MaxHPAuraTalent(int amount) {
    if (!IsValidAuraAmount(amount)) return;
    PlayerParameters& stats = *Player::Instance->Stats();
    stats.MaxHealth += amount;
    stats.CurrentHP = stats.MaxHealth;
}
