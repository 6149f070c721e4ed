// The match of two human players: their heroes and puppets, its start, and how one goes on when the
// other leaves.
#pragma once

#include <map>
#include <memory>

#include "engine/Component.h"
#include "engine/services/RealtimeService.h"

class MPRoom;

class MPMatch : public Component, public RealtimeListener {
public:
    void SetMPRoom(std::shared_ptr<MPRoom> room) { _currentRoom = std::move(room); }
    // Creates this player's hero, also for the others, and says that it is ready. Without a hero it
    // leaves the room.
    void SpawnLocalPlayer();
    void StartMatch();  // the room's master loads the first level for everybody

    SceneObject* LocalPlayer() const { return _localPlayerGO.Get(); }
    SceneObject* GetPlayer(const std::string& userId) const;  // hero or puppet; null for none
    void DestroyPlayer(std::string userId);  // a copy: the list that names them shrinks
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
    static void PlayAloneIfLeft();
    void GoOnAlone();

    std::shared_ptr<MPRoom> _currentRoom;
    Ref<SceneObject> _localPlayerGO;
    std::map<std::string, Ref<SceneObject>> _playerObjects;  // by user id
};
