// Calls to the other players' clients, held until both have loaded the level. Nobody joins a run
// yet: every call finds an empty room.
#pragma once

#include "engine/Component.h"
#include "engine/Value.h"

enum class RpcTarget { All, Others, MasterClient, OthersBuffered };

// Names the same object on every client. Characters and what they create in a shared run carry one.
class NetworkView : public Component {
public:
    int ViewID = 0;
    bool IsMine = true;
};

class PhotonNetworkExtension {
public:
    static void RPC(const char*, RpcTarget, const Values&, Ref<NetworkView>) {}
    static bool IsMasterClient() { return true; }
    static bool InRoom() { return false; }
    static bool AllClientsSynced() { return true; }  // everybody has loaded the level
    static int LocalPlayerIndex() { return -1; }     // in the room's list
    static int PlayersInRoom() { return 0; }
    static void LeaveRoom() {}
    static void Disconnect() {}
    static void LoadLevel(const std::string&) {}  // on all clients
    static int ServerTimestamp() { return 0; }    // milliseconds
};
