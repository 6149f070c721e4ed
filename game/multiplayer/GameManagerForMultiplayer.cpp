#include "game/multiplayer/GameManagerForMultiplayer.h"

#include "game/GameSettings.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/stage/GameControl.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/SceneControl.h"

DESCRIBE(GameManagerForMultiplayer, Component)
ANYBODY_CALLS(GameManagerForMultiplayer, AttackAuraTalent, HideLevelUpPanel, LevelUpHandshake,
              MaxHPAuraTalent, OtherPlayerReceiveLoadRPC, ReceiveAvailabilityStatus,
              SendSelectedLevelUp, ShowChoseTimer, StartFakeFadeAnim, SyncAppFocus,
              SyncBlastStepSkill, SyncFakeFadeAnimFinish, SyncMultipleLEvelUpScrre,
              SyncNoMoreRevivesLeft, SyncPauseLevelLoad)
MASTER_CALLS(GameManagerForMultiplayer, RequestLevelUpStatus, ShowLevelUpScreen,
             SyncBossRandomIndex)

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

// ---- From level to level ----

void GameManagerForMultiplayer::StartCoroutineWaitFakeBeAlive() {
    StartRoutine(WaitForFakeToBeAlive());
}

Routine GameManagerForMultiplayer::WaitForFakeToBeAlive() {
    int level = SceneControl::CurrentScene;
    while (!OtherPlayerLeftRoom && ResourcesManager::IsPartnerDead()) {
        co_await NextFrame();
        bool isChanging = RpcForLoadLvlResived || SceneControl::CurrentScene != level;
        if (isChanging) co_return;  // the partner has already started the change
    }
    if (OtherPlayerLeftRoom)
        SceneControl::Instance->StartFadeInAnim();
    else
        PhotonNetworkExtension::RPC("StartFakeFadeAnim", RpcTarget::All, {}, photonView);
}

void GameManagerForMultiplayer::StartFakeFadeAnim() {
    if (std::exchange(RpcForLoadLvlResived, true)) return;
    SceneControl& sceneControl = *SceneControl::Instance;
    sceneControl.StartFadeOutFakeAnim();
    sceneControl.OtherPlayerSceneLoaded = sceneControl.OtherPlayerReceivesRPCForLoad = false;
}

void GameManagerForMultiplayer::SyncFakeFadeAnimFinish() {
    StartRoutine(WaitForMasterToFininishFadeFakeAnim());
}

Routine GameManagerForMultiplayer::WaitForMasterToFininishFadeFakeAnim() {
    while (!SceneControl::Instance->MasterFinishFakeAnim) co_await NextFrame();
    SceneControl& sceneControl = *SceneControl::Instance;
    sceneControl.MasterFinishFakeAnim = false;
    if (SceneControl::IsLastLevel())
        sceneControl.LoadMenuScene();
    else
        sceneControl.LoadScene();
}

void GameManagerForMultiplayer::SyncPauseLevelLoad() {
    SceneControl::Instance->OtherPlayerSceneLoaded = true;
    PhotonNetworkExtension::RPC("OtherPlayerReceiveLoadRPC", RpcTarget::Others, {}, photonView);
}

void GameManagerForMultiplayer::OtherPlayerReceiveLoadRPC() {
    SceneControl::Instance->OtherPlayerReceivesRPCForLoad = true;
}

// ---- The end of the run ----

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
