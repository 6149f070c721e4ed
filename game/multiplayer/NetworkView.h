// Identifies the same object on every client. In co-op, characters and everything they create have
// one.
#pragma once

#include <vector>

#include "engine/Component.h"

class NetworkView : public Component {
public:
    // 0 for none. Ids up to 999 are set in scenes and are the same on all clients; the others
    // encode who created them.
    int ViewID = 0;
    int InstantiationId = 0;
    bool IsRoomObject = false;  // outlives the player who created it

    void SetViewID(int id);
    // The actor in charge of the object. If it belongs to no player, that is the room's master.
    int Owner() const;
    bool IsMine() const;  // always true outside a room

    static int CreatorOf(int id);  // the actor whose client allocated the id, 0 for none
    static int AllocateViewID();   // for an object of the local player
    static NetworkView* Find(int id);
    static const std::vector<Ref<NetworkView>>& All();  // all with an id, including destroyed ones

protected:
    void OnCreate() override;
};
