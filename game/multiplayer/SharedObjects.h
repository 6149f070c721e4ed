// Keeps a room's objects in sync on all clients: remote calls on them, objects that the master
// creates for everybody, and the states sent by their owners.
#pragma once

#include "engine/Component.h"
#include "engine/services/RealtimeService.h"

class NetworkView;
class SceneObject;

enum class RpcTarget { All, Others, MasterClient, OthersBuffered };

class SharedObjects : public Component, public RealtimeListener {
public:
    // If this client is a target too, the operation runs before this returns.
    static void Call(const std::string& name, RpcTarget target, const Values& values,
                     const Ref<NetworkView>& view);

    // Creates an object on all clients, from a template that PhotonPool knows. Master only. The
    // others receive it before any call on it, and it stays when its creator leaves.
    static SceneObject* Create(const std::string& templateName, Vector3 position,
                               Quaternion rotation = {});
    // Destroys the object on all clients. Only for the master and the object's owner. Outside a
    // room, destroys it only here.
    static void Destroy(SceneObject* object);

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    void OnEvent(const RealtimeEvent& event) override;
    void OnObserved(int sender, const Value& content) override;
    void OnLeftRoom() override { RemoveRoomObjects(); }
    // After a lost connection, the player fights on alone against the remaining enemies.
    void OnDisconnected(DisconnectCause cause) override {
        if (cause == DisconnectCause::ByClient) RemoveRoomObjects();
    }

private:
    static void OnRemoteCall(const RealtimeEvent& event, const Values& values);
    static void OnObjectCreated(const RealtimeEvent& event, const Values& values);
    static void OnObjectDestroyed(const RealtimeEvent& event);
    static void RemoveRoomObjects();
    void SendStates();
};
