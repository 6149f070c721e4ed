// Sends remote calls, held back until both clients have loaded the level, and loads levels on all
// clients. Callers check first whether the run is shared.
#pragma once

#include "engine/Component.h"
#include "engine/Value.h"
#include "game/multiplayer/SharedObjects.h"

class NetworkView;

class PhotonNetworkExtension : public Component, public RealtimeListener {
public:
    static inline Ref<PhotonNetworkExtension> Instance;

    static void RPC(const char* rpc, RpcTarget target, const Values& data,
                    const Ref<NetworkView>& photonView);
    static bool AllClientsSynced();  // all clients have loaded the level
    // Makes all clients load the level, this one when its own message comes back.
    static void LoadLevel(const std::string& levelName);

    // Room queries and requests. Outside a room, this client counts as the master.
    static bool IsMasterClient();
    static bool ControlsEnemies();  // in single player and on the master client
    static bool InRoom();
    static int LocalPlayerIndex();  // index in the room's list, or -1
    static int PlayersInRoom();
    static bool HasPartner();  // another human player
    static void LeaveRoom();
    static void Disconnect();
    static int ServerTimestamp();  // milliseconds
    static float SecondsSince(int serverTimestamp);

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnEvent(const RealtimeEvent& event) override;

private:
    struct RPCData {
        Ref<NetworkView> PhotonView;
        RpcTarget Target;
        Values Data;
        std::string Rpc;
    };
    struct CachedView {
        int viewId;
        std::vector<RPCData> calls;
    };

    void OnSceneWasLoaded(const std::string& scene);
    void LoadReceivedLevel(const RealtimeEvent& event);

    bool _thisClientLoadedLevel = false;
    bool _otherClientLoadedLevel = false;
    std::vector<CachedView> _cachedRPCs;  // in the order of each view's first call
};
