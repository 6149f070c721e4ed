#include "game/multiplayer/PunMonobehaviourProxy.h"

#include "engine/Log.h"

DESCRIBE(PunMonobehaviourProxy, Component)

void PunMonobehaviourProxy::OnEnable() {
    if (RealtimeService::Instance) RealtimeService::Instance->AddListener(this);
}
void PunMonobehaviourProxy::OnDisable() {
    if (RealtimeService::Instance) RealtimeService::Instance->RemoveListener(this);
}

template <class... Parts>
static void Note(const Parts&... parts) {
    LogInfo("PunMonobehaviourProxy:", parts...);
}

static std::string Names(const RealtimeProperties& properties) {
    std::string names;
    for (const auto& [name, value] : properties) names += (names.empty() ? "" : ", ") + name;
    return "{" + names + "}";
}

static std::string FullText(const RealtimePlayer& player) {
    return Text(player.ActorNumber, " '", player.UserId, "' ", Names(player.CustomProperties));
}

void PunMonobehaviourProxy::OnConnected() {
    Note("OnConnected");
}
void PunMonobehaviourProxy::OnConnectedToMaster() {
    Note("OnConnectedToMaster");
}
void PunMonobehaviourProxy::OnCustomAuthenticationFailed(const std::string& message) {
    Note("OnCustomAuthenticationFailed:", message);
}
void PunMonobehaviourProxy::OnCustomAuthenticationResponse(const RealtimeProperties&) {
    Note("OnCustomAuthenticationResponse");
}
void PunMonobehaviourProxy::OnDisconnected(DisconnectCause) {
    Note("OnDisconnected");
}
void PunMonobehaviourProxy::OnRegionListReceived(const std::vector<RealtimeRegion>& regions) {
    std::string summary;
    for (const RealtimeRegion& region : regions)
        summary += Text(region.Code, " ", region.Ping, " ");
    Note("OnRegionListReceived:", summary);
}
void PunMonobehaviourProxy::OnCreatedRoom() {
    Note("OnCreatedRoom");
}
void PunMonobehaviourProxy::OnCreateRoomFailed(int code, const std::string& message) {
    Note("OnCreateRoomFailed:", code, ":", message);
}
void PunMonobehaviourProxy::OnJoinedRoom() {
    Note("OnJoinedRoom");
}
void PunMonobehaviourProxy::OnJoinRandomFailed(int code, const std::string& message) {
    Note("OnJoinRandomFailed:", code, ":", message);
}
void PunMonobehaviourProxy::OnJoinRoomFailed(int code, const std::string& message) {
    Note("OnJoinRoomFailed:", code, ":", message);
}
void PunMonobehaviourProxy::OnPlayerEnteredRoom(const RealtimePlayer& player) {
    Note("OnPlayerEnteredRoom:", FullText(player));
}
void PunMonobehaviourProxy::OnPlayerLeftRoom(const RealtimePlayer& player) {
    Note("OnPlayerLeftRoom:", FullText(player));
}
void PunMonobehaviourProxy::OnLeftRoom() {
    Note("OnLeftRoom");
}
void PunMonobehaviourProxy::OnRoomPropertiesUpdate(const RealtimeProperties& changed) {
    Note("OnRoomPropertiesUpdate:", Names(changed));
}
