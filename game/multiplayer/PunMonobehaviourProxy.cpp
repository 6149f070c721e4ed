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
static void LogEvent(const Parts&... parts) {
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
    LogEvent("OnConnected");
}
void PunMonobehaviourProxy::OnConnectedToMaster() {
    LogEvent("OnConnectedToMaster");
}
void PunMonobehaviourProxy::OnCustomAuthenticationFailed(const std::string& message) {
    LogEvent("OnCustomAuthenticationFailed:", message);
}
void PunMonobehaviourProxy::OnCustomAuthenticationResponse(const RealtimeProperties&) {
    LogEvent("OnCustomAuthenticationResponse");
}
void PunMonobehaviourProxy::OnDisconnected(DisconnectCause) {
    LogEvent("OnDisconnected");
}
void PunMonobehaviourProxy::OnRegionListReceived(const std::vector<RealtimeRegion>& regions) {
    std::string summary;
    for (const RealtimeRegion& region : regions)
        summary += Text(region.Code, " ", region.Ping, " ");
    LogEvent("OnRegionListReceived:", summary);
}
void PunMonobehaviourProxy::OnCreatedRoom() {
    LogEvent("OnCreatedRoom");
}
void PunMonobehaviourProxy::OnCreateRoomFailed(int code, const std::string& message) {
    LogEvent("OnCreateRoomFailed:", code, ":", message);
}
void PunMonobehaviourProxy::OnJoinedRoom() {
    LogEvent("OnJoinedRoom");
}
void PunMonobehaviourProxy::OnJoinRandomFailed(int code, const std::string& message) {
    LogEvent("OnJoinRandomFailed:", code, ":", message);
}
void PunMonobehaviourProxy::OnJoinRoomFailed(int code, const std::string& message) {
    LogEvent("OnJoinRoomFailed:", code, ":", message);
}
void PunMonobehaviourProxy::OnPlayerEnteredRoom(const RealtimePlayer& player) {
    LogEvent("OnPlayerEnteredRoom:", FullText(player));
}
void PunMonobehaviourProxy::OnPlayerLeftRoom(const RealtimePlayer& player) {
    LogEvent("OnPlayerLeftRoom:", FullText(player));
}
void PunMonobehaviourProxy::OnLeftRoom() {
    LogEvent("OnLeftRoom");
}
void PunMonobehaviourProxy::OnRoomPropertiesUpdate(const RealtimeProperties& changed) {
    LogEvent("OnRoomPropertiesUpdate:", Names(changed));
}
