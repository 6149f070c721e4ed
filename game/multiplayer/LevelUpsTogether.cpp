// Level-ups in a co-op run. The room's master asks whether the other player can choose a skill now,
// and opens the choice for both as soon as both can.
#include "game/GameSettings.h"
#include "game/combat/Player.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/skills/LevelUp.h"
#include "game/skills/NewLevelUpScreenMultiple.h"
#include "game/skills/NewLevelUpScreenRegular.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/StagePause.h"

bool GameManagerForMultiplayer::GetCanLevelUpStatus() const {
    return Player::IsUp();
}

bool GameManagerForMultiplayer::CanChooseAlone() const {
    return GetCanLevelUpStatus() && !IsStagePaused();
}

void GameManagerForMultiplayer::StartLevelUpHandshake() {
    PhotonNetworkExtension::RPC("RequestLevelUpStatus", RpcTarget::Others, {}, photonView);
    StartHandshakeCoroutine();
}

void GameManagerForMultiplayer::RequestLevelUpStatus() {
    RequestedLevelUpStatus = true;
    SendLevelUpStatus();
}

void GameManagerForMultiplayer::SendLevelUpStatus() {
    PhotonNetworkExtension::RPC("LevelUpHandshake", RpcTarget::MasterClient,
                                {GetCanLevelUpStatus(), RealtimeService::Instance->LocalActor()},
                                photonView);
}

void GameManagerForMultiplayer::LevelUpHandshake(bool canLevelUp, int actor) {
    if (actor != RemoteCalls::Sender()) return;
    levelUpHandshakeList[actor] = canLevelUp;
    StartHandshakeCoroutine();
}

void GameManagerForMultiplayer::StartHandshakeCoroutine() {
    StopRoutine(handshakeCoroutine);
    handshakeCoroutine = StartRoutine(HandshakeChecker());
}

void GameManagerForMultiplayer::StopHandshakeCoroutine() {
    StopRoutine(handshakeCoroutine);
}

// While one of them is loading a level, the call that opens the choice would only be held back, and
// would be lost if the partner left.
bool GameManagerForMultiplayer::CanAllLevelUp() const {
    if (!PhotonNetworkExtension::AllClientsSynced()) return false;
    if (!GetCanLevelUpStatus() || ResourcesManager::IsPartnerDead() || _isPartnerAway) return false;
    for (const RealtimePlayer& player : RealtimeService::Instance->Room().Players) {
        if (player.IsLocal) continue;
        auto answer = levelUpHandshakeList.find(player.ActorNumber);
        if (answer == levelUpHandshakeList.end() || !answer->second) return false;
    }
    return true;
}

// If the partner leaves meanwhile, waits until this player is up and the stage is running.
Routine GameManagerForMultiplayer::HandshakeChecker() {
    while (PhotonNetworkExtension::HasPartner() ? !CanAllLevelUp() : !CanChooseAlone())
        co_await Seconds(0.1f);
    levelUpHandshakeList.clear();
    if (PhotonNetworkExtension::HasPartner())
        PhotonNetworkExtension::RPC("ShowLevelUpScreen", RpcTarget::All, {}, photonView);
    else
        ShowLevelUpScreen();
}

void GameManagerForMultiplayer::ShowLevelUpScreen() {
    if (ExperienceLevelController::Instance)
        ExperienceLevelController::Instance->ShowLevelUpScreen();
}

void GameManagerForMultiplayer::SendSelectedLevelUp() {
    if (NewLevelUpScreenRegular::Instance) NewLevelUpScreenRegular::Instance->OnPartnerSelected();
}

void GameManagerForMultiplayer::SyncMultipleLEvelUpScrre() {
    if (NewLevelUpScreenMultiple::Instance) NewLevelUpScreenMultiple::Instance->OnPartnerSelected();
}

// ---- The older level-up screen ----

void GameManagerForMultiplayer::HideLevelUpPanel(int actor) {
    LevelUp* panel = LevelUp::Instance.Get();
    if (!panel || actor != RemoteCalls::Sender()) return;
    if (Player::Instance && panel->PlayerClicked) Player::Instance->ContinueAutoMove();
    panel->OtherPlayerClicked = true;
    ++panel->NumberOfClicks;
    panel->playerClicks.push_back(actor);
}

void GameManagerForMultiplayer::ShowChoseTimer() {
    if (LevelUp::Instance) LevelUp::Instance->StartTimerCoroutine(false);
}
