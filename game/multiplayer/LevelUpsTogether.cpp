// Level-ups of a shared run. The room's master asks whether the other player can choose a skill
// now, and opens the choice for both as soon as both can.
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/services/ResourcesManager.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/skills/NewLevelUpScreenRegular.h"
#include "game/stage/GameSettings.h"

void GameManagerForMultiplayer::AskForLevelUp() {
    PhotonNetworkExtension::RPC("RequestLevelUpStatus", RpcTarget::Others, {}, photonView);
    StartHandshakeCoroutine();
}

void GameManagerForMultiplayer::RequestLevelUpStatus() {
    RequestedLevelUpStatus = true;
    TellLevelUpStatus();
}

void GameManagerForMultiplayer::TellLevelUpStatus() {
    for (const RealtimePlayer& player : RealtimeService::Instance->Room().Players)
        if (player.IsLocal)
            PhotonNetworkExtension::RPC("LevelUpHandshake", RpcTarget::MasterClient,
                                        {GetCanLevelUpStatus(), player.ActorNumber}, photonView);
}

void GameManagerForMultiplayer::LevelUpHandshake(bool canLevelUp, int actor) {
    if (RealtimeService::Instance->Room().Find(actor)) levelUpHandshakeList[actor] = canLevelUp;
    StartHandshakeCoroutine();
}

void GameManagerForMultiplayer::StartHandshakeCoroutine() {
    StopRoutine(handshakeCoroutine);
    handshakeCoroutine = StartRoutine(HandshakeChecker());
}

void GameManagerForMultiplayer::StopHandshakeCoroutine() {
    StopRoutine(handshakeCoroutine);
}

bool GameManagerForMultiplayer::CanAllLevelUp() const {
    if (!GetCanLevelUpStatus()) return false;
    for (const RealtimePlayer& player : RealtimeService::Instance->Room().Players) {
        if (player.IsLocal) continue;
        auto told = levelUpHandshakeList.find(player.ActorNumber);
        if (told == levelUpHandshakeList.end() || !told->second) return false;
    }
    return true;
}

Routine GameManagerForMultiplayer::HandshakeChecker() {
    while (PhotonNetworkExtension::InRoom() && !CanAllLevelUp()) co_await Seconds(0.1f);
    levelUpHandshakeList.clear();
    if (PhotonNetworkExtension::InRoom())
        PhotonNetworkExtension::RPC("ShowLevelUpScreen", RpcTarget::All, {}, photonView);
    else
        ShowLevelUpScreen();
}

void GameManagerForMultiplayer::ShowLevelUpScreen() {
    if (ExperienceLevelController::Instance)
        ExperienceLevelController::Instance->ShowLevelUpScreen();
}

void GameManagerForMultiplayer::SendSelectedLevelUp() {
    if (NewLevelUpScreenRegular::Instance) NewLevelUpScreenRegular::Instance->PartnerHasSelected();
}
