// Calls to the other players' clients, held until both have loaded the level.
#pragma once

#include "engine/Component.h"
#include "engine/Value.h"

class NetworkView;

enum class RpcTarget { All, Others, MasterClient, OthersBuffered };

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
