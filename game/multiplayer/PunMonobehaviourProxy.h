// Logs the multiplayer service's events.
#pragma once

#include "engine/Component.h"
#include "engine/services/RealtimeService.h"

class PunMonobehaviourProxy : public Component, public RealtimeListener {
protected:
    void OnEnable() override;
    void OnDisable() override;

    void OnConnected() override;
    void OnConnectedToMaster() override;
    void OnCustomAuthenticationFailed(const std::string& message) override;
    void OnCustomAuthenticationResponse(const RealtimeProperties& data) override;
    void OnDisconnected(DisconnectCause cause) override;
    void OnRegionListReceived(const std::vector<RealtimeRegion>& regions) override;
    void OnCreatedRoom() override;
    void OnCreateRoomFailed(int code, const std::string& message) override;
    void OnJoinedRoom() override;
    void OnJoinRandomFailed(int code, const std::string& message) override;
    void OnJoinRoomFailed(int code, const std::string& message) override;
    void OnPlayerEnteredRoom(const RealtimePlayer& player) override;
    void OnPlayerLeftRoom(const RealtimePlayer& player) override;
    void OnLeftRoom() override;
    void OnRoomPropertiesUpdate(const RealtimeProperties& changed) override;
};
