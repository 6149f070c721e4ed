#include "game/multiplayer/GameManagerForMultiplayer.h"

#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/services/ResourcesManager.h"
#include "game/services/ScreenControl.h"
#include "game/stage/GameControl.h"
#include "game/stage/GameSettings.h"
#include "game/stage/SceneControl.h"

DESCRIBE(GameManagerForMultiplayer, Component, StartFakeFadeAnim, SyncFakeFadeAnimFinish,
         SyncPauseLevelLoad, OtherPlayerReceiveLoadRPC, SyncAppFocus, SyncNoMoreRevivesLeft,
         AttackAuraTalent, MaxHPAuraTalent, RequestLevelUpStatus, LevelUpHandshake,
         ShowLevelUpScreen, SendSelectedLevelUp)

void GameManagerForMultiplayer::OnCreate() {
    if (Instance) return object->Destroy();
    Instance = this;
    photonView = object->Get<NetworkView>();
    object->KeepAcrossScenes();
}

void GameManagerForMultiplayer::OnEnable() {
    if (RealtimeService::Instance && Instance == this) RealtimeService::Instance->AddListener(this);
}
void GameManagerForMultiplayer::OnDisable() {
    if (RealtimeService::Instance) RealtimeService::Instance->RemoveListener(this);
}

void GameManagerForMultiplayer::OnFirstFrame() {
    if (GameSettings::IsSinglePlayer() || !PhotonNetworkExtension::InRoom()) return;
    IfIBeenMaster = PhotonNetworkExtension::IsMasterClient();
    _maxPlayersInRoom = RealtimeService::Instance->Room().MaxPlayers;
}

bool GameManagerForMultiplayer::GetCanLevelUpStatus() const {
    return Player::Instance && !Player::Instance->PlayerDied;
}

// ---- From level to level ----

void GameManagerForMultiplayer::StartCoroutineWaitFakeBeAlive() {
    StartRoutine(WaitForFakeToBeAlive());
}

static bool IsSomePuppetDead() {
    if (!ResourcesManager::Instance) return false;
    auto& puppets = ResourcesManager::Instance->FakePlayers;
    return std::any_of(puppets.begin(), puppets.end(),
                       [](auto& puppet) { return puppet && puppet->FakePlayerDied; });
}

Routine GameManagerForMultiplayer::WaitForFakeToBeAlive() {
    while (!OtherPlayerLeftRoom && IsSomePuppetDead()) co_await NextFrame();
    if (OtherPlayerLeftRoom)
        SceneControl::Instance->StartFadeInAnim();
    else
        PhotonNetworkExtension::RPC("StartFakeFadeAnim", RpcTarget::All, {}, photonView);
}

void GameManagerForMultiplayer::StartFakeFadeAnim() {
    if (std::exchange(RpcForLoadLvlResived, true)) return;
    SceneControl& sequencer = *SceneControl::Instance;
    sequencer.StartFadeOutFakeAnim();
    sequencer.OtherPlayerSceneLoaded = sequencer.OtherPlayerReceivesRPCForLoad = false;
}

void GameManagerForMultiplayer::SyncFakeFadeAnimFinish() {
    StartRoutine(WaitForMasterToFininishFadeFakeAnim());
}

Routine GameManagerForMultiplayer::WaitForMasterToFininishFadeFakeAnim() {
    while (!SceneControl::Instance->MasterFinishFakeAnim) co_await NextFrame();
    SceneControl& sequencer = *SceneControl::Instance;
    sequencer.MasterFinishFakeAnim = false;
    bool isHeroDead = Player::Instance && Player::Instance->PlayerDied;
    if (SceneControl::IsLastLevel() || isHeroDead)
        sequencer.LoadMenuScene();
    else
        sequencer.LoadScene();
}

void GameManagerForMultiplayer::SyncPauseLevelLoad() {
    SceneControl::Instance->OtherPlayerSceneLoaded = true;
    PhotonNetworkExtension::RPC("OtherPlayerReceiveLoadRPC", RpcTarget::Others, {}, photonView);
}

void GameManagerForMultiplayer::OtherPlayerReceiveLoadRPC() {
    SceneControl::Instance->OtherPlayerReceivesRPCForLoad = true;
}

// ---- The partner ----

void GameManagerForMultiplayer::SyncAppFocus(bool isBack) {
    _isPartnerAway = !isBack;
    if (!GameControl::Instance) return;
    GameControl::Instance->GamePause = isBack ? GamePause::NO : GamePause::YES;
    if (!ScreenControl::Instance) return;
    if (isBack)
        ScreenControl::Instance->HideScreen("WaitForOtherPlayer");
    else
        ScreenControl::Instance->OnlyShowScreen("WaitForOtherPlayer");
}

void GameManagerForMultiplayer::SyncNoMoreRevivesLeft() {
    OtherPlayerDontHaveRevive = true;
}

void GameManagerForMultiplayer::AttackAuraTalent(int amount) {
    if (Player::Instance) Player::Instance->Stats()->CurrentDamage += amount;
}

void GameManagerForMultiplayer::MaxHPAuraTalent(int amount) {
    if (!Player::Instance) return;
    PlayerParameters& stats = *Player::Instance->Stats();
    stats.MaxHealth += amount;
    stats.CurrentHP = stats.MaxHealth;
}

void GameManagerForMultiplayer::OnPlayerLeftRoom(const RealtimePlayer&) {
    if (_maxPlayersInRoom > 2) {
        IfIBeenMaster = PhotonNetworkExtension::IsMasterClient();
        return;
    }
    GoOnAlone();
}

void GameManagerForMultiplayer::OnDisconnected(DisconnectCause cause) {
    if (cause != DisconnectCause::ByClient && !OtherPlayerLeftRoom) GoOnAlone();
}

void GameManagerForMultiplayer::GoOnAlone() {
    OtherPlayerLeftRoom = true;
    if (_isPartnerAway) SyncAppFocus(true);
    Player* hero = Player::Instance.Get();
    if (hero && hero->TriggerAutoMoveCollider && SceneControl::Instance)
        SceneControl::Instance->StartFadeInAnim();
}

void GameManagerForMultiplayer::LeaveRoom() {
    if (Instance)
        Instance->StartRoutine(Instance->LeavingRoom());
    else
        PhotonNetworkExtension::LeaveRoom();
}

Routine GameManagerForMultiplayer::LeavingRoom() {
    PhotonNetworkExtension::LeaveRoom();
    while (PhotonNetworkExtension::InRoom()) co_await NextFrame();
    if (GameControl::Instance) GameControl::Instance->ReadyToLeave = true;
}
