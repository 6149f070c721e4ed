// A match between two human players: creates their heroes and puppets, starts the run, and lets one
// player go on when the other leaves.
#pragma once

#include <map>
#include <memory>

#include "engine/Component.h"
#include "engine/services/RealtimeService.h"

class MPRoom;

class MPMatch : public Component, public RealtimeListener {
public:
    void SetMPRoom(std::shared_ptr<MPRoom> room) { _currentRoom = std::move(room); }
    // Creates this player's hero, and its puppet on the other client, and reports this player
    // ready. Leaves the room if that fails.
    void SpawnLocalPlayer();
    void StartMatch();  // the room's master loads the first level for both

    SceneObject* LocalPlayer() const { return _localPlayerGO.Get(); }
    SceneObject* GetPlayer(const std::string& userId) const;  // hero or puppet; may be null
    void DestroyPlayer(std::string userId);  // a copy, since the map that holds the id changes
    void OnPlayerLeftRoom(const RealtimePlayer& otherPlayer) override;

protected:
    void OnCreate() override;
    void OnDestroy() override;
    void OnLeftRoom() override;
    void OnDisconnected(DisconnectCause cause) override;

private:
    void OnRemotePlayerSpawned(SceneObject* player);
    void OnSceneLoaded(const std::string& scene);
    void OnPartnerLost();
    static void SwitchToSinglePlayerIfAlone();
    void ContinueAlone();

    std::shared_ptr<MPRoom> _currentRoom;
    Ref<SceneObject> _localPlayerGO;
    std::map<std::string, Ref<SceneObject>> _playerObjects;  // by user id
};
