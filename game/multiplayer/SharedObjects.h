// Keeps the objects of a room alike on all clients: calls on them, those that the master creates
// for everybody, and the states that their owner tells.
#pragma once

#include "engine/Component.h"
#include "engine/services/RealtimeService.h"

class NetworkView;
class SceneObject;

enum class RpcTarget { All, Others, MasterClient, OthersBuffered };

class SharedObjects : public Component, public RealtimeListener {
public:
    // What this client is to run itself runs inside the call.
    static void Call(const std::string& name, RpcTarget target, const Values& values,
                     const Ref<NetworkView>& view);

    // From a template that PhotonPool knows. The master's; it is there on return, and the others
    // have it before they hear anything else about it. Outlives its creator's leaving.
    static SceneObject* Create(const std::string& templateName, Vector3 position,
                               Quaternion rotation = {});
    // Everywhere; for the master and the object's owner. Outside of a room, only here.
    static void Destroy(SceneObject* object);

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    void OnEvent(const RealtimeEvent& event) override;
    void OnObserved(int sender, const Value& content) override;
    void OnLeftRoom() override { RemoveRoomObjects(); }
    // Whoever has lost the connection fights on alone against those that are there.
    void OnDisconnected(DisconnectCause cause) override {
        if (cause == DisconnectCause::ByClient) RemoveRoomObjects();
    }

private:
    static void RunCall(const RealtimeEvent& event, const Values& values);
    static void CreateCopyOf(const RealtimeEvent& event, const Values& values);
    static void DestroyCopyOf(const RealtimeEvent& event);
    static void RemoveRoomObjects();
    void TellStates();
};
